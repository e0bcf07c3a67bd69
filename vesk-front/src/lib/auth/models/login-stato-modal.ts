/** The screens of the login dialog. */
export enum LoginStatoModal {
  insertCredentials,
  /** Not used, like `otpHasBeenSent` and `otpConfirmed`. */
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
