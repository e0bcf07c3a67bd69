import { QorFormBuilder } from '@qor/forms/form-builder';
import { SpecializedFormFactory } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { contiCorrentiForm } from './conti-correnti-form';
import { contiCorrentiSettingsForm } from './conti-correnti-settings-form';
import { getSections, getSettingsSections, withHeadings } from './layout';
import { ContiCorrentiDesign } from './sources';

export const GetContiCorrentiUser: SpecializedFormFactory = (injector, parameters) => ({
  title: 'Conti correnti',
  formGroup: contiCorrentiForm(injector, parameters, design(injector)),
});

export const GetContiCorrentiAdmin: SpecializedFormFactory = (injector, parameters) => ({
  title: 'Configurazione Conti correnti',
  formGroup: contiCorrentiSettingsForm(injector, parameters, {
    ...design(injector),
    layout: withHeadings(getSettingsSections()),
  }),
});

function design(injector: InjectorWrapper): ContiCorrentiDesign {
  const form = injector.get(QorFormBuilder);
  return {
    form,
    layout: withHeadings(getSections()),
    either: (...control) => form.radio(...control),
    phone: (label, options) => form.input(null, label, { ...options, autocomplete: 'tel' }),
    righeContratto: (label, righe$) =>
      form.selectMultiple(null, label, righe$, {
        emptyText: 'Non ci sono forniture da associare',
        holds: 'text',
        required: true,
        triggerMode: 'full',
      }),
    labelTipologiaIncasso: 'Tipo di incasso',
    ibanErrorKey: 'customError',
  };
}
