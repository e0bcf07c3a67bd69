import { Validators } from '@angular/forms';
import { combineLatest, map, of } from 'rxjs';
import { DaloValidators } from '@dalo/validators/dalo-validators';
import { qorRenderInput } from '@qor/forms/fields/render';
import { QorFormControl } from '@qor/forms/form-control';
import { observeFormValue } from '@qor/forms/live';
import { followHolderKind, offeredContacts } from '../functions/contatti';
import { TipoPersona } from '../functions/get-parameters';
import { NEW_CONTACT } from '../functions/selection-mode';
import { ContiCorrentiSources, Controls } from '../sources';

const KINDS: { value: TipoPersona; label: string }[] = [
  { value: 'F', label: 'Fisico' },
  { value: 'G', label: 'Giuridico' },
];

/** Who holds the account: a contact of the customer, or a new one. */
export function intestatarioControls(sources: ContiCorrentiSources): Controls {
  const { contatti$, fields, findContatto, parameters } = sources;
  const { intestatarioSelectionMode: mode, intestatarioTipoPersona: only, isDisabled$ } = parameters;
  const hasBank = observeFormValue<number>('IDBanca', (id) => id > 0);
  // What the retailer knows of a contact can't be changed.
  const disabled = observeFormValue('IDIntestatario', (id) => id !== NEW_CONTACT);
  const forKind = (kind: TipoPersona) => ({
    required: true,
    disabled,
    hidden: (control: QorFormControl) =>
      followHolderKind(control, findContatto).pipe(map((found) => found !== kind)),
    renderer: qorRenderInput(),
  });
  const person = forKind('F');
  const company = forKind('G');
  const phone = {
    disabled,
    hidden: observeFormValue('IDIntestatario', (id) => !id),
    renderer: fields.phone,
  };
  return {
    IDIntestatario: {
      label: 'Intestatario del conto corrente',
      required: true,
      hidden: (control) =>
        combineLatest([hasBank(control), isDisabled$]).pipe(map((hides) => hides.includes(true))),
      disabled: () => of(false),
      renderer: fields.select({
        optionsFactory: () => contatti$.pipe(map((contatti) => offeredContacts(contatti, mode, only))),
      }),
    },
    TipoPersona: {
      label: 'Tipo persona del nuovo contatto',
      required: true,
      hidden: disabled,
      renderer: fields.select({
        optionsFactory: () => of(KINDS.filter(({ value }) => !only || value === only)),
      }),
    },
    Nome: { ...person, label: 'Nome', validators: Validators.minLength(3) },
    Cognome: { ...person, label: 'Cognome', validators: Validators.minLength(3) },
    CodiceFiscale: { ...person, label: 'Codice fiscale', validators: DaloValidators.fiscalCode },
    PIVA: { ...company, label: 'Partita IVA', validators: DaloValidators.piva },
    RagSoc: { ...company, label: 'Ragione sociale', validators: Validators.minLength(3) },
    Telefono: { ...phone, label: 'Telefono' },
    Cellulare: { ...phone, label: 'Cellulare' },
  };
}
