import { FileReply } from './feature.ts';

const APP = `http://localhost:${process.env.APP_PORT ?? 4200}`;

/** A page of another company's site, such as a payment gateway or an identity provider. */
export function page(title: string, content: string): FileReply {
  const head = `<!doctype html><html lang="it"><meta charset="utf-8"><title>${title}</title>
    <link rel="icon" href="data:,">
    <meta name="viewport" content="width=device-width">
    <style>body { font: 1rem sans-serif; margin: 24px } button { display: block; margin: 16px 0; padding: 12px }</style>`;
  return new FileReply(null, 'text/html', head + content);
}

/**
 * A page that sends the customer back to `address`, with `answer` in its query. An ordinary browser can't open an
 * address with the phone app's own scheme. Then the window that opened this page loads the same path of the app.
 */
export function backToApp(address: string | null, answer: Record<string, string>): FileReply {
  const isWebPage = /^https?:/.test(address ?? '');
  const path = address?.replace(/^[^:]+:\/\/[^/]*/, '') || '/';
  const url = new URL(isWebPage ? (address ?? '') : path, APP);
  Object.entries(answer).forEach(([name, value]) => url.searchParams.set(name, value));
  const target = JSON.stringify(url.href);
  const script = isWebPage ? `location.replace(${target})` : `opener.location.replace(${target}); close();`;
  return page('Zanfor', `<script>${script}</script>`);
}
