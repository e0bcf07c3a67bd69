export { WIDGETS_ICONS } from './widget-icons';
