/** What a state means to the customer, whatever its text says. */
type StateTone = 'negative' | 'waiting' | 'positive' | 'neutral';

/** The tone of each state code. A missing or another code is neutral. */
const TONES = {
  /** `codiceStatoPagamento` of an invoice: 0 unpaid, 1 and 3 paid. The meaning of 2 differs between servers. */
  payment: { 0: 'negative', 1: 'positive', 2: 'waiting', 3: 'positive' },
  /** `idmacroStato` of a contract line: being activated, active, ended. */
  contract: { 1: 'waiting', 2: 'positive', 3: 'negative' },
} satisfies Record<string, Record<number, StateTone>>;

export type StateKind = keyof typeof TONES;

/** Marks a value as a state. `code` is the field of the record that has the state's code. */
export interface StateSource {
  of: StateKind;
  code: string;
}

export function stateTone(kind: StateKind, code: number | string | null | undefined): StateTone {
  const tones: Partial<Record<string, StateTone>> = TONES[kind];
  return tones[String(code)] ?? 'neutral';
}
