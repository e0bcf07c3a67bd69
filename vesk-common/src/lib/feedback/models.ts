/** What the dialogs that tell the end of an operation show. */
export interface FeedbackDialogData {
  header: string;
  message: string;
  /** "info" where nobody knows, or nothing has ended yet. Without one the dialog has its own. */
  mark?: 'success' | 'error' | 'info';
  links?: FeedbackLink[] | null;
}

interface FeedbackLink {
  url: string;
  text: string;
  /** A colour name of the kit's buttons, such as "primary" or "warn". */
  color?: string;
}
