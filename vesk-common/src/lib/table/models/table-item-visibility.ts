/** Where a table of a given width shows a column. */
export enum TableItemVisibility {
  hidden = 0,
  onHeader = 1,
  onDetail = 2,
}
