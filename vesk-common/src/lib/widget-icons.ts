export { WIDGETS_ICONS } from './for-other-programs/widget-icons';
