/** The retailer's server, which no hosting page can change. */
export const SERVER_BASE = 'https://areaclienti.zanfor.example/Cardelo/Vesk/';
