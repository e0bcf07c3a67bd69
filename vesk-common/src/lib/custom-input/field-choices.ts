import { QorListItem } from '@qor/select/list-item';

type ChoiceValue = string | number | null;

/**
 * The choices of a field that the server describes, by their keys: a label, or a label and a description. `order` lists
 * the labels, alone or after their keys: "2=Basso;1=Alto". Labels that it lacks come first.
 */
export function fieldChoices(
  choices: Record<string, string | readonly string[]>,
  order: string | null | undefined,
  readKey: (key: string) => ChoiceValue = (key) => key,
): QorListItem<ChoiceValue>[] {
  const items = Object.entries(choices).map(([key, texts]) => {
    const [label, description] = [texts].flat();
    return key || label ? { value: readKey(key), label, description } : { value: null, label: '-' };
  });
  if (!order) {
    return items;
  }
  const places = order.split(';').map((piece) => piece.slice(piece.lastIndexOf('=') + 1));
  return items.sort((one, other) => places.indexOf(one.label) - places.indexOf(other.label));
}
