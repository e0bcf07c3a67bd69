import { FileReply } from './feature.ts';

const APP = `http://localhost:${process.env.APP_PORT ?? 4200}`;
export const SERVER = `http://localhost:${process.env.STAND_IN_PORT ?? 4096}`;

/** A page of another company's site, such as a payment gateway or an identity provider. */
export function page(title: string, content: string): FileReply {
  const head = `<!doctype html><html lang="it"><meta charset="utf-8"><title>${title}</title>
    <link rel="icon" href="data:,">
    <meta name="viewport" content="width=device-width">
    <style>
      body { max-width: 400px; margin: auto; padding: 5vh 24px; font: 1rem/1.5 system-ui, sans-serif; color: #1f2a44 }
      h1 { margin: 0; font-size: 1.25rem }
      button { width: 100%; margin-top: 12px; padding: 14px; border: 1px solid; border-radius: 8px; font: inherit;
        background: none; color: #2c4a9a }
      button:first-of-type { background: #2c4a9a; color: #fff }
    </style>`;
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
