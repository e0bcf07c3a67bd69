/** The signed-in user, as "user/info" returns it; members that no screen reads are kept as they come. */
export interface UserInfo {
  idAnagrafica: number;
  idContatto: number;
  username: string;
  nome: string;
  cognome: string;
  email: string;
  /** Part of the address of the user's avatar. */
  emailHash?: string;
  cellulare?: string | null;
  telefono1?: string | null;
  telefono2?: string | null;
  fax?: string | null;
  cFisc?: string | null;
  privacyContrattuale?: boolean | null;
  privacyCommerciale?: boolean | null;
  privacyCommercialeTerzi?: boolean | null;
  privacyProfilazioneConsumo?: boolean | null;
  /** Ids of contact channels, joined by ","; empty while there is no choice. */
  preferenzeCanaliContatto?: string | null;
  /** The user's tags, a hexadecimal mask. */
  stickers?: string;
  [member: string]: unknown;
}

/** A customer record that the user may act for. */
export interface AnagraficaInfo {
  idAnagrafica: number;
  ragSoc: string | null;
  /** "G" marks a legal person. */
  tipoPersona?: string;
  stickers?: string;
  fatturaDigitale?: { valoreFlags?: number };
  [member: string]: unknown;
}

/** Why a sign-in was refused: flags of the server, or one of the two that the app sets itself. */
export interface LoginErrors {
  invalidCredential?: boolean;
  incompleteCredential?: boolean;
  /** State of the account behind correct credentials. */
  credential?: {
    /** The number still to verify; null when it is verified. */
    phoneNotVerified?: string | null;
    mailNotVerified?: boolean;
    ammCondNotVerified?: boolean;
    otpRequiredPhoneNumberIsEmpty?: boolean;
    userNotActive?: boolean;
    passwordExpired?: boolean;
  };
  /** Identity provider: the identity is linked to no user. */
  userNotFound?: boolean;
  /** Identity provider: mail address of an existing user who matches the identity. */
  emailUserFound?: string;
  /** Set by the app: the sign-in got no usable answer. */
  apiNotReachable?: boolean;
  /** Set by the app: the user lacks the tags that the sign-in asks for. */
  missingMandatoryStickers?: boolean;
  /** Set by the app: the browser refuses to store the session. */
  storageBlocked?: boolean;
}

export interface AuthState {
  /** A sign-in is running. */
  pending: boolean;
  /** The id of the user whose session the server has ended. Other tabs keep what this user has begun there. */
  expiredUser?: number;
  /** True for an operator, false or missing for a customer. */
  isAdmin?: boolean | null;
  /** The fingerprint that the sign-in sent; the token refresh repeats it. */
  fingerprint?: string;
  user?: UserInfo;
  /** The record that the user is acting for. */
  anagrafica?: AnagraficaInfo;
  /** Every record that the user may act for. */
  shared?: { anagrafica: AnagraficaInfo[] };
  errors?: LoginErrors;
}

/** The reply of every sign-in and refresh, under `data`. */
export interface TokenReply {
  access_token: string;
  refresh_token: string;
}

/** The reply of "user/info". */
export interface UserInfoReply {
  userInfo: UserInfo;
  anagrafiche: AnagraficaInfo[];
}
