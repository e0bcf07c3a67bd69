/*
 * Keeps the state behind the declaration form: the sites, the chosen one, its declaration, and
 * drafts of what was typed but not sent. When the sites arrive, an effect sets the site control.
 * Its change fills the read-only values and, for a different site, the data fields; each change of
 * the form then updates the draft. An instance must be created in an injection context, and `open`
 * must be called before the effect first runs.
 */
import { computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { startOfDay, startOfMonth } from 'date-fns';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { withStraightApostrophes } from '@qor/text/apostrophes';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { toSedeItem } from '@vesk-front/sede/models/sede-item';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { getFornitura } from '../../../front-store-state';
import { DatiCatastaliFieldsConfig, DatoCatastale, datiCatastali } from '../../models/dati-catastali';
import {
  DECLARATION_STATE,
  DichiarazioneCatastaleSaveBody,
  DichiarazioneCatastaleStato,
} from '../../models/dichiarazione-catastale';
import { DichiarazioniCatastaliService } from '../../services/dichiarazioni-catastali.service';
import { DeclarationDraft, UnsentDeclarations } from '../../services/unsent-declarations';
import { FormDatiCatastali, datiCatastaliForm } from './dati-catastali.form';

/**
 * The fields of the declaration are asked for with its path in front, such as
 * `dichiarazioneCatastale.foglio`, so one request brings the sites and their declarations.
 */
const PROPERTIES = [
  ...['descrizioneSede', 'indirizzo', 'cap', 'localita', 'provincia'],
  ...DECLARATION_STATE,
  ...datiCatastali.map(([name]) => `dichiarazioneCatastale.${name}`),
];

/** The last day of all declarations. */
const VALIDO_AL = '31/12/2050';

/** The sites that can be declared now, the chosen one, and the form with its declaration. */
export class DeclarationModel {
  /**
   * Unset until `open` is called; the exclamation mark hides this from the type check.
   */
  form!: FormDatiCatastali;
  private fieldsConfig: DatiCatastaliFieldsConfig = {};

  private readonly builder = inject(QorFormBuilder);
  private readonly lookups = inject(LookupService);
  private readonly server = inject(DichiarazioniCatastaliService);
  private readonly sediService = inject(SediService);
  /**
   * Public, because the component drops the draft once the declaration is saved.
   */
  readonly unsent = new UnsentDeclarations();
  private readonly store = inject(Store);
  private readonly config = this.store.selectSignal(getConfig);
  private readonly fornitura = this.store.selectSignal(getFornitura);
  private readonly idAnagrafiche = followAnagrafiche();

  readonly sedi = followSelection(
    computed(() => ({ ids: this.idAnagrafiche(), types: this.tipiSede() })),
    ({ ids, types }) => this.sediService.get(ids, types, PROPERTIES),
  );
  /** The sites that can be declared now. */
  readonly known = computed(() =>
    this.sedi.value()?.filter((sede) => this.server.canDaticatastaliCreateOrEdit(sede)),
  );
  /**
   * Null means that the sites aren't loaded yet, which differs from an empty list.
   */
  private readonly sedi$ = toObservable(computed(() => this.known()?.map(toSedeItem) ?? null));

  /** The site that was selected on another page. It can't be changed here. */
  private readonly idSedeFromExternal = linkedSignal<number | undefined, number | undefined>({
    // A missing id or 0 leaves the former one in place: after 1 and then undefined, the result is
    // still 1.
    source: () => this.fornitura().local.idSede,
    computation: (id, previous) => id || previous?.value,
  });
  readonly sedeFromExternal = computed(() => this.idSedeFromExternal() !== undefined);
  private readonly sedeFromExternal$ = toObservable(this.sedeFromExternal);

  readonly current_sede = signal<SedeRow | undefined>(undefined);
  /** The declaration that the customer corrects; null for a new one. */
  readonly dichiarazione = computed(() => {
    // A declaration that can't be corrected any more gives null, so that saving creates a new one
    // instead of changing it.
    const sede = this.current_sede();
    return sede && this.server.canDaticatastaliEdit(sede) ? sede.dichiarazioneCatastale : null;
  });

  constructor(private readonly tipiSede: () => number[] | null | undefined) {
    // The site from another page wins over the one in the form. `setValue` notifies even if the
    // value is the same, so newly read sites also refresh the read-only values.
    effect(() => {
      const [sedi, idSede] = [this.known(), this.idSedeFromExternal()];
      if (sedi) {
        const { id_sede } = this.form.controls;
        // `setValue` runs `onSedeChange` at once, which reads and writes `current_sede`. Tracked,
        // the effect would depend on what it changes itself.
        untracked(() => id_sede.setValue(idSede ?? id_sede.value));
      }
    });
  }

  open(fieldsConfig: DatiCatastaliFieldsConfig): void {
    this.fieldsConfig = fieldsConfig;
    this.form = datiCatastaliForm(this.builder, {
      fieldsConfig,
      sedi: this.sedi$,
      sedeFromExternal: this.sedeFromExternal$,
      lookups: this.lookups,
      server: this.server,
    });
    // The control emits before its group does, so the new site is in place when `keepDraft` runs
    // for the same change.
    this.form.controls.id_sede.valueChanges.subscribe((id) => this.onSedeChange(id));
    this.form.valueChanges.subscribe(() => this.keepDraft());
  }

  saveBody(): DichiarazioneCatastaleSaveBody {
    // Unlike `value`, this includes disabled controls.
    const values: Record<string, unknown> = this.form.getRawValue();
    const dichiarazione = this.dichiarazione();
    // The town's name follows the spread, so that the text with straight apostrophes wins. A
    // correction also sends the id, the state and the start, cut to midnight: 1 February 10:30
    // becomes 1 February 00:00.
    return {
      IDSede: values['id_sede'],
      ...Object.fromEntries(datiCatastali.map(([name, { sentAs }]) => [sentAs, values[name]])),
      ComuneCatastale: withStraightApostrophes(values['comuneCatastale'] as string | null),
      ...(dichiarazione && {
        IDDichiarazione: dichiarazione.iddichiarazione,
        Idstato: dichiarazione.idstato,
        ValidoDal: dichiarazione.validoDal && startOfDay(dichiarazione.validoDal),
      }),
    } as DichiarazioneCatastaleSaveBody;
  }

  private onSedeChange(id: number | null): void {
    const sede = this.known()?.find(({ idsede }) => idsede === id);
    if (!sede && id !== null) {
      // This runs the method again with null, and that inner call empties the form. Hence the
      // return.
      this.form.controls.id_sede.setValue(null);
      return;
    }
    // When the sites are read again, the form keeps what the customer has typed.
    const isSame = id === this.current_sede()?.idsede;
    // Must come after `isSame` and before the patch. The patch runs `keepDraft`, which would
    // otherwise store the new site's values as the draft of the old one.
    this.current_sede.set(sede);
    // Without a site `isSame` is false, because null is not undefined, so the data fields are
    // emptied too.
    this.form.patchValue({ ...this.infoOf(sede), ...(!isSame && this.valuesOf(sede)) });
    // Freshly filled fields shouldn't show errors as if the customer had already visited them.
    this.form.markAsUntouched();
  }

  private infoOf(sede?: SedeRow) {
    const dichiarazione = this.dichiarazione();
    const today = new Date();
    // Shown for a new declaration: on 9 February it is dated that day and valid from 1 February.
    const { dataDichiarazione, validoDal, idstato } = dichiarazione ?? {
      dataDichiarazione: today,
      validoDal: startOfMonth(today),
      idstato: this.config().config?.zelDefaultStatoDatoCatastale,
    };
    // Without a site all values are null, which hides them in the form.
    return {
      indirizzo: sede?.indirizzoFull ?? null,
      podpdr: sede?.podpdr ?? null,
      dataInserimento: sede ? dataDichiarazione : null,
      validoDal: sede ? validoDal : null,
      validoAl: sede ? VALIDO_AL : null,
      statoDichiarazione: sede ? getStatoLabel(idstato) : null,
    };
  }

  private valuesOf(sede?: SedeRow): DeclarationDraft {
    const dichiarazione = this.dichiarazione();
    // A declaration under correction comes before any draft.
    const values = dichiarazione ?? (sede && this.unsent.read(sede.idsede));
    // Another page that shows more fields may have stored the draft.
    const isTaken = (name: DatoCatastale) => dichiarazione || this.fieldsConfig[name]?.visible;
    // Each name gets a value, null if need be. `patchValue` leaves missing names unchanged, so the
    // text of the former site would remain.
    return Object.fromEntries(
      datiCatastali.map(([name]) => [name, isTaken(name) ? (values?.[name] ?? null) : null]),
    );
  }

  private keepDraft(): void {
    const sede = this.current_sede();
    const values: DeclarationDraft = this.form.getRawValue();
    // Drafts are for new declarations only. Once the site has one that can be corrected, an older
    // draft is dropped.
    if (sede && this.dichiarazione()) {
      this.unsent.forget(sede.idsede);
    } else if (sede) {
      this.unsent.keep(sede.idsede, Object.fromEntries(datiCatastali.map(([name]) => [name, values[name]])));
    }
  }
}

/**
 * Anything but the two named states, undefined included, reads as "Annullato".
 */
function getStatoLabel(idstato: number | undefined): string {
  const { DaValidare, Validato } = DichiarazioneCatastaleStato;
  return idstato === DaValidare ? 'Da validare' : idstato === Validato ? 'Validato' : 'Annullato';
}
