import { FieldSettings, RemoteOptions } from '@vesk-contracts/models/field-settings';
import { isTransfer } from '../helpers/is-transfer';
import { getIdComuneByLuogo } from '../helpers/luogo';
import { AdesioneState } from '../stores/adesione-store/adesione.models';
import { CELLULARE, EntitySettings, among, listed, maxLength, withRules } from './field-parts';

type Rules = Pick<FieldSettings<AdesioneState>, 'hidden' | 'readonly'>;

/** Towns are searched by their name, and looked up by their id under the same parameter. */
export const COMUNI: RemoteOptions<AdesioneState> = {
  ...listed('geography/comuni', 'id'),
  remoteSearch: {
    bySearch: (nome) => ({ nome }),
    byValues: ([luogo]) => ({ nome: getIdComuneByLuogo(luogo) }),
  },
};

export function SEDE_BASE_SETTINGS(
  tipoSede: string,
  hidden?: Rules['hidden'],
  readonly?: Rules['readonly'],
): EntitySettings {
  const fields: EntitySettings = {
    IdDug: {
      type: 'select',
      searchable: true,
      options: listed('lookup/tipo-indirizzi', 'id', 'description'),
    },
    Luogo: { type: 'select', options: COMUNI },
    Cap: {
      type: 'select',
      searchable: true,
      options: {
        ...listed('geography/comuni/{idComune}/caps', 'idCap'),
        params: { idComune: ({ model }: AdesioneState) => getIdComuneByLuogo(model[tipoSede]?.Luogo) },
        preventApiCallOnNullParams: true,
      },
    },
    Civico: { type: 'text', validatorFactory: maxLength(20) },
    Toponimo: { type: 'text', validatorFactory: maxLength(100) },
    Piano: { type: 'text', validatorFactory: maxLength(20) },
    Scala: { type: 'text', validatorFactory: maxLength(20) },
    Interno: { type: 'text', validatorFactory: maxLength(20) },
  };
  return withRules(fields, { hidden, readonly });
}

const RECAPITI: EntitySettings = {
  Pec: { type: 'email', validatorFactory: maxLength(255) },
  Cellulare: CELLULARE,
  Telefono: { type: 'phone' },
  Email: { type: 'email', validatorFactory: maxLength(500) },
};

export const sedeLegaleSettings: EntitySettings = { ...SEDE_BASE_SETTINGS('SedeLegale'), ...RECAPITI };

const unlessApart =
  (coincidenza: string) =>
  ({ model }: AdesioneState) =>
    model.CoincidenzaSedi?.[coincidenza] !== 'X';

export const sedeFatturazioneSettings = withRules(
  { ...SEDE_BASE_SETTINGS('SedeFatturazione'), ...RECAPITI },
  { hidden: unlessApart('FAT') },
);

export const sedeFornituraSettings = SEDE_BASE_SETTINGS(
  'SedeFornitura',
  unlessApart('pdp1'),
  ({ model, hasTransferAddress }) => hasTransferAddress && isTransfer(model),
);

/** Whether an address is that of the registered office ("LEG") or another ("X"). */
const COINCIDENZA_SEDE_SETTINGS = { type: 'radio', options: among(['Sì', 'LEG'], ['No', 'X']) } as const;

export const coincidenzaSediSettings: EntitySettings = {
  FAT: COINCIDENZA_SEDE_SETTINGS,
  pdp1: COINCIDENZA_SEDE_SETTINGS,
};
