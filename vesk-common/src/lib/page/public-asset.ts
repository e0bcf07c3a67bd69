import { deployment } from '@vesk-common-root/deployment';

declare global {
  interface Window {
    /** Where a web page that embeds widgets keeps their files; ends in "/". */
    __vesk_public_path?: string;
  }
}

/** The whole address of a file that comes with the program. */
export function publicAsset(name: string): string {
  return new URL(`${window.__vesk_public_path ?? deployment.publicPath}assets/${name}`, document.baseURI)
    .href;
}
