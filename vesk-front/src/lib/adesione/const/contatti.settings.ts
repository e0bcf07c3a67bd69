/*
 * Describes the fields of the contract's contacts and the questions whether a contact is the same
 * person as the legal one. One function makes the three fields that four entities share, and the
 * legal contact and the account holder add their own to them. The `hidden` rules read the contract
 * in the store, so an answer in one entity can hide fields of another.
 */
import { Validators } from '@angular/forms';
import { FieldSettings } from '@vesk-contracts/models/field-settings';
import { CFISC_VALIDATOR_FACTORY, EMAIL_VALIDATOR_FACTORY, sameAs } from '../validators/factories';
import { PIVA_VALIDATOR_FACTORY } from '../validators/formats';
import { AdesioneState } from '../stores/adesione-store/adesione.models';
import {
  CODE,
  EntitySettings,
  PERSON_OR_COMPANY,
  fixedOptions,
  maxLength,
  notAfter,
  notBefore,
  serverOptions,
  withRules,
} from './field-parts';
import {
  hideIfPagamentoNotSdd,
  hideIfPagamentoNotSddByCoincidenza,
  hideIfPagamentoNotSddIntestatarioCC,
} from './pagamento.rules';
import { COMUNI } from './sedi.settings';

/**
 * `tipoContatto` goes to the validator factory of `CFisc`; callers pass the name of the entity
 * that gets the fields.
 */
export function CONTATTO_BASE_SETTINGS(
  tipoContatto: string,
  hidden?: FieldSettings<AdesioneState>['hidden'],
): EntitySettings {
  const fields: EntitySettings = {
    CFisc: { type: 'text', input: CODE, validatorFactory: CFISC_VALIDATOR_FACTORY(tipoContatto) },
    Nome: { type: 'text', validatorFactory: maxLength(110) },
    Cognome: { type: 'text', validatorFactory: maxLength(200) },
  };
  // Sets the same `hidden` on all three fields. Fields that a caller adds afterwards don't get it
  // and need their own, as in `intestatarioCCSettings`.
  return withRules(fields, { hidden });
}

const contattoLegale = CONTATTO_BASE_SETTINGS('ContattoLegale');

/**
 * The spread must come first, so that the later `Nome` and `Cognome` replace the shared ones. They
 * keep their limits of 110 and 200 characters and only gain `autocomplete`.
 */
export const contattoLegaleSettings: EntitySettings = {
  ...contattoLegale,
  // Only here, because the other contacts are other people than the customer.
  Nome: { ...contattoLegale.Nome, input: { autocomplete: 'given-name' } },
  Cognome: { ...contattoLegale.Cognome, input: { autocomplete: 'family-name' } },
  // The customer must be an adult to sign a contract.
  NascitaData: { type: 'date', dateOptions: { ...notBefore({ years: -120 }), ...notAfter({ years: -18 }) } },
  NascitaLuogo: { type: 'select', options: { ...COMUNI, params: { includiStati: true, perCfisc: true } } },
  Sesso: { type: 'radio', options: fixedOptions(['Maschio', 'M'], ['Femmina', 'F']) },
  Pec: { type: 'email', validatorFactory: maxLength(255) },
  Cellulare: { type: 'phone' },
  Telefono: { type: 'phone' },
  Email: { type: 'email', validatorFactory: EMAIL_VALIDATOR_FACTORY },
  EmailConferma: {
    type: 'email',
    validatorFactory: sameAs('ContattoLegale', 'Email', Validators.maxLength(50)),
  },
  CanaliContatto: {
    type: 'select',
    multiple: true,
    options: serverOptions('lookup/canale/contatto', 'id', 'description'),
    // Only an explicit yes shows the field; false, null and a missing answer all hide it.
    hidden: ({ model }) => model.Anagrafica?.PrivacyCommerciale !== true,
  },
};

/**
 * Shown only if the answer is exactly "X". "L" hides the fields, and so does a question without an
 * answer.
 */
export const firmatarioContrattoSettings = CONTATTO_BASE_SETTINGS(
  'FirmatarioContratto',
  ({ model }) => model.CoincidenzaContatti?.F !== 'X',
);

export const sottoscrittoreSDDSettings = CONTATTO_BASE_SETTINGS(
  'SottoscrittoreSDD',
  hideIfPagamentoNotSddByCoincidenza('S'),
);

/** The holder of the bank account, a person or a company. */
export const intestatarioCCSettings: EntitySettings = {
  ...CONTATTO_BASE_SETTINGS('IntestatarioCC', hideIfPagamentoNotSddIntestatarioCC('F')),
  RagioneSociale: {
    type: 'text',
    validatorFactory: maxLength(110),
    hidden: hideIfPagamentoNotSddIntestatarioCC('G'),
  },
  Piva: {
    type: 'text',
    input: CODE,
    validatorFactory: PIVA_VALIDATOR_FACTORY,
    hidden: hideIfPagamentoNotSddIntestatarioCC('G'),
  },
  TipoPersona: { type: 'radio', options: PERSON_OR_COMPANY, hidden: hideIfPagamentoNotSddByCoincidenza('I') },
};

/** "L" if a contact is the same person as the legal contact, "X" if not. */
const COINCIDENZA_CONTATTO_SETTINGS = {
  type: 'radio',
  options: fixedOptions(['Sì', 'L'], ['No', 'X']),
} as const;

/**
 * `hidden` is added to copies, because in the shared constant it would apply to `F` too, which
 * payment must not hide. The "X" stored for `F` is what `firmatarioContrattoSettings` tests.
 */
export const coincidenzaContattiSettings: EntitySettings = {
  F: COINCIDENZA_CONTATTO_SETTINGS,
  I: { ...COINCIDENZA_CONTATTO_SETTINGS, hidden: hideIfPagamentoNotSdd },
  S: { ...COINCIDENZA_CONTATTO_SETTINGS, hidden: hideIfPagamentoNotSdd },
};
