import { HttpContextToken, HttpHandler } from '@angular/common/http';

/** Replaces the app's HTTP handler for one call. */
export const SENDER = new HttpContextToken<HttpHandler | null>(() => null);
