export function findChromium(): string | undefined;
export function findFastChromium(): string | undefined;
export function freePort(): Promise<number>;
