/*
 * Builds the form of a cadastral declaration: the choice of a site, read-only values about it, and
 * one control for each entry of `datiCatastali`. The page's configuration decides which of these
 * are shown and required, but the hidden ones are controls as well, so that their values can be
 * sent. The server checks the code and name of the town together with the site. Controls and
 * layout rows come from the same list, so a new entry there gets both.
 */
import { AsyncValidatorFn, Validators } from '@angular/forms';
import { Observable, map, of, startWith } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { ControlRenderConfig, OptionSource, QorFormControl } from '@qor/forms/form-control';
import { CellSpec, qorRenderResponsiveGroupWithSections } from '@qor/forms/group-layout';
import { followSiblings, observeFormValue } from '@qor/forms/follow-siblings';
import { LookupBase } from '@vesk-common/lookup/models/lookup-base';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { choicesFrom } from '@vesk-common/forms/choices-from';
import { debouncedAsyncValidator } from '@vesk-common/validators/debounced-async-validator';
import { DatiCatastaliFieldsConfig, DatoCatastale, datiCatastali } from '../../models/dati-catastali';
import { DichiarazioniCatastaliService } from '../../services/dichiarazioni-catastali.service';
import { DeclaredValueComponent } from './declared-value.component';

interface DatiCatastaliSettings {
  fieldsConfig: DatiCatastaliFieldsConfig;
  sedi: OptionSource;
  /** Emits true if the site was selected on another page. */
  sedeFromExternal: Observable<boolean>;
  lookups: LookupService;
  server: DichiarazioniCatastaliService;
}

const DECLARED_VALUE: ControlRenderConfig = {
  configuration: null,
  controlComponent: DeclaredValueComponent,
  controlReadonlyComponent: DeclaredValueComponent,
};

/** The first choice of each list. It is sent as an empty text. */
const NO_CHOICE = { value: '', label: '--' };

const TOWN: readonly DatoCatastale[] = ['codComuneCatastale', 'comuneCatastale'];

/** The whole row on a phone, half of it on wider screens. */
const half = (name: string): CellSpec => [name, [12, 6]];
/**
 * Widths count in twelfths of a row: `quarter('podpdr', 6)` takes half the row on a phone and a
 * quarter on wider screens.
 */
const quarter = (name: string, onPhone: number): CellSpec => [name, [onPhone, 3]];

/**
 * The configuration is read while the controls are built, so a later change of it needs a new
 * form.
 */
export function datiCatastaliForm(form: QorFormBuilder, settings: DatiCatastaliSettings) {
  const { fieldsConfig, lookups, server } = settings;

  const info = (label: string) =>
    form.control(null as string | Date | null, label, DECLARED_VALUE, {
      // An empty value is hidden with its label. `valueChanges` doesn't emit the present value, so
      // without `startWith` nothing would be known before the first change.
      hidden: (control: QorFormControl) =>
        control.valueChanges.pipe(
          startWith(control.value),
          map((value) => !value),
        ),
    });

  /** Checks the town against the site. The error names no value, because a hidden field could not be corrected. */
  const checkTown: AsyncValidatorFn = (control) =>
    debouncedAsyncValidator(() => {
      const { id_sede, codComuneCatastale, comuneCatastale }: Town = control.parent?.value;
      // Only an explicit `false` is an error. An empty answer, or one without `isValid`, lets the
      // town pass.
      return server
        .checkComuneCatastale(id_sede, codComuneCatastale, comuneCatastale)
        .pipe(
          map((answer) =>
            answer?.isValid === false ? { custom: { text: 'Il comune non è coerente con la sede' } } : null,
          ),
        );
    })(control);

  const dato = ([name, field]: (typeof datiCatastali)[number]) => {
    const { visible, required } = fieldsConfig[name] ?? {};
    // A hidden field must not be required, because nobody could fill it in and the form would stay
    // invalid. So `{ visible: false, required: true }` gives an optional field.
    const isRequired = Boolean(visible && required);
    const label = field.label + (isRequired ? '' : ' (opzionale)');
    // A field that the page shows still stays hidden while no site is chosen. One that it doesn't
    // show is hidden for good.
    const options = {
      hidden: visible ? observeFormValue('id_sede', (id) => id === null) : true,
      required: isRequired,
      hint: field.hint,
      errorMessages: { required: () => field.missing },
    };
    const { choices, searchPlaceholder } = field;
    if (choices) {
      // The empty choice is added only when there is a list. A null passes through unchanged, so
      // the empty choice never stands alone in its place.
      const items = of(null).pipe(
        choicesFrom(() => choices(lookups), toItem),
        map((all) => all && [NO_CHOICE, ...all]),
      );
      // A hidden list gets an empty array, which leaves `items` without a subscriber.
      return form.select(null as unknown, label, visible ? items : [], {
        ...options,
        searchable: Boolean(searchPlaceholder),
        searchPlaceholder,
      });
    }
    return form.input(null, label, {
      ...options,
      // Not the option `maxLength`, because it checks only typed texts.
      validators: field.maxLength ? Validators.maxLength(field.maxLength) : null,
      // Code and name of the town are checked again together, because either may have been wrong.
      ...(TOWN.includes(name) && {
        asyncValidators: checkTown,
        revalidateOn: (control: QorFormControl) =>
          followSiblings(control, (siblings) => TOWN.map((one) => siblings[one])),
      }),
    });
  };

  // The cast is needed because `Object.fromEntries` knows its keys only as strings. It holds
  // because each entry of the list gets a control.
  const controls = {
    id_sede: form.select(null as number | null, 'Sede di riferimento', settings.sedi, {
      required: true,
      readonly: settings.sedeFromExternal,
      // Shows the label alone, because the fields beside it show the rest.
      triggerMode: 'default',
      useDescription: true,
      useMeta: true,
    }),
    indirizzo: info('Indirizzo'),
    podpdr: info('POD/PDR'),
    dataInserimento: info('Data Inserimento'),
    validoDal: info('Valido Dal'),
    validoAl: info('Valido Al'),
    statoDichiarazione: info('Stato Dichiarazione'),
    ...(Object.fromEntries(datiCatastali.map((one) => [one[0], dato(one)])) as Record<
      DatoCatastale,
      QorFormControl<unknown>
    >),
  };
  // The names in the rows must be keys of `controls`. Each data field has a row of its own.
  const sections = [
    {
      title: 'Sede di riferimento',
      rows: [[half('id_sede'), quarter('indirizzo', 12), quarter('podpdr', 6)]],
    },
    {
      title: 'Dati catastali',
      rows: [
        ['dataInserimento', 'validoDal', 'validoAl', 'statoDichiarazione'].map((name) => quarter(name, 6)),
        ...datiCatastali.map(([name]) => [half(name)]),
      ],
    },
  ];
  return form.group(controls, qorRenderResponsiveGroupWithSections({ accordionMode: 'static', sections }));
}

/**
 * Derived from the function, so that it follows each change of the controls.
 */
export type FormDatiCatastali = ReturnType<typeof datiCatastaliForm>;

/**
 * Code and name are optional, because the `value` of a group leaves out disabled controls.
 */
interface Town {
  id_sede: number;
  codComuneCatastale?: string | null;
  comuneCatastale?: string | null;
}

const toItem = ({ id, description }: LookupBase) => ({ value: id, label: description });
