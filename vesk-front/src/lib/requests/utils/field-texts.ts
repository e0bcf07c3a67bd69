import { typedValue } from '@qor/forms/fields/typed-value';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';

/** What a field of a request says, as its customer reads it. */
interface FieldText {
  label: string;
  /** Empty too for a choice that isn't offered here. */
  text: string;
}

/** By the places of the fields, such as "aidFields.Note". */
export type FieldTexts = Readonly<Record<string, FieldText>>;

/** Of many fields or choices the first ones are named. */
const MOST_NAMED = 4;
/** A text with more letters took some thought: it is always there. */
const LONGEST_PASSED_OVER = 40;
const AND_MORE = ' e altro';

/** What the fields that show would say of these values, stored ones too. */
export function fieldTexts(form: QorFormGroup, values: object | null | undefined, place = ''): FieldTexts {
  const held = form.fromStored((values ?? {}) as Record<string, unknown>);
  const texts = Object.entries(form.controls).map(([name, control]): FieldTexts => {
    if (control instanceof QorFormGroup) {
      return fieldTexts(control, held[name] as object, `${place}${name}.`);
    }
    const isShown = control instanceof QorFormControl && !control.hidden() && control.label;
    return isShown ? { [place + name]: fieldText(control, held[name]) } : {};
  });
  return Object.assign({}, ...texts);
}

function fieldText(control: QorFormControl, value: unknown): FieldText {
  const { label, renderer } = control;
  const text = renderer.items
    ? nameFew(choiceLabels(control, [value ?? []].flat().slice(0, MOST_NAMED + 1)))
    : typedValue(value, renderer.configuration as object | null);
  return { label, text };
}

/** What the list lacks is a choice of another list. It reads as it is where names stand for themselves. */
function choiceLabels(control: QorFormControl, chosen: readonly unknown[]): string[] {
  const items = control.items();
  const areNames = () => items.length > 0 && items.every(({ value, label }) => value === label);
  return chosen.flatMap(
    (one) => items.find(({ value }) => value === one)?.label ?? (areNames() ? String(one) : []),
  );
}

function nameFew(names: readonly string[]): string {
  return names.slice(0, MOST_NAMED).join(', ') + (names.length > MOST_NAMED ? AND_MORE : '');
}

export function nameFields(texts: FieldTexts, places: readonly string[]): string {
  return nameFew(places.flatMap((place) => texts[place]?.label ?? []));
}

/** What is empty is named only where there is nothing else. */
export function quoteFields(texts: FieldTexts, places: readonly string[]): string {
  const fields = places.flatMap((place) => texts[place] ?? []);
  const filled = fields.filter(({ text }) => text);
  const told = filled.length ? filled : fields;
  const quoted = told
    .filter(({ text }, index) => index < MOST_NAMED || text.length > LONGEST_PASSED_OVER)
    .map(({ label, text }) => (text ? `${label} «${text}»` : label));
  return quoted.join(', ') + (quoted.length < told.length ? AND_MORE : '');
}
