const KEY = 'zelk-open-contract';

/** Where somebody stands who has saved a contract and not finished it. */
export interface OpenContract {
  idStage: number;
  authToken: string;
  adesioneToken: string;
  step: number;
}

/** Phones end pages whose owner reads a code elsewhere, and load them anew. Null once nothing is open any more. */
export function keepOpenContract(contract: OpenContract | null): void {
  if (contract) {
    sessionStorage.setItem(KEY, JSON.stringify(contract));
  } else {
    sessionStorage.removeItem(KEY);
  }
}

/** Only for a page that is loaded again: behind a new link to the same offer there may be somebody else. */
export function takeOpenContract(): OpenContract | null {
  const [loading] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  const kept = sessionStorage.getItem(KEY);
  keepOpenContract(null);
  return kept && loading?.type !== 'navigate' ? (JSON.parse(kept) as OpenContract) : null;
}
