export { clearLocalStorage } from './storage-utils';
