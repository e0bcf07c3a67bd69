import { Validators } from '@angular/forms';
import { combineLatest, map, of } from 'rxjs';
import { DaloValidators } from '@dalo/validators/dalo-validators';
import { qorRenderInput } from '@qor/forms/fields/render';
import { followSiblings, observeFormValue } from '@qor/forms/live';
import { followHolderKind, offeredContacts } from '../functions/contatti';
import { NEW_CONTACT } from '../functions/selection-mode';
import { ContiCorrentiSources, Controls } from '../sources';

/** Who signs the mandate, if not the holder: always a person. */
export function sottoscrittoreControls(sources: ContiCorrentiSources): Controls {
  const { contatti$, fields, findContatto, parameters } = sources;
  const { referenteSelectionMode: mode, isDisabled$ } = parameters;
  const hasBank = observeFormValue<number>('IDBanca', (id) => id > 0);
  const contact = {
    hidden: observeFormValue('IDReferente', (id) => !id),
    disabled: observeFormValue('IDReferente', (id) => id !== NEW_CONTACT),
  };
  const typed = { ...contact, required: true, renderer: qorRenderInput() };
  const phone = { ...contact, renderer: fields.phone };
  return {
    IntestatarioNoReferente: {
      label: 'Intestatario coincide con sottoscrittore',
      value: 'NO',
      hidden: (control) =>
        combineLatest([hasBank(control), followHolderKind(control, findContatto)]).pipe(
          map(([isKnownBank, kind]) => isKnownBank || kind === 'G'),
        ),
      disabled: () => of(false),
      renderer: fields.choice({
        // The value answers whether they differ, the label whether they are the same.
        optionsFactory: () =>
          of([
            { value: 'NO', label: 'Sì' },
            { value: 'SI', label: 'No' },
          ]),
      }),
    },
    IDReferente: {
      label: 'Sottoscrittore: persona fisica con potere di firma sul conto',
      required: true,
      hidden: (control) =>
        combineLatest([
          hasBank(control),
          followSiblings(control, ({ IntestatarioNoReferente: differs }) => differs !== 'SI'),
          isDisabled$,
        ]).pipe(map((hides) => hides.includes(true))),
      disabled: () => of(false),
      renderer: fields.select({
        optionsFactory: () => contatti$.pipe(map((contatti) => offeredContacts(contatti, mode, 'F'))),
      }),
    },
    TipoPersona_Referente: {
      label: 'Tipo persona del sottoscrittore',
      value: 'F',
      hidden: () => of(true),
      renderer: qorRenderInput(),
    },
    Nome_Referente: { ...typed, label: 'Nome', validators: Validators.minLength(3) },
    Cognome_Referente: { ...typed, label: 'Cognome', validators: Validators.minLength(3) },
    CodiceFiscale_Referente: { ...typed, label: 'Codice fiscale', validators: DaloValidators.fiscalCode },
    Telefono_Referente: { ...phone, label: 'Telefono' },
    Cellulare_Referente: { ...phone, label: 'Cellulare' },
  };
}
