/*
 * Builds a select field whose value is a numeric site id. `toItem` turns each loaded site into a
 * list entry, and `getSede` puts the caller's further entries after the loaded ones.
 */
import { Observable, map, of } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { QorListItem } from '@qor/select/list-item';
import { choicesFrom } from '@vesk-common/forms/choices-from';
import { Sede } from '../http-requests/get-sedi';

function toItem({ idsede, indirizzo, localita, provincia, descrizioneSede }: Sede): QorListItem {
  return {
    value: idsede,
    label: [indirizzo, localita, provincia].map((part) => part ?? '').join(' '),
    description: descrizioneSede ?? '',
    meta: [`Id Sede: ${idsede}`],
  };
}

/** A field for one of the customer's sites. Each shows its address, description and id. */
export function getSede(
  sites: () => Observable<readonly Sede[]>,
  form: QorFormBuilder,
  ...furtherItems: QorListItem[]
): QorFormControl {
  // As long as `choicesFrom` gives no list, that empty result passes through, so the further
  // entries don't appear on their own.
  const items$ = of(null).pipe(
    choicesFrom(sites, toItem),
    map((items) => items && [...items, ...furtherItems]),
  );
  return form.select(null, 'Sede', items$, { holds: 'number', useDescription: true, useMeta: true });
}
