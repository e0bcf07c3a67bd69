export { QorGridModeProvider as VyxModeProvider } from '@qor/grid/grid-mode-provider';
