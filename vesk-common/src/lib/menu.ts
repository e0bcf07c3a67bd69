export { MENU_ITEMS, type MenuItem } from './for-other-programs/menu';
