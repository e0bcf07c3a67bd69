import { Loaded } from '@vesk-common/loading/loaded';
import { PrezziProdotto, TipoIndicizzazione } from '@vesk-common/adesione/models/prezzi-prodotto';

export interface SummaryList {
  /** Its class. */
  name?: string;
  rows: SummaryRow[];
  /** What could not be loaded for it. */
  missing?: Loaded;
}

interface SummaryRow {
  /** Begins the names of its classes. */
  name: string;
  label: string;
  values: readonly SummaryValue[];
}

interface SummaryValue {
  text: string;
  /** Where each time band has a price of its own. */
  band?: string;
}

type Utility = 'ee' | 'gas';
type Price = SummaryValue & { price?: number | null };

const UNITS = { ee: '€/kWh', gas: '€/mc' };

export const summaryRow = (name: string, label: string, text: string): SummaryRow => ({
  name,
  label,
  values: [{ text }],
});

/** What a product costs, and what is left after the discounts. Prices that the server doesn't name are left out. */
export function priceRows(utility: Utility, prices: PrezziProdotto): SummaryRow[] {
  const { prezzoScontoCarica: carica, prezzoScontoOnline: online } = prices;
  const unit = UNITS[utility];
  const discount = (carica || 0) + (online || 0);
  const listed = pricesOf(utility, prices);
  const priced = (change: (price: number) => number): SummaryValue[] =>
    listed.flatMap(({ text, band, price }) =>
      typeof price === 'number' ? { text: `${text}${change(price)} ${unit}`, band } : [],
    );
  const priceRow = (name: string, label: string, values: SummaryValue[]): SummaryRow => ({
    name: `${name}-${utility}-section`,
    label,
    values,
  });
  const discountRow = (name: string, label: string, price?: number | null) =>
    price ? [summaryRow(`${name}-${utility}-section`, label, `- ${price} ${unit}`)] : [];
  const discounts = [
    ...discountRow('sconto-carica', 'Sconto sulla Carica', carica),
    ...discountRow('sconto-online', 'Sconto Online', online),
  ];
  // A discount on a band that has no price of its own would read as if the customer were paid.
  const isDiscountable = listed.every(({ band, price }) => !band || price);
  const best = isDiscountable
    ? priced((price) => toFiveDecimals(price - discount))
    : listed.map(({ text, band }) => ({ text: `${text}${unit}`, band }));
  return [
    priceRow(
      'prezzo-listino',
      'Prezzo di listino',
      priced((price) => price),
    ),
    ...discounts,
    ...(discounts.length ? [priceRow('prezzo-finale', 'La nostra migliore offerta', best)] : []),
  ];
}

/** With what stands before them. */
function pricesOf(utility: Utility, prices: PrezziProdotto): Price[] {
  const { indicizzazione, prezzoF0, prezzoF1, prezzoF2, prezzoF3, prezzoSmc } = prices;
  const byUtility: Record<Utility, Record<TipoIndicizzazione, Price[]>> = {
    ee: {
      [TipoIndicizzazione.Fissa]: [
        { text: 'F1 ', band: 'f1', price: prezzoF1 },
        { text: 'F2 ', band: 'f2', price: prezzoF2 },
        { text: 'F3 ', band: 'f3', price: prezzoF3 },
      ],
      [TipoIndicizzazione.Variabile]: [{ text: 'PUN + ', price: prezzoF0 }],
    },
    gas: {
      [TipoIndicizzazione.Fissa]: [{ text: '', price: prezzoSmc }],
      [TipoIndicizzazione.Variabile]: [{ text: 'PSV + ', price: prezzoSmc }],
    },
  };
  return byUtility[utility][indicizzazione] ?? [];
}

/** Halves go up. */
function toFiveDecimals(price: number): number {
  return Math.round(price * 100_000) / 100_000;
}
