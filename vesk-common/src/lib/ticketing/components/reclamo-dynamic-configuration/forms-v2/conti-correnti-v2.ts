import { map } from 'rxjs';
import { qorRenderResponsiveGroupWithSections } from '@qor/forms/group-layout';
import { contiCorrentiForm } from '../forms/conti-correnti/conti-correnti-form';
import { contiCorrentiSettingsForm } from '../forms/conti-correnti/conti-correnti-settings-form';
import { RigaDaAssociare } from '../forms/conti-correnti/functions/righe-contratto';
import { getSections, getSettingsSections, third } from '../forms/conti-correnti/layout';
import { ContiCorrentiDesign } from '../forms/conti-correnti/sources';
import { SpecializedFormFactory } from '../models/specialized-form';
import { InjectorWrapper } from '../providers/injector-wrapper';

export const GetContiCorrentiUserV2: SpecializedFormFactory = (injector, parameters) => {
  injector.getTicketBancheUserErrorMessageService().setErrorMessages();
  return { title: '', formGroup: contiCorrentiForm(injector, parameters, design(injector)) };
};

export const GetContiCorrentiAdminV2: SpecializedFormFactory = (injector, parameters) => ({
  title: 'Configurazione Conti correnti',
  formGroup: contiCorrentiSettingsForm(injector, parameters, {
    ...design(injector),
    layout: qorRenderResponsiveGroupWithSections({ sections: getSettingsSections() }),
  }),
});

function design(injector: InjectorWrapper): ContiCorrentiDesign {
  const form = injector.getQorFormBuilder();
  return {
    form,
    layout: qorRenderResponsiveGroupWithSections({ sections: getSections(third) }),
    either: (value, label, answers, options) =>
      form.select(value, label, answers, { ...options, canBeEmptied: false, searchable: false }),
    phone: (label, options) => form.phoneNumber(null, label, { ...options, trustsStored: true }),
    righeContratto: (label, righe$) =>
      form.selectMultiple(null, label, righe$.pipe(map((righe) => righe && righe.map(toItem))), {
        emptyText: 'Non ci sono forniture da associare',
        holds: 'text',
        required: true,
        useDescription: true,
        useMeta: true,
      }),
    labelTipologiaIncasso: 'Tipo di incassso',
    ibanErrorKey: 'ibanCustomError',
  };
}

function toItem({ value, indirizzo, localita, provincia, codicePunto, codUtility }: RigaDaAssociare) {
  const label = [indirizzo, localita, provincia].filter(Boolean).join(' ');
  return { value, label, description: codicePunto ?? '', meta: [codUtility] };
}
