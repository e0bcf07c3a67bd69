import { FileReply } from './feature.ts';

/** An archive without files. Tests only look at its name. */
const EMPTY = Buffer.from(`PK\u0005\u0006${'\0'.repeat(18)}`, 'latin1');

export const zipFile = (name: string) => new FileReply(`${name}.zip`, 'application/zip', EMPTY);
