/** The screens of the login dialog. */
export enum LoginStatoModal {
  insertCredentials,
  /** Reserved, like the other two states that nothing enters. */
  insertPhone,
  insertMail,
  otpHasBeenSent,
  otpConfirmed,
  mailHasBeenSent,
  forgotCredentials,
  passwordExpired,
  forgotPassword,
  forgotUsername,
  changePhoneNumber,
  ammCondConfirmationRequired,
}
