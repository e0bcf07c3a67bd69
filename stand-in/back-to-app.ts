import { FileReply } from './feature.ts';

const APP = `http://localhost:${process.env.APP_PORT ?? 4200}`;

/** A page of somebody whom the app sends its customers to. */
export function page(title: string, content: string): FileReply {
  const head = `<!doctype html><html lang="it"><meta charset="utf-8"><title>${title}</title>
    <link rel="icon" href="data:,">
    <meta name="viewport" content="width=device-width">
    <style>body { font: 1rem sans-serif; margin: 24px } button { display: block; margin: 16px 0; padding: 12px }</style>`;
  return new FileReply(null, 'text/html', head + content);
}

/**
 * Web pages take their customers back themselves. A phone would open the app with its own scheme, and the app would load the address as its page. In an
 * ordinary browser, this page does both: the app is the window that opened it.
 */
export function backToApp(address: string | null, answer: Record<string, string>): FileReply {
  const url = new URL((address ?? '').replace(/^[^:]+:\/\/[^/]*/, '') || '/', APP);
  Object.entries(answer).forEach(([name, value]) => url.searchParams.set(name, value));
  if (/^https?:/.test(address ?? '')) {
    const back = new URL(address ?? '');
    Object.entries(answer).forEach(([name, value]) => back.searchParams.set(name, value));
    return page('Zanfor', `<script>location.replace(${JSON.stringify(back.href)})</script>`);
  }
  return page('Zanfor', `<script>opener.location.replace(${JSON.stringify(url.href)}); close();</script>`);
}
