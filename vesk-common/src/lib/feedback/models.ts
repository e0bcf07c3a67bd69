/** The content of the dialogs that show a result. */
export interface FeedbackDialogData {
  header: string;
  message: string;
  /** "info" if the result is unknown or the operation hasn't ended. Each dialog has a default. */
  mark?: 'success' | 'error' | 'info';
  links?: FeedbackLink[] | null;
}

interface FeedbackLink {
  url: string;
  text: string;
  /** A colour name of Material's buttons, such as "primary" or "warn". */
  color?: string;
}
