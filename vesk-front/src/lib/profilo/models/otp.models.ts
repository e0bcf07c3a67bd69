/** What a code is asked for. */
export type OtpValidationType =
  'OtpSignUp' | 'OtpLogIn' | 'OtpEditCellulare' | 'OtpNewTicket' | 'OtpNewDatiCatastali';

/** What the opener hands to the dialog of the one-time code. */
export interface OtpDialogConfig {
  /** Without one the customer is told so. */
  phoneNumber?: string | null;
  /** The SMS as the customer reads it; the server puts the code into it. */
  smsText?: string;
  validationType: OtpValidationType;
  /** For "OtpSignUp": the customer code as typed, not the id of a record. */
  signUp?: { idAnagrafica: string };
  /** For "OtpLogIn": the attempt that the code completes. */
  logIn?: { username: string; password: string };
  gui?: {
    /** Tell of the success before closing. */
    showSuccessFeedback?: boolean;
    showChangePhoneNumberButton?: boolean;
  };
}

/** How the dialog ended; nothing when it could not send or check a code. */
export enum ValidazioneOtpDialogResult {
  Canceled,
  Verified,
  Pending,
}

export interface OtpRequest {
  idAnagrafica?: string;
  phoneNumber?: string | null;
  username?: string;
  password?: string;
  validationType: OtpValidationType;
}

export interface OtpSendRequest extends OtpRequest {
  isResend: boolean;
  smsText: string;
}

export interface OtpVerifyRequest extends OtpRequest {
  otp: string;
}
