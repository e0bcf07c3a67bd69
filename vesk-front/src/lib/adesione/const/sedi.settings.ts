import { isEmpty } from '@qor/core/is-empty';
import { isSame } from '@qor/select/list-item';
import { withStraightApostrophes } from '@qor/text/apostrophes';
import { RemoteOptions } from '@vesk-contracts/models/field-settings';
import { isTransfer } from '../helpers/is-transfer';
import { getIdComuneByLuogo } from '../helpers/luogo';
import { transferDataOf } from '../helpers/voltura-model';
import { AdesioneState } from '../stores/adesione-store/adesione.models';
import { EntitySettings, fixedOptions, maxLength, serverOptions, withRules } from './field-parts';

/** The server finds towns by name or by id, both in the parameter `nome`. */
export const COMUNI: RemoteOptions<AdesioneState> = {
  ...serverOptions('geography/comuni', 'id'),
  remoteSearch: {
    bySearch: (nome) => ({ nome: withStraightApostrophes(nome) }),
    byValues: ([luogo]) => ({ nome: getIdComuneByLuogo(luogo) }),
  },
};

export function SEDE_BASE_SETTINGS(tipoSede: string): EntitySettings {
  return {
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
      emptyText: 'Scegli prima il comune',
    },
    Civico: { type: 'text', validatorFactory: maxLength(20) },
    Toponimo: { type: 'text', validatorFactory: maxLength(100) },
    Piano: { type: 'text', validatorFactory: maxLength(20) },
    Scala: { type: 'text', validatorFactory: maxLength(20) },
    Interno: { type: 'text', validatorFactory: maxLength(20) },
  };
}

const RECAPITI: EntitySettings = {
  Pec: { type: 'email', validatorFactory: maxLength(255) },
  Cellulare: { type: 'phone' },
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

/**
 * True if the supply is at the customer's address. Until the customer answers `pdp1`, a supply that is taken over has
 * its own address.
 */
const hasCustomersAddress = ({ model }: AdesioneState) =>
  model.CoincidenzaSedi?.pdp1 ? model.CoincidenzaSedi.pdp1 !== 'X' : !isTransfer(model);

/** True if a field of the supply's address has the server's value. Customers can't change such a field. */
const isKnown = (field: string) => (state: AdesioneState) => {
  const value = state.model.SedeFornitura?.[field];
  return (
    isTransfer(state.model) && !isEmpty(value) && isSame(value, transferDataOf(state).SedeFornitura?.[field])
  );
};

export const sedeFornituraSettings: EntitySettings = Object.fromEntries(
  Object.entries(SEDE_BASE_SETTINGS('SedeFornitura')).map(([name, field]) => [
    name,
    { ...field, hidden: hasCustomersAddress, readonly: isKnown(name) },
  ]),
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
