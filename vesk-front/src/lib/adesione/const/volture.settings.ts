/*
 * Describes the inputs for supplies that change holder: the previous holder, the kind of transfer
 * and the meter reading. In `volturatoSettings` the entries after the spread win over basic
 * contact settings with the same name, so their order matters. Both kinds of `volturaTitolo`
 * settings share one list of transfers, which is filtered by the type of customer in the template.
 */
import { TipoPersona } from '@vesk-common/enums/tipo-persona/tipo-persona';
import { FieldSettings } from '@vesk-contracts/models/field-settings';
import { AdesioneState } from '../stores/adesione-store/adesione.models';
import { dataLetturaMaxDate, dataLetturaMinDate } from '../validators/data-lettura';
import {
  CodFiscOrCompanyFormatValidator,
  PIVAFormatValidator,
  PIVA_VALIDATOR_FACTORY,
} from '../validators/formats';
import { CFISC_VALIDATOR_FACTORY, requiredWithout } from '../validators/factories';
import { CONTATTO_BASE_SETTINGS } from './contatti.settings';
import { CODE, EntitySettings, PERSON_OR_COMPANY, maxLength, serverOptions } from './field-parts';

/** The previous holder of the supply. */
export const volturatoSettings: EntitySettings = {
  ...CONTATTO_BASE_SETTINGS('Volturato'),
  CFisc: {
    type: 'text',
    input: CODE,
    validatorFactory: CFISC_VALIDATOR_FACTORY('Volturato', CodFiscOrCompanyFormatValidator),
  },
  Piva: { type: 'text', input: CODE, validatorFactory: PIVA_VALIDATOR_FACTORY },
  RagioneSociale: { type: 'text', validatorFactory: maxLength(100) },
  IdAnagrafica: { type: 'text' },
  TipoPersona: { type: 'radio', options: PERSON_OR_COMPANY },
};

/** Some kinds of transfer are for persons, others for companies. */
const ID_TIPO_VOLTURA_SETTINGS: FieldSettings<AdesioneState> = {
  type: 'select',
  options: serverOptions(
    'voltura/tipi-voltura',
    'idTipoVoltura',
    'descrizione',
    (rows, _settings, { config }) => {
      const tipoPersona = config?.template.header.tipoPersona;
      // A row with both flags is offered to persons and companies alike. Without a config
      // `tipoPersona` is undefined, neither side matches, and the list is empty.
      return rows.filter(
        ({ isDom, isBiz }) =>
          (tipoPersona === TipoPersona.Fisica && isDom) || (tipoPersona === TipoPersona.Giuridica && isBiz),
      );
    },
  ),
};

export const volturaTitoloIIISettings: EntitySettings = {
  IdTipoVoltura: ID_TIPO_VOLTURA_SETTINGS,
  LetturaContatore: { type: 'number' },
  DataLettura: { type: 'date', dateOptions: { minDate: dataLetturaMinDate, maxDate: dataLetturaMaxDate } },
};

export const volturaTitoloIVSettings: EntitySettings = { IdTipoVoltura: ID_TIPO_VOLTURA_SETTINGS };

/**
 * `Piva` and `CFisc` refer to each other by name in their validators, so renaming the entity or
 * one of these fields means changing the strings too.
 */
export const switchInConVolturaSettings: EntitySettings = {
  RagioneSociale: { type: 'text', validatorFactory: maxLength(100) },
  Piva: {
    type: 'text',
    input: CODE,
    validatorFactory: requiredWithout('SwitchInConVoltura', 'CFisc', PIVAFormatValidator),
  },
  CFisc: {
    type: 'text',
    input: CODE,
    validatorFactory: requiredWithout('SwitchInConVoltura', 'Piva', CodFiscOrCompanyFormatValidator),
  },
};
