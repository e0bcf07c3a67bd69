/** The tokens that a sign-in or a refresh returns. */
export class JwtToken {
  constructor(
    readonly access: string,
    readonly refresh: string,
  ) {}
}

export class JwtApplyToken {
  static readonly type = '[jwt] Apply Token';
  readonly type = JwtApplyToken.type;

  constructor(readonly token: JwtToken) {}
}

export class JwtClearToken {
  static readonly type = '[jwt] Clear Token';
  readonly type = JwtClearToken.type;
}

/** Asks for new tokens. The answer is `JwtApplyToken`, `JwtClearToken` or `JwtRefreshUnavailable`. */
export class JwtTokenExpired {
  static readonly type = '[jwt] Token Expired';
  readonly type = JwtTokenExpired.type;

  constructor(
    readonly refreshToken: string,
    readonly userId: string,
    readonly username: string,
  ) {}

  static of({
    refresh = '',
    userId = '',
    username = '',
  }: Partial<Record<'refresh' | 'userId' | 'username', string>>): JwtTokenExpired {
    return new JwtTokenExpired(refresh, userId, username);
  }
}

/** The server could not be asked for new tokens. The old ones stay, and the next request asks again. */
export class JwtRefreshUnavailable {
  static readonly type = '[jwt] Refresh Unavailable';
  readonly type = JwtRefreshUnavailable.type;
}
