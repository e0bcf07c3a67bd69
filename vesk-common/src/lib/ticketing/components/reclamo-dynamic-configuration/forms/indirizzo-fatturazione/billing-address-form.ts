import { Validators } from '@angular/forms';
import { Observable, map, tap } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { GroupLayout } from '@qor/forms/group-layout';
import { TipoSede } from '@vesk-common/enums/sede/tipo-sede';
import { Sede, getSedi } from '../../http-requests/get-sedi';
import { SpecializedForm, SpecializedFormParameters } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { LIST_AS_TEXT } from '../../utils/conversions';
import { getControlValue } from '../../utils/get-control-value';
import { addressControls } from '../indirizzo/address-controls';
import { addressOf, chosenSite, emptyHamlet } from '../indirizzo/follow-site';
import { getSediDaAssociare } from '../indirizzo/site-controls';

/** The parts of the form that differ between web pages and the app. */
interface BillingAddressDesign {
  form: QorFormBuilder;
  layout: GroupLayout;
  controls(
    sites: () => Observable<readonly Sede[]>,
  ): Record<'SEDE' | 'Telefono' | 'Cellulare', QorFormControl>;
}

/** The form for the billing address: an existing one, which can be corrected, or a new one. */
export function billingAddressForm(
  injector: InjectorWrapper,
  { anagrafica, isDisabled }: SpecializedFormParameters,
  { form, layout, controls }: BillingAddressDesign,
): SpecializedForm {
  const client = injector.getAuthHttpService();
  const { idAnagrafica } = anagrafica!;
  let offered: readonly Sede[] = [];
  const billingSites = () =>
    getSedi(client, idAnagrafica, [TipoSede.InvioFatture]).pipe(
      map((data) => data?.sedi ?? []),
      tap((sites) => (offered = sites)),
    );
  const linked = getSediDaAssociare(idAnagrafica, isDisabled, client, form);
  const formGroup = form.group(
    {
      ...addressControls(injector.getLookupService(), form),
      ...controls(billingSites),
      SediDaAssociare: linked,
    },
    layout,
    { conversions: { SediDaAssociare: LIST_AS_TEXT } },
  );
  chosenSite(formGroup, () => offered).subscribe((site) => formGroup.load(addressOf(site)));
  emptyHamlet(formGroup);
  // A new address needs at least one site whose bills are sent there.
  getControlValue(formGroup, 'SEDE').subscribe((idSede) => {
    linked.setValidators(idSede === null ? Validators.required : null);
    linked.revalidate();
  });
  return { title: 'Gestione indirizzo fatturazione', formGroup };
}
