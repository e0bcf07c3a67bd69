export type { MenuItem } from './models/menu-item';
export { MENU_ITEMS } from './tokens/menu.token';
