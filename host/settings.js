// Addresses of the servers. The page loads this file before the widgets, which read each value once.
window.__vesk_api_url__ ??= 'http://localhost:4096/';
window.__tavrel_url__ ??= 'http://localhost:9999/';
