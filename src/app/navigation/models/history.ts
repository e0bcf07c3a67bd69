import { FornituraState } from '@vesk-front/fornitura/store/fornitura.models';

/** What a page is opened with. */
export interface NavigateOptions {
  /** The supply that the page shows. */
  fornitura?: Partial<FornituraState>;
  /** Kept with the page; `getState` gives it back. */
  data?: unknown;
  /** Run once each: before the supply is recorded, and after that of the page is set. */
  actions?: { pre?: () => void; post?: () => void };
}

/** What a return to a page restores. */
export interface HistoryEntry extends FornituraState {
  data?: unknown;
  title: string | null;
}
