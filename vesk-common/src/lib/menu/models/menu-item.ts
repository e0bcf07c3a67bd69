/**
 * One menu entry, with a text, a target and an optional icon.
 */
export interface MenuItem {
  label: string;
  link: string;
  icon?: string;
}
