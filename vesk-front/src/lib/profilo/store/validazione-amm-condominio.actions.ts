import { ConfirmedLink } from '../models/profilo.models';

/** Comes from the mailed link that validates the account of a building administrator. */
export class CheckValidationTokenAmmCondominio {
  static readonly type = '[MailValidate] Check Token Amministratore Condominio';
  readonly type = CheckValidationTokenAmmCondominio.type;

  constructor(
    readonly token: string,
    readonly systemUserId?: string | number,
  ) {}
}

export class CheckValidationTokenAmmCondominioSuccess {
  static readonly type = '[MailValidate] Check Token Amministratore Condominio Success';
  readonly type = CheckValidationTokenAmmCondominioSuccess.type;

  constructor(readonly validationResponse: ConfirmedLink) {}
}

export class CheckValidationTokenAmmCondominioFail {
  static readonly type = '[MailValidate] Check Token Amministratore Condominio Fail';
  readonly type = CheckValidationTokenAmmCondominioFail.type;

  constructor(
    readonly error?: unknown,
    readonly failedAction?: CheckValidationTokenAmmCondominio,
  ) {}
}
