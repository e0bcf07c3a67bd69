export { QorGridSettings as VyxGridSettings } from '@qor/grid/grid-settings';
export type { QorGridMode as VyxMode } from '@qor/grid/grid-settings';
