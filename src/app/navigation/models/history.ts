import { Selections } from '@dalo/store/selections';
import { FornituraState } from '@vesk-front/fornitura/store/fornitura.models';

/** What a page is opened with. */
export interface NavigateOptions {
  /** The supply that the page shows. */
  fornitura?: Partial<FornituraState>;
  /** Kept with the page; `getState` gives it back. */
  data?: unknown;
  /** Run once each: before the page begins to keep what is selected, and after its supply is set. */
  actions?: { pre?: () => void; post?: () => void };
}

/** What a return to a page restores. */
export interface HistoryEntry {
  selections: Selections;
  title: string | null;
}
