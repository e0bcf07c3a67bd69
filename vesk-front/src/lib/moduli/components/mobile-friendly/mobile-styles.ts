// These styles have no nested rules, because browsers before Safari 17.2 and Chrome 120 drop such rules. No build step
// converts them here.

const DIALOG = '.cdk-overlay-pane:is(.dalo-dialog, .dalo-full-width-dialog)';

/**
 * Dialogs fill the screen, with their buttons at the bottom. In a very low window a dialog scrolls as a whole, because
 * its title and buttons would leave no room for the rest.
 */
const MOBILE_DIALOG_STYLE = `
  ${DIALOG} {
    width: 100% !important;
    max-width: 100vw !important;
    height: 100% !important;
    max-height: 100vh !important;
    margin-top: 0 !important;
  }
  ${DIALOG} .mat-mdc-dialog-surface {
    border-radius: 0;
    box-shadow: none;
  }
  ${DIALOG} .vesk-dialog-close { right: 4px; }
  ${DIALOG} :is(.mat-mdc-dialog-title, .mat-mdc-dialog-content, .mat-mdc-dialog-actions) { padding-inline: 16px; }
  ${DIALOG} form:has(> .mat-mdc-dialog-actions) {
    display: flex;
    flex: 1;
    flex-direction: column;
    min-height: 0;
  }
  ${DIALOG} .mat-mdc-dialog-content {
    flex-grow: 0;
    max-height: none;
  }
  ${DIALOG} .mat-mdc-dialog-actions { margin-top: auto; }
  @media (max-height: 300px) {
    ${DIALOG} .mat-mdc-dialog-content { flex-shrink: 0; }
    ${DIALOG} form:has(> .mat-mdc-dialog-actions) { flex: 1 0 auto; }
  }`;

/** The app also covers the area of the phone's status bar and gesture bar. */
const MOBILE_APP_DIALOG_STYLE = `
  ${DIALOG} .mat-mdc-dialog-surface {
    padding-block: env(safe-area-inset-top) env(safe-area-inset-bottom);
  }
  ${DIALOG} .vesk-dialog-close { top: calc(18px + env(safe-area-inset-top)); }`;

// The header needs `display: block !important`, because Bootstrap hides elements with the attribute `hidden` that way.
const MOBILE_DALO_SELECT_STYLE = `
  .dalo-select-overlay-pane {
    inset: 0 0 auto !important;
    width: 100vw;
    height: calc(100 * var(--vh, 1vh)) !important;
    overflow: hidden;
    transform: none !important;
  }
  .dalo-select-overlay-pane * { box-sizing: border-box; }
  .dalo-select-overlay-pane .dalo-select-panel { border-radius: 0; }
  .dalo-select-content {
    flex: 1;
    max-height: none !important;
    overflow-y: scroll;
  }
  .dalo-select-panel,
  .dalo-select-header { width: 100vw; }
  .dalo-select-header-input { font-size: max(16px, 1rem); }
  .qor-select-mobile-header {
    position: relative;
    display: block !important;
    width: 100%;
    margin-top: 8px;
    padding-right: 24px;
    overflow: hidden;
    line-height: 48px;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
  .qor-select-mobile-header .mat-icon {
    position: absolute;
    top: 12px;
    right: 0;
  }`;

const MOBILE_APP_DALO_SELECT_STYLE = `
  .dalo-select-overlay-pane .dalo-select-panel {
    padding-block: env(safe-area-inset-top) env(safe-area-inset-bottom);
  }`;

/** Styles for dialogs and selects on small screens. In the phone app they leave room for the phone's bars. */
export function mobileStyles(maxWidth: number, isMobileApp: boolean): string {
  const styles = [
    MOBILE_DIALOG_STYLE,
    isMobileApp && MOBILE_APP_DIALOG_STYLE,
    MOBILE_DALO_SELECT_STYLE,
    isMobileApp && MOBILE_APP_DALO_SELECT_STYLE,
  ];
  return `@media screen and (max-width: ${maxWidth}px) {${styles.filter(Boolean).join('')}\n}`;
}
