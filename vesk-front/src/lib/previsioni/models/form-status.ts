/** Where a forecast stands that is being sent. */
export enum PrevisioniFormStatus {
  Loading,
  Edit,
  Success,
  Error,
}
