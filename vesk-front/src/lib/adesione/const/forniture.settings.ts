/*
 * Describes the inputs for the electricity and gas supplies and for the optional items of the
 * offer: the kind of control, the source of its choices, its validator and when it is hidden. Most
 * lists come from the server, while the listed powers come from the template. The two power fields
 * work as a pair: the choice -1 in the first makes `hasListedPower` show the second. The gas
 * distributors also depend on the contract, since their request carries a town and a date.
 */
import { Utility } from '@vesk-common/enums/fornitura/utility';
import { getIdComuneByLuogo } from '../helpers/luogo';
import { AdesioneState } from '../stores/adesione-store/adesione.models';
import { CODICE_DESTINATARIO_SDI_VALIDATOR_FACTORY } from '../validators/factories';
import { PDP_VALIDATOR_FACTORY } from '../validators/pdp';
import {
  CODE,
  EntitySettings,
  allowedOptions,
  allowedServerOptions,
  fixedOptions,
  maxLength,
  serverOptions,
  templateOptions,
} from './field-parts';

/** The choice with which the customer can type another power. */
const ALTRO = { label: 'Altro', value: -1 };

/**
 * Electricity and gas share this object, so a change here affects both. `as const` keeps `type`
 * the literal "text" and not any string.
 */
const CODICEDESTINATARIOSDI_SETTINGS = {
  type: 'text',
  validatorFactory: CODICE_DESTINATARIO_SDI_VALIDATOR_FACTORY,
} as const;

const IDATECUE_SETTINGS = {
  type: 'select',
  searchable: true,
  options: allowedServerOptions('lookup/atecue', 'id', 'description'),
} as const;

/**
 * `hasListedPower` can be used here although it is declared at the end, because function
 * declarations are hoisted.
 */
export const eeSettings: EntitySettings = {
  IdDistributore: {
    type: 'select',
    searchable: true,
    options: serverOptions('scheda-tecnica/ee/distributori', 'idDistributore'),
  },
  IdFornitore: {
    type: 'select',
    searchable: true,
    options: serverOptions('scheda-tecnica/ee/fornitori', 'idFornitore'),
  },
  Pod: { type: 'text', input: CODE, validatorFactory: PDP_VALIDATOR_FACTORY(Utility.Energia) },
  PotenzaImpegnataSelezione: {
    type: 'select',
    options: templateOptions((settings) => [
      ...allowedOptions(settings),
      ...(settings.gestisciValoreLibero ? [ALTRO] : []),
    ]),
  },
  PotenzaImpegnataLibero: { type: 'number', hidden: hasListedPower },
  PotenzaDisponibile: { type: 'number' },
  IdTensione: {
    type: 'select',
    options: allowedServerOptions('scheda-tecnica/ee/tensioni', 'iDeneTensione', 'valore'),
  },
  EnergiaAnno: { type: 'number' },
  // The server uses numbers for electricity, and letters for gas.
  IdMercatoProvenienza: { type: 'radio', options: fixedOptions(['Libero', 2], ['Maggior tutela', 1]) },
  CodiceDestinatarioSDI: CODICEDESTINATARIOSDI_SETTINGS,
  IDAtecue: IDATECUE_SETTINGS,
};

export const gasSettings: EntitySettings = {
  IdDistributore: {
    type: 'select',
    searchable: true,
    options: {
      ...serverOptions('scheda-tecnica/gas/distributori', 'idDistributore'),
      params: {
        // A getter, because the app can stay open for days.
        get dataStipula() {
          // The date is made anew at each read. Copying `params` with a spread would run the
          // getter once and freeze the day.
          return new Date();
        },
        // `||` also skips an empty `Luogo`, so the registered office counts until the supply has a
        // town. With "IT|RM|7" there and no supply address, the result is "7".
        codCom: ({ model }: AdesioneState) =>
          getIdComuneByLuogo(model.SedeFornitura?.Luogo || model.SedeLegale?.Luogo),
      },
      preventApiCallOnNullParams: true,
    },
    // Some towns have no gas.
    emptyText: 'Nessun distributore. Controlla il comune',
  },
  IdFornitore: {
    type: 'select',
    searchable: true,
    options: serverOptions('scheda-tecnica/gas/fornitori', 'idFornitore'),
  },
  IdTipoAllocazione: {
    type: 'select',
    searchable: true,
    options: serverOptions('scheda-tecnica/gas/classificazioni-pdr', 'idClassificazione'),
  },
  Pdr: { type: 'text', input: CODE, validatorFactory: PDP_VALIDATOR_FACTORY(Utility.GAS) },
  GasAnno: { type: 'number' },
  IdGasClassePrelievo: {
    type: 'select',
    options: serverOptions('scheda-tecnica/gas/giorni-uso', 'idGasClassePrelievo'),
  },
  IdGasCategoriaUso: {
    type: 'select',
    searchable: true,
    options: serverOptions('scheda-tecnica/gas/categorie-uso', 'idGasCategoriaUso'),
  },
  IdMercatoProvenienza: { type: 'radio', options: fixedOptions(['Libero', 'L'], ['Maggior tutela', 'V']) },
  MatricolaContatore: { type: 'text', validatorFactory: maxLength(20) },
  CodiceDestinatarioSDI: CODICEDESTINATARIOSDI_SETTINGS,
  IDAtecue: IDATECUE_SETTINGS,
};

/** Optional items of the offer. */
export const vociOpzionaliSettings: EntitySettings = {
  VociEE: { type: 'vociEE' },
  VociGAS: { type: 'vociGAS' },
};

/** True if the customer could type another power, but hasn't chosen to. */
function hasListedPower({ config, model }: AdesioneState): boolean {
  // Without a config or settings for this field the result is undefined, which leads to false
  // below, so the field is shown.
  const settings = config?.template.settings.EE?.PotenzaImpegnataSelezione;
  const hasOther = Boolean(settings?.used && settings.gestisciValoreLibero);
  // With "Altro" on offer, the selection 3 or no selection at all gives true and hides the field,
  // and -1 shows it. Without "Altro" the selection doesn't matter.
  return hasOther && model.EE?.PotenzaImpegnataSelezione !== ALTRO.value;
}
