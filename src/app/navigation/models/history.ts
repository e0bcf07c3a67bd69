import { Selections } from '@dalo/store/selections';
import { FornituraState } from '@vesk-front/fornitura/store/fornitura.models';

export interface NavigateOptions {
  /** The supply that the page shows. */
  fornitura?: Partial<FornituraState>;
  /** `getState` returns it while the page is shown. */
  data?: unknown;
  /** `pre` runs before the page's selections are recorded, and `post` after its supply is selected. */
  actions?: { pre?: () => void; post?: () => void };
}

/** Restored when the customer returns to a page. */
export interface HistoryEntry {
  selections: Selections;
  title: string | null;
}
