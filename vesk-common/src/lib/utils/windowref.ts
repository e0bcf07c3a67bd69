export { WindowRef } from '@qor/core/window-ref';
