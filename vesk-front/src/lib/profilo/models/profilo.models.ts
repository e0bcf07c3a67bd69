import { TokenReply, UserInfo } from '@vesk-common/auth/auth.models';
import { TipoPersona } from '@vesk-common/enums/tipo-persona';

/** The customer record that the server found for a customer code. */
export interface AnagraficaTrovata {
  /** Absent when no record has that code. */
  idAnagrafica?: number;
  tipoPersona?: TipoPersona;
  stickersBitMask?: string;
}

/** The request of a sign-up. */
export interface ProfiloContatto {
  cellulare?: string | null;
  cfiscContatto?: string | null;
  /** Tax code of the record's holder: the user's own when the user is the holder. */
  cfiscAnagrafica?: string | null;
  cognome: string | null;
  nome: string | null;
  email?: string | null;
  idAnagrafica?: number;
  password: string | null;
  pivaAnagrafica?: string | null;
  /** Named `privacyContrattuale` in the user record. */
  privacyContratto: boolean | null;
  privacyCommerciale?: boolean | null;
  privacyCommercialeTerzi?: boolean | null;
  privacyProfilazioneConsumo?: boolean | null;
  sesso?: 'M' | 'F' | null;
  username: string | null;
  oAuthIdentity?: { oAuthConfigId?: number | string; sub?: string };
  isEmailFromOAuth?: boolean;
  oAuthAccessToken?: string | null;
  /** Ids of contact channels, joined by ",". */
  preferenzeCanaliContatto?: string | null;
}

export interface ContattoSalvato {
  userSaved?: boolean;
  notificaValidazioneSent?: boolean;
}

export type InfoContatto = Partial<Pick<UserInfo, 'email' | 'cellulare' | 'telefono1' | 'telefono2' | 'fax'>>;

export type PreferenzePrivacy = Partial<
  Pick<
    UserInfo,
    | 'privacyCommerciale'
    | 'privacyCommercialeTerzi'
    | 'privacyProfilazioneConsumo'
    | 'preferenzeCanaliContatto'
  >
>;

export interface UpdateInfoProfiloSuccessResponse {
  updated: boolean;
  /** An SMS code went to the new number. */
  otp?: { sent: boolean };
  /** A confirmation mail went to the new address. */
  notifica?: { sent: boolean };
}

export interface CambioPassword {
  /** Null for the signed-in user. */
  username: string | null;
  fingerprint: string;
  password: string;
  password_new: string;
}

export interface EmailValidationRequest {
  /** Null stands for the address that the server has stored. */
  email: string | null;
  /** True when the user typed the address. */
  invioForzato: boolean;
  username: string;
  password: string;
}

/** The server's answer to the token of a confirmation link. */
export interface ValidationResponse {
  eMailConfirmed?: boolean;
  adminConfirmed?: boolean;
  /** True when the confirmation had already been done before. */
  alreadyValidated?: boolean;
  userEnabled?: boolean;
  /** Present when the user may be signed in at once. */
  auth?: TokenReply | null;
}

export interface ConfirmedLink extends ValidationResponse {
  /** The fingerprint that was sent with the token. The tokens in `auth` work only together with it. */
  fingerprint: string;
}

/** New contacts that the customer has not confirmed yet. */
export interface PendingValidations {
  email: string | null;
  phone: string | null;
}
