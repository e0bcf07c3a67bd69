/*
 * Builds the form in which the retailer sets what customers may choose and which values are
 * preset. Its choices come from three places: fixed lists, the field definitions of the request
 * type, and a lookup of payment types. The caller supplies the builder, the layout and `either`,
 * which makes the yes-or-no questions. `getParameters` later reads the stored values, so the
 * control names and values form a contract with the customers' form.
 */
import { map } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { SpecializedFormParameters } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { LIST_AS_TEXT } from '../../utils/conversions';
import { getOptionsFactoryFromAID } from '../../utils/get-options-factory-from-aid';
import { loadChoices } from '@vesk-common/http/retry-until-loaded';
import { SelectionMode } from './functions/selection-mode';
import { ContiCorrentiDesign } from './sources';

/**
 * The settings for holder, signatory and account share these three modes, so their lists differ in
 * the labels alone.
 */
const { OnlyNew, OnlyExisting, Both } = SelectionMode;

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
 * These values are stored as text, and '2' is the preset, which applies no filter.
 */
const KINDS = [
  { value: '0', label: 'Mostra solamente i contatti fisici' },
  { value: '1', label: 'Mostra solamente i contatti giuridici' },
  { value: '2', label: 'Mostra sia i contatti fisici che quelli giuridici' },
];
/**
 * The values are real booleans, in line with `holds: 'flag'` below.
 */
const YES_OR_NO = [
  { value: true, label: 'Sì' },
  { value: false, label: 'No' },
];

/** The retailer's settings for the customers' form of a bank account. `getParameters` reads them. */
export function contiCorrentiSettingsForm(
  injector: InjectorWrapper,
  { applicationFieldDefinitions }: SpecializedFormParameters,
  { either, form, layout }: Pick<ContiCorrentiDesign, 'either' | 'form' | 'layout'>,
): QorFormGroup {
  const asked = { required: true };
  const long = { triggerMode: 'full' } as const;
  // The choices come from the definitions of the request type, so both mandate presets draw on the
  // same list under `MandatoSepaTipo`.
  const choicesOf = (name: string) => getOptionsFactoryFromAID(applicationFieldDefinitions, name);
  // Entries whose id isn't above 0 are dropped. The other ids become strings, because the
  // selection is stored as a text such as '["1","5"]' and the parsed values have to equal those of
  // the items.
  const tipiPagamento$ = loadChoices(
    injector
      .getLookupService()
      .getLookupBaseData('tipi-pagamento?bancaRichiesta=1')
      .pipe(
        map((tipi) =>
          tipi
            .filter(({ id }) => Number(id) > 0)
            .map(({ id, description }) => ({ value: String(id), label: description })),
        ),
      ),
  );
  // Each of these questions starts with yes, so a permission is granted until the retailer
  // withdraws it. `options` is spread last and can add rules such as `required`.
  const yes = (label: string, options = {}) => either(true, label, YES_OR_NO, { holds: 'flag', ...options });
  // The modes for holder and signatory start at `Both`, but the one for the account starts at
  // `OnlyNew`, so known accounts are offered only after the retailer allows them. `LIST_AS_TEXT`
  // keeps an array in the control and text in the stored value.
  return form.group(
    {
      TipiPagamentoSelezionabili: form.selectMultiple(
        null,
        "Tipi di pagamento selezionabili dall'utente",
        tipiPagamento$,
        asked,
      ),
      MandatoSepaTipoPredefinito: form.select(
        null,
        'Tipo mandato prevalorizzato per i clienti domestici',
        choicesOf('MandatoSepaTipo'),
        asked,
      ),
      IsTipoMandatoEditable: yes('Consenti la modifica del tipo mandato', { required: true }),
      MandatoSepaTipoBusiness: form.select(
        null,
        'Tipo mandato prevalorizzato per i clienti business',
        choicesOf('MandatoSepaTipo'),
        asked,
      ),
      IsTipoMandatoBusinessEditable: yes('Consenti la modifica del tipo mandato per i clienti business', {
        required: true,
      }),
      IsInizioValiditaEditable: yes('Consenti la modifica della data di inizio validità del mandato'),
      IsDataSottoscrizioneEditable: yes('Consenti la modifica della data di sottoscrizione del mandato'),
      TipologiaIncassoPredefinito: form.select(
        null,
        'Tipologia incasso prevalorizzata',
        choicesOf('IDTipologiaIncasso'),
      ),
      IsTipologiaIncassoEditable: yes('Consenti la modifica della tipologia di incasso'),
      IntestatarioSelectionMode: form.select(Both, "Selezione dell'intestatario", CONTACT_MODES, long),
      IntestatarioTipoPersona: form.select('2', "Filtro sul tipo persona dell'intestatario", KINDS, long),
      ReferenteSelectionMode: form.select(Both, 'Selezione del sottoscrittore', CONTACT_MODES, long),
      IDBancaSelectionMode: form.select(OnlyNew, 'Selezione della banca', BANK_MODES, long),
    },
    layout,
    { conversions: { TipiPagamentoSelezionabili: LIST_AS_TEXT } },
  );
}
