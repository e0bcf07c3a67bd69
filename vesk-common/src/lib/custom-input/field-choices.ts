import { QorListItem } from '@qor/select/list-item';

/**
 * The choices of a field that the server describes: descriptions by their keys. An order lists the descriptions, each
 * alone or behind its key: "2=Basso;1=Alto". What it doesn't name comes first.
 */
export function fieldChoices(
  choices: Record<string, string>,
  order: string | null | undefined,
): QorListItem<string | null>[] {
  const items = Object.entries(choices).map(([value, label]) =>
    value || label ? { value, label } : { value: null, label: '-' },
  );
  if (!order) {
    return items;
  }
  const places = order.split(';').map((piece) => piece.slice(piece.lastIndexOf('=') + 1));
  return items.sort((one, other) => places.indexOf(one.label) - places.indexOf(other.label));
}
