/*
 * Describes, as plain data, how the fields of several contract entities are shown and checked.
 * Each map goes from a field's name to its type, input attributes, choices and validators. Choices
 * come from a fixed yes/no pair, from the template's settings, or from a server list that is cut
 * down to the values the template allows. No field here has a `hidden` or `readonly` rule, so
 * nothing in these maps reacts to the contract's values in that way.
 */
import {
  CODICE_TESSERA_DORV_VALIDATOR_FACTORY,
  PASSWORD_VALIDATOR_FACTORY,
  USERNAME_VALIDATOR_FACTORY,
  sameAs,
} from '../validators/factories';
import { CodFiscOrCompanyFormatValidator, PIVA_VALIDATOR_FACTORY } from '../validators/formats';
import {
  CODE,
  EntitySettings,
  YES_OR_NO,
  allowedOptions,
  allowedServerOptions,
  maxLength,
  templateOptions,
} from './field-parts';

/** A consent that may stay unanswered. */
const PRIVACY_NULLABLE_SETTINGS = { type: 'radio', options: YES_OR_NO } as const;

/**
 * Gives "AB - Text" for a row with `sigla` "AB" and `descrizione` "Text", and just "Text" if
 * `sigla` is null or empty.
 */
const formaGiuridica = ({ sigla, descrizione }: Record<string, unknown>) =>
  sigla ? `${sigla} - ${descrizione}` : String(descrizione);

/**
 * Without an `optionsOverride` in the template, the radio group has an empty list of choices.
 */
export const infoSettings: EntitySettings = {
  Operazione: { type: 'radio', options: templateOptions(({ optionsOverride }) => optionsOverride ?? []) },
};

/** The customer. */
export const anagraficaSettings: EntitySettings = {
  Nome: { type: 'text', input: { autocomplete: 'given-name' }, validatorFactory: maxLength(100) },
  Cognome: { type: 'text', input: { autocomplete: 'family-name' }, validatorFactory: maxLength(50) },
  CFisc: {
    type: 'text',
    input: CODE,
    // The validator needs no arguments, but `validatorFactory` takes a function, hence the
    // wrapper.
    validatorFactory: () => ({ validators: CodFiscOrCompanyFormatValidator }),
  },
  Piva: { type: 'text', input: CODE, validatorFactory: PIVA_VALIDATOR_FACTORY },
  RagioneSociale: {
    type: 'text',
    input: { autocomplete: 'organization' },
    validatorFactory: maxLength(100),
  },
  PrivacyContratto: { type: 'checkbox' },
  PrivacyCommerciale: PRIVACY_NULLABLE_SETTINGS,
  PrivacyCommercialeTerzi: PRIVACY_NULLABLE_SETTINGS,
  PrivacyProfilazioneConsumo: PRIVACY_NULLABLE_SETTINGS,
  ModalitaInvioFattura: {
    type: 'select',
    searchable: true,
    options: allowedServerOptions('anagrafica/tipi-invio-fattura', 'valoreFlags'),
  },
  IdAnaForma: {
    type: 'select',
    searchable: true,
    options: allowedServerOptions('anagrafica/forme-giuridiche', 'idAnaForma', formaGiuridica),
  },
  CodiceTesseraDorv: { type: 'text', validatorFactory: CODICE_TESSERA_DORV_VALIDATOR_FACTORY },
};

/** The user account that the customer gets with the contract. */
export const utenteSettings: EntitySettings = {
  Username: {
    type: 'text',
    input: { autocomplete: 'username' },
    validatorFactory: USERNAME_VALIDATOR_FACTORY,
  },
  Password: {
    type: 'password',
    input: { autocomplete: 'new-password' },
    validatorFactory: PASSWORD_VALIDATOR_FACTORY,
  },
  RipetiPassword: {
    type: 'password',
    input: { autocomplete: 'new-password', staysHidden: true },
    validatorFactory: sameAs('Utente', 'Password'),
  },
};

/**
 * `ModConoscenza` uses the template's `valoriAmmessi` directly as its choices, so these must
 * already be label and value pairs. The server lists above only compare them with the values of
 * their rows.
 */
export const aidRigheSettings: EntitySettings = {
  // Templates can show this field as a radio group, which needs the choices.
  ConfermaRecesso: { type: 'checkbox', options: YES_OR_NO },
  ModConoscenza: { type: 'select', options: templateOptions(allowedOptions) },
  CodicePromozionale: { type: 'text', validatorFactory: maxLength(255) },
};
