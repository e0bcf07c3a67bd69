/** In pixels. */
export enum TableColumnWidth {
  generic,
  ico = 70,
  date = 120,
}
