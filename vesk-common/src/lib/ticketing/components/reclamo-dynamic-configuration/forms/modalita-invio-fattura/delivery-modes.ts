import { AbstractControl } from '@angular/forms';
import { Observable, combineLatest, map } from 'rxjs';
import { followSiblings } from '@qor/forms/follow-siblings';
import { QorListItem, isSame } from '@qor/select/list-item';
import { HttpService } from '@vesk-common/http/http.service';
import { loadChoicesOnce } from '@vesk-common/http/retry-until-loaded';
import { $api } from '@vesk-common-root/api';
import { MotiviReclamoDynamicConfig } from '../../../../models/motivi-reclamo';
import { readList } from '../../../../utils/json-list';

/** A way to deliver bills. */
export interface TipoInvioFattura {
  idTipoInvioFattura: number;
  /** The id of the mode in customer records, settings and requests. */
  valoreFlags: number;
  descrizione: string;
  hasEmail: boolean;
  visibile: boolean;
}

export interface ModalitaInvioFatturaOption extends QorListItem<number> {
  hasEmail: boolean;
}

export type DeliveryModes = Observable<readonly ModalitaInvioFatturaOption[] | null | undefined>;

/** A mode that customers can't choose. */
const NEVER_OFFERED = 99;

export function getTipiInvioFattura(client: HttpService): Observable<TipoInvioFattura[]> {
  return client.get($api`anagrafica/tipi-invio-fattura`);
}

export function deliveryModes(client: HttpService): DeliveryModes {
  return loadChoicesOnce(getTipiInvioFattura(client).pipe(map(toModeOptions)));
}

function toModeOptions(tipi: readonly TipoInvioFattura[]): ModalitaInvioFatturaOption[] {
  return tipi
    .filter(({ valoreFlags, visibile }) => visibile && valoreFlags !== NEVER_OFFERED)
    .map(({ valoreFlags, descrizione, hasEmail }) => ({ value: valoreFlags, label: descrizione, hasEmail }));
}

/**
 * The modes that the customer can choose. If the mode is fixed, all of them, so that the fixed one is shown. If the
 * retailer offers none, the preset one, because the form can't be sent without a mode.
 */
export function selectableModes(
  modes: readonly ModalitaInvioFatturaOption[],
  {
    modalitaInvioFatturaVisibile,
    modalitaInvioFatturaDisponibili,
    modalitaInvioFatturaPredefinito: preset,
  }: MotiviReclamoDynamicConfig,
  keepsPreset: boolean,
): readonly ModalitaInvioFatturaOption[] {
  const offered = readList(modalitaInvioFatturaDisponibili);
  const isPreset = (value: number) => (keepsPreset || !offered.length) && isSame(value, preset);
  return modalitaInvioFatturaVisibile === false
    ? modes
    : modes.filter(({ value }) => offered.some((one) => isSame(one, value)) || isPreset(value));
}

/** Hides a field unless the chosen mode sends emails. A read-only mode counts too. */
export function hiddenWithoutEmail(modes$: DeliveryModes): (control: AbstractControl) => Observable<boolean> {
  return (control) => {
    const mode = control.parent!.get('ModalitaInvioFatturaSelectMode')!;
    return combineLatest([modes$, followSiblings(control, () => mode.value as number | null)]).pipe(
      map(([modes, chosen]) => Boolean(modes?.some(({ value, hasEmail }) => value === chosen && !hasEmail))),
    );
  };
}
