import { HttpContextToken, HttpHandler } from '@angular/common/http';

/** Set at calls that something else sends than what the app's requests usually go by. */
export const SENDER = new HttpContextToken<HttpHandler | null>(() => null);
