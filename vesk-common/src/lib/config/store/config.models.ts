/** The server's settings that screens read. The server may send more. */
export interface ConfigKeys {
  /** Sign-in only through an identity provider. */
  zelOAuthLoginOnly?: boolean;
  /** Text of the SMS that verifies a number at sign-in. */
  zelOtpLogInMessage?: string;
  zelRegistrationUrl?: string;
  zelLoginRedirectUrl?: string;
  zelLogoutRedirectUrl?: string;
  zelProfiloPageUrl?: string;
  zelNotificationPageSize?: number;
  zelTicketUrl?: string;
  zelContractUrl?: string;
  zelDocumentsMultipleDownload?: boolean;
  zelInvoicesMultipleDownload?: boolean;
  zelDownloadZipFattureMaxLimit?: number;
  zelVisibilitaEstesaCapogruppoOldBehavior?: boolean;
  zelLetturaFuoriFinestraEnabled?: boolean;
  zelLetturaCorrettoreMisuratoreEnabled?: boolean;
  zelLetturaMisuratoreRequired?: boolean;
  zelOtpEditPhoneNumberRequired?: boolean;
  zelOtpEditPhoneNumberMessage?: string;
  zelOtpSignUpRequired?: boolean;
  zelOtpSignUpMessage?: string;
  zelkDeleteProfileMessage?: string;
  zelDefaultStatoDatoCatastale?: number;
  zelOtpDatiCatastaliRequired?: boolean;
  zelOtpDatiCatastaliMessage?: string;
  idTipoPrevisioneConsumo?: number;
  idTipoPrevisioneProduzione?: number;
  zelkVolturaMaxGiorniAntecedenti?: number;
  [key: string]: unknown;
}

/** The state that a failed load leaves in a slice. */
export interface LoadErrors {
  unhandledError?: boolean;
}

export interface ConfigState {
  loading: boolean;
  loaded: boolean;
  /** Present whenever `loaded` is true. */
  config?: ConfigKeys;
  errors?: LoadErrors;
}
