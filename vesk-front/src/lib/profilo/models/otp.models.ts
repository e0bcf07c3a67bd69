/** The action that the code confirms. */
export type OtpValidationType =
  'OtpSignUp' | 'OtpLogIn' | 'OtpEditCellulare' | 'OtpNewTicket' | 'OtpNewDatiCatastali';

export interface OtpDialogConfig {
  /** Without a number the dialog only shows an error. */
  phoneNumber?: string | null;
  /** Text of the SMS. The server inserts the code. */
  smsText?: string;
  validationType: OtpValidationType;
  /** For "OtpSignUp". Contains the typed customer code, not the id of the record. */
  signUp?: { idAnagrafica: string };
  /** For "OtpLogIn". */
  logIn?: { username: string; password: string };
  gui?: {
    /** True shows a success message before the dialog closes. */
    showSuccessFeedback?: boolean;
    showChangePhoneNumberButton?: boolean;
  };
}

/** Result of the dialog. It is undefined when the code could not be sent or checked. */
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
