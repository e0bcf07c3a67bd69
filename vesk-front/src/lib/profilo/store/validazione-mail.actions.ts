import { ConfirmedLink } from '../models/profilo.models';

/** Comes from the mailed link that confirms a mail address. */
export class CheckMailValidationToken {
  static readonly type = '[MailValidate] Check Token';
  readonly type = CheckMailValidationToken.type;

  constructor(
    readonly token: string,
    readonly systemUserId?: string | number,
  ) {}
}

export class CheckMailValidationTokenSuccess {
  static readonly type = '[MailValidate] Check Token Success';
  readonly type = CheckMailValidationTokenSuccess.type;

  constructor(readonly validationResponse: ConfirmedLink) {}
}

export class CheckMailValidationTokenFail {
  static readonly type = '[MailValidate] Check Token Fail';
  readonly type = CheckMailValidationTokenFail.type;

  constructor(
    readonly error?: unknown,
    readonly failedAction?: CheckMailValidationToken,
  ) {}
}
