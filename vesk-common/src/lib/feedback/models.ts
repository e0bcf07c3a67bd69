/** What the dialogs that tell the end of an operation show. */
export interface FeedbackDialogData {
  header: string;
  message: string;
  links?: FeedbackLink[] | null;
}

export interface FeedbackLink {
  url: string;
  text: string;
  /** A colour name of the kit's buttons, such as "primary" or "warn". */
  color?: string;
}
