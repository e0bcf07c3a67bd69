import { AsyncValidatorFn, Validators } from '@angular/forms';
import { delay, map, of } from 'rxjs';
import {
  CellSpec,
  followSiblings,
  observeFormValue,
  QorFormBuilder,
  QorFormControl,
  qorRenderResponsiveGroupWithSections,
} from '@qor/public-api';

const NO_TOWNS: string[] = [];
const TOWNS: Record<string, string[]> = {
  MO: ['Carpi', 'Modena', 'Sassuolo'],
  RE: ['Correggio', "Reggio nell'Emilia", 'Scandiano'],
};
const BANKS = [
  { value: 0, label: 'Banca Emiliana *4821', description: 'Intestata a Maria Bellincioni' },
  { value: 1, label: 'Credito del Po *0077', description: 'Cointestata con Luca Bellincioni' },
];
const NEW_BANK = { value: -1, label: '[Nuova banca]' };
const named = (names: string[]) => names.map((name) => ({ value: name, label: name }));
/** A full row on a phone, half a row on wider screens. */
const half = (name: string): CellSpec => [name, [12, 6]];

const hasKnownBank: AsyncValidatorFn = ({ value }) =>
  of(/^IT\d\d[A-Z]/i.test(value) ? null : { custom: { text: 'Banca non trovata' } }).pipe(delay(600));

/** A bill paid by direct debit: from one of the customer's accounts, or from a new one. */
export function directDebitForm(form: QorFormBuilder) {
  const hidden = observeFormValue('bank', (bank) => bank !== NEW_BANK.value);
  const towns = (town: QorFormControl) =>
    followSiblings(town, ({ province }) => TOWNS[province as string] ?? NO_TOWNS).pipe(map(named));
  return form.group(
    {
      bank: form.select(null as number | null, 'Banca', [...BANKS, NEW_BANK], {
        required: true,
        useDescription: true,
      }),
      iban: form.code('', 'IBAN', { hidden, required: true, asyncValidators: hasKnownBank, maxLength: 27 }),
      holder: form.radio('me', 'Intestatario del conto', named(['me', 'altri']), { hidden }),
      from: form.date(new Date(), 'Data inizio validità', { minDate: new Date(), required: true }),
      limit: form.number(null, 'Importo massimo', { validators: Validators.min(10), hint: 'In euro' }),
      province: form.select('', 'Provincia', named(Object.keys(TOWNS))),
      town: form.select('', 'Comune', towns, { required: true, emptyText: 'Scegli prima la provincia' }),
      email: form.email('', 'Email', { required: true }),
      phone: form.phoneNumber('', 'Cellulare'),
      consent: form.checkbox(false, 'Autorizzo l’addebito', { validators: Validators.requiredTrue }),
    },
    qorRenderResponsiveGroupWithSections({
      sections: [
        { title: 'Banca', rows: [['bank'], [half('iban'), half('holder')], [half('from'), half('limit')]] },
        {
          title: 'Contatti',
          rows: [[half('province'), half('town')], [half('email'), half('phone')], ['consent']],
        },
      ],
    }),
  );
}
