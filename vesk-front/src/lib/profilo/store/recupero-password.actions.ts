/** Comes from the mailed link for a forgotten password. */
export class CheckPasswordRecoveryToken {
  static readonly type = '[PasswordRecovery] Check Token';
  readonly type = CheckPasswordRecoveryToken.type;

  constructor(
    readonly token: string,
    readonly systemUserId?: string | number,
  ) {}
}

export class CheckPasswordRecoveryTokenSuccess {
  static readonly type = '[PasswordRecovery] Check Token Success';
  readonly type = CheckPasswordRecoveryTokenSuccess.type;

  constructor(readonly token: string) {}
}

export class CheckPasswordRecoveryTokenFail {
  static readonly type = '[PasswordRecovery] Check Token Fail';
  readonly type = CheckPasswordRecoveryTokenFail.type;

  constructor(
    readonly error?: unknown,
    readonly failedAction?: CheckPasswordRecoveryToken,
  ) {}
}
