import { FieldSettings, RemoteOptions } from '@vesk-contracts/models/field-settings';
import { isTransfer } from '../helpers/is-transfer';
import { getIdComuneByLuogo } from '../helpers/luogo';
import { AdesioneState } from '../stores/adesione-store/adesione.models';
import { CELLULARE, EntitySettings, fixedOptions, maxLength, serverOptions, withRules } from './field-parts';

type Rules = Pick<FieldSettings<AdesioneState>, 'hidden' | 'readonly'>;

/** The server finds towns by name or by id, both in the parameter `nome`. */
export const COMUNI: RemoteOptions<AdesioneState> = {
  ...serverOptions('geography/comuni', 'id'),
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
      options: serverOptions('lookup/tipo-indirizzi', 'id', 'description'),
    },
    Luogo: { type: 'select', options: COMUNI },
    Cap: {
      type: 'select',
      searchable: true,
      options: {
        ...serverOptions('geography/comuni/{idComune}/caps', 'idCap'),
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

const unlessSeparate =
  (coincidenza: string) =>
  ({ model }: AdesioneState) =>
    model.CoincidenzaSedi?.[coincidenza] !== 'X';

export const sedeFatturazioneSettings = withRules(
  { ...SEDE_BASE_SETTINGS('SedeFatturazione'), ...RECAPITI },
  { hidden: unlessSeparate('FAT') },
);

export const sedeFornituraSettings = SEDE_BASE_SETTINGS(
  'SedeFornitura',
  unlessSeparate('pdp1'),
  ({ model, hasTransferAddress }) => hasTransferAddress && isTransfer(model),
);

/** "LEG" if an address is the same as the registered office, "X" if not. */
const COINCIDENZA_SEDE_SETTINGS = {
  type: 'radio',
  options: fixedOptions(['Sì', 'LEG'], ['No', 'X']),
} as const;

export const coincidenzaSediSettings: EntitySettings = {
  FAT: COINCIDENZA_SEDE_SETTINGS,
  pdp1: COINCIDENZA_SEDE_SETTINGS,
};
