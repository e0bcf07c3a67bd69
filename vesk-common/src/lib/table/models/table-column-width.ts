/** In pixels. */
export enum TableColumnWidth {
  ico = 70,
  date = 120,
}
