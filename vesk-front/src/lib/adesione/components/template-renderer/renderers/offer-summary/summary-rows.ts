import { Loaded } from '@vesk-common/loading/loaded';
import { PrezziProdotto, TipoIndicizzazione } from '@vesk-common/adesione/models/prezzi-prodotto';

export interface SummaryList {
  /** The CSS class of the list. */
  name?: string;
  rows: SummaryRow[];
  /** The load state of the prices, until they are there. */
  missing?: Loaded;
}

interface SummaryRow {
  /** The prefix of its CSS classes. */
  name: string;
  label: string;
  values: readonly SummaryValue[];
}

interface SummaryValue {
  text: string;
  /** The time band, if each band has its own price. */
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

/** The list prices, the discounts and the discounted prices of a product. Missing prices are left out. */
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
  // With a discount on a price of 0, the customer would seem to get money.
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

/** Prices with their prefixes, such as "PUN + ". */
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

function toFiveDecimals(price: number): number {
  return Math.round(price * 100_000) / 100_000;
}
