/*
 * Describes the settings with which operators shape the customer's bank account form: which
 * payment types can be chosen, which values are filled in beforehand, which of them customers may
 * edit, and whether contacts and banks may be new, existing or both. The result is a plain record
 * of controls, which the caller turns into a form group. Fixed lists are wrapped in `of`, while
 * the payment types come from a lookup. The keys of the record are the names under which the
 * settings are kept, so renaming one cuts it off from the values already stored.
 */
import { map, of } from 'rxjs';
import { QorListItem } from '@qor/select/list-item';
import { SpecializedFormParameters } from '../../../models/specialized-form';
import { InjectorWrapper } from '../../../providers/injector-wrapper';
import { getOptionsFactoryFromAID } from '../../../utils/get-options-factory-from-aid';
import { keepAsking } from '../../../utils/keep-asking';
import { SelectionMode } from '../functions/selection-mode';
import { ContiCorrentiFields, Controls } from '../sources';

const { OnlyNew, OnlyExisting, Both } = SelectionMode;

/**
 * Contacts and banks share the values of `SelectionMode` and differ only in their wording. That
 * lets `isOffered` filter both kinds of list by the same rule.
 */
const CONTACT_MODES = [
  { value: OnlyNew, label: 'Consenti solamente la creazione di un nuovo contatto' },
  { value: OnlyExisting, label: 'Consenti solamente la selezione di un contatto già esistente' },
  {
    value: Both,
    label: 'Consenti la creazione di un nuovo contatto e la selezione di un contatto già esistente',
  },
];
const BANK_MODES = [
  { value: OnlyNew, label: 'Consenti solamente la creazione di una nuova banca' },
  { value: OnlyExisting, label: 'Consenti solamente la selezione di una banca già esistente' },
  {
    value: Both,
    label: 'Consenti la creazione di una nuova banca e la selezione di una banca già esistente',
  },
];
/**
 * The keys are text, and so is the default '2' of `IntestatarioTipoPersona` below, which restricts
 * nothing. A number 2 would not be strictly equal to any of them.
 */
const KINDS = [
  { value: '0', label: 'Mostra solamente i contatti fisici' },
  { value: '1', label: 'Mostra solamente i contatti giuridici' },
  { value: '2', label: 'Mostra sia i contatti fisici che quelli giuridici' },
];
/**
 * Real booleans, not text: the customer's form tests these settings for truth, and a text 'false'
 * would count as true.
 */
const YES_OR_NO = [
  { value: true, label: 'Sì' },
  { value: false, label: 'No' },
];

/** What operators set for the request type: `getParameters` reads it. */
export function adminControls(
  injector: InjectorWrapper,
  { applicationFieldDefinitions }: SpecializedFormParameters,
  { choice, select }: ContiCorrentiFields,
): Controls {
  const among = (options: QorListItem[]) => select({ optionsFactory: () => of(options) });
  // Reads the same field definitions as the customer's form, so a default picked here comes from
  // the list that the customer will see.
  const choicesOf = (name: string) =>
    select({ optionsFactory: () => getOptionsFactoryFromAID(applicationFieldDefinitions, name) });
  // Spread into each setting that allows an edit, so a new request type starts with editing
  // allowed. The spread comes first, so that a setting can still override `value`. The copies
  // share one renderer.
  const yes = { value: true, renderer: choice({ optionsFactory: () => of(YES_OR_NO) }) };
  // Entries whose id isn't a positive number are dropped, also those where `Number` gives NaN. Ids
  // become text: { id: 3, description: 'X' } turns into { value: '3', label: 'X' }, while id 0
  // disappears.
  const tipiPagamento$ = keepAsking(
    injector.getLookupService().getLookupBaseData('tipi-pagamento?bancaRichiesta=1'),
  ).pipe(
    map((tipi) =>
      tipi
        .filter(({ id }) => Number(id) > 0)
        .map(({ id, description }) => ({ value: String(id), label: description })),
    ),
  );
  // Contacts start with `Both`, but the bank starts with `OnlyNew`, the mode in which
  // `bancaControls` hides the choice of a bank altogether.
  return {
    TipiPagamentoSelezionabili: {
      label: "Tipi di pagamento selezionabili dall'utente",
      required: true,
      renderer: select({ multiple: true, optionsFactory: () => tipiPagamento$ }),
    },
    MandatoSepaTipoPredefinito: {
      label: 'Tipo mandato prevalorizzato per i clienti domestici',
      required: true,
      renderer: choicesOf('MandatoSepaTipo'),
    },
    IsTipoMandatoEditable: { ...yes, label: 'Consenti la modifica del tipo mandato', required: true },
    MandatoSepaTipoBusiness: {
      label: 'Tipo mandato prevalorizzato per i clienti business',
      required: true,
      renderer: choicesOf('MandatoSepaTipo'),
    },
    IsTipoMandatoBusinessEditable: {
      ...yes,
      label: 'Consenti la modifica del tipo mandato per i clienti business',
      required: true,
    },
    IsInizioValiditaEditable: {
      ...yes,
      label: 'Consenti la modifica della data di inizio validità del mandato',
    },
    IsDataSottoscrizioneEditable: {
      ...yes,
      label: 'Consenti la modifica della data di sottoscrizione del mandato',
    },
    TipologiaIncassoPredefinito: {
      label: 'Tipologia incasso prevalorizzata',
      renderer: choicesOf('IDTipologiaIncasso'),
    },
    IsTipologiaIncassoEditable: { ...yes, label: 'Consenti la modifica della tipologia di incasso' },
    IntestatarioSelectionMode: {
      label: "Selezione dell'intestatario",
      value: Both,
      renderer: among(CONTACT_MODES),
    },
    IntestatarioTipoPersona: {
      label: "Filtro sul tipo persona dell'intestatario",
      value: '2',
      renderer: among(KINDS),
    },
    ReferenteSelectionMode: {
      label: 'Selezione del sottoscrittore',
      value: Both,
      renderer: among(CONTACT_MODES),
    },
    IDBancaSelectionMode: { label: 'Selezione della banca', value: OnlyNew, renderer: among(BANK_MODES) },
  };
}
