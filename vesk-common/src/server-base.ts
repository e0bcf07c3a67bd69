/** Empty: the hosting page names the server. Release builds take `server-base.production.ts` in place of this. */
export const SERVER_BASE = '';
