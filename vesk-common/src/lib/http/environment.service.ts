import { Injectable } from '@angular/core';

declare global {
  interface Window {
    __vesk_env?: string;
    __vesk_maintenance?: unknown;
    __vesk_theme?: string;
  }
}

/** Settings that the web page around the app defines, read once. */
@Injectable({ providedIn: 'root' })
export class EnvironmentService {
  readonly environment = {
    /** Tells apart the environments that share one server. */
    key: window.__vesk_env || null,
    maintenance: Boolean(window.__vesk_maintenance),
    theme: window.__vesk_theme || 'halvio',
  };
}
