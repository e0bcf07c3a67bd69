import { Validators } from '@angular/forms';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { qorRenderResponsiveGroupWithSections } from '@qor/forms/group-layout';
import { observeFormValue } from '@qor/forms/follow-siblings';
import { QorListItem } from '@qor/select/list-item';
import { NumberIntegerValidator } from '@vesk-common/validators/number-validator';
import { SpecializedFormFactory } from '../models/specialized-form';

/** The choice of another amount, which the customer types. */
const OTHER = -1;

/** The monthly charge in euros. Companies type an amount, other customers choose one. */
export const GetCambioCaricaUserV2: SpecializedFormFactory = (injector, { anagrafica }) => {
  const form = injector.getQorFormBuilder();
  const isCompany = anagrafica?.tipoPersona === 'G';
  const formGroup = form.group(
    {
      FasciaTaglia: getFasciaTaglia(form, isCompany),
      ImportoTaglio: getImportoTaglio(form, isCompany),
    },
    qorRenderResponsiveGroupWithSections({
      sections: [{ title: 'Dati della carica', rows: [['FasciaTaglia', 'ImportoTaglio']] }],
    }),
  );
  return { title: 'Gestione della carica', formGroup };
};

function getFasciaTaglia(form: QorFormBuilder, isCompany: boolean) {
  return form.select<number | null>(null, 'Scegli la carica mensile', getFasce(), {
    holds: 'number',
    hidden: isCompany,
    required: true,
    triggerMode: 'full',
  });
}

function getImportoTaglio(form: QorFormBuilder, isCompany: boolean) {
  const { label, min, max } = isCompany
    ? { label: 'Importo della carica mensile', min: 20, max: 10_000 }
    : { label: 'Importo della carica mensile se maggiore di 400€', min: 400, max: 1000 };
  return form.number(null, label, {
    hidden: isCompany ? false : observeFormValue('FasciaTaglia', (chosen) => chosen !== OTHER),
    required: true,
    isWhole: true,
    validators: [NumberIntegerValidator, Validators.min(min), Validators.max(max)],
  });
}

function getFasce(): QorListItem<number>[] {
  const amounts = [20, 30, 40, 50, 75, 100, 125, 150, 200, 250, 300, 400];
  return [
    ...amounts.map((value) => ({ value, label: `${value} €` })),
    { value: OTHER, label: 'ALTRO (> 400 €)' },
  ];
}
