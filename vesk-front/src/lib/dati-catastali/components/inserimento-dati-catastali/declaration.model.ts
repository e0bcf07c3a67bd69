import { Injector, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { startOfDay, startOfMonth } from 'date-fns';
import { Observable, filter, map } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { toSedeItem } from '@vesk-front/sede/models/sede-item';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { getFornitura } from '../../../front-store-state';
import { DatiCatastaliFieldsConfig, datiCatastali } from '../../models/dati-catastali';
import {
  DECLARATION_STATE,
  DichiarazioneCatastaleSaveBody,
  DichiarazioneCatastaleStato,
} from '../../models/dichiarazione-catastale';
import { DichiarazioniCatastaliService } from '../../services/dichiarazioni-catastali.service';
import { UnsentDeclaration, UnsentDeclarations } from '../../services/unsent-declarations';
import { FormDatiCatastali, datiCatastaliForm } from './dati-catastali.form';

const PROPERTIES = [
  ...['descrizioneSede', 'indirizzo', 'cap', 'localita', 'provincia'],
  ...DECLARATION_STATE,
  ...datiCatastali.map(([name]) => `dichiarazioneCatastale.${name}`),
];

/** The last day of every declaration. */
const VALIDO_AL = '31/12/2050';

/** The sites that can be declared now, the one that was chosen, and the form with what is known of it. */
export class DeclarationModel {
  form!: FormDatiCatastali;

  private readonly injector = inject(Injector);
  private readonly builder = inject(QorFormBuilder);
  private readonly lookups = inject(LookupService);
  private readonly server = inject(DichiarazioniCatastaliService);
  private readonly sediService = inject(SediService);
  private readonly unsent = new UnsentDeclarations();
  private readonly store = inject(Store);
  private readonly config = this.store.selectSignal(getConfig);
  private readonly fornitura = this.store.selectSignal(getFornitura);
  private readonly idAnagrafiche = followAnagrafiche();

  readonly sedi = followSelection(
    computed(() => ({ ids: this.idAnagrafiche(), types: this.tipiSede() })),
    ({ ids, types }) => this.sediService.get(ids, types, PROPERTIES),
  );
  /** Those that can be declared now. They stay while they are read again, and the form with them. */
  readonly known = linkedSignal<SedeRow[] | undefined, SedeRow[] | undefined>({
    source: this.sedi.value,
    computation: (sedi, before) =>
      sedi?.filter((sede) => this.server.canDaticatastaliCreateOrEdit(sede)) ?? before?.value,
  });
  private readonly sedi$ = toObservable(computed(() => this.known()?.map(toSedeItem) ?? null));

  /** The site that was chosen elsewhere. Once there was one, it can't be changed here. */
  private readonly idSedeFromExternal = linkedSignal<number | undefined, number | undefined>({
    source: () => this.fornitura().local.idSede,
    computation: (id, previous) => id || previous?.value,
  });
  readonly sedeFromExternal = computed(() => this.idSedeFromExternal() !== undefined);
  private readonly sedeFromExternal$ = toObservable(this.sedeFromExternal);

  readonly current_sede = signal<SedeRow | undefined>(undefined);
  /** The declaration that is being corrected. */
  readonly dichiarazione = computed(() => {
    const sede = this.current_sede();
    return sede && this.server.canDaticatastaliEdit(sede) ? sede.dichiarazioneCatastale : null;
  });
  /** What the server has of it. */
  private readonly declared = computed(() =>
    Object.fromEntries(datiCatastali.map(([name]) => [name, this.dichiarazione()?.[name] ?? null])),
  );

  /** The form has changes that the server hasn't, in a declaration that it has. */
  readonly hasChanges = signal(false);

  constructor(private readonly tipiSede: () => number[] | null | undefined) {
    effect(() => {
      const [sedi, idSede] = [this.known(), this.idSedeFromExternal()];
      if (sedi) {
        const { id_sede } = this.form.controls;
        untracked(() => id_sede.setValue(idSede ?? id_sede.value));
      }
    });
  }

  open(fieldsConfig: DatiCatastaliFieldsConfig): void {
    this.form = datiCatastaliForm(this.builder, {
      fieldsConfig,
      sedi: this.sedi$,
      sedeFromExternal: this.sedeFromExternal$,
      lookups: this.lookups,
      server: this.server,
    });
    this.form.controls.id_sede.valueChanges.subscribe((id) => this.onSedeChange(id));
    this.form.valueChanges.subscribe(() => this.keepChanges());
  }

  /** Back to what the server has. */
  discard(): void {
    this.form.patchValue(this.declared());
  }

  /** The server has it: nothing is left to send, and nothing to keep. */
  close({ IDSede }: DichiarazioneCatastaleSaveBody): void {
    this.current_sede.set(undefined);
    this.unsent.keep(IDSede, {}, {});
  }

  /** Reads again what the server has, and tells whether it has the declaration as it was sent. */
  find(sent: DichiarazioneCatastaleSaveBody): Observable<boolean> {
    this.sedi.reload();
    return toObservable(this.sedi.isLoading, { injector: this.injector }).pipe(
      filter((isLoading) => !isLoading),
      map(() => this.isDeclared(sent)),
    );
  }

  saveBody(): DichiarazioneCatastaleSaveBody {
    const values: Record<string, unknown> = this.form.getRawValue();
    const dichiarazione = this.dichiarazione();
    return {
      IDSede: values['id_sede'],
      ...Object.fromEntries(datiCatastali.map(([name, { sentAs }]) => [sentAs, values[name]])),
      ...(dichiarazione && {
        IDDichiarazione: dichiarazione.iddichiarazione,
        Idstato: dichiarazione.idstato,
        ValidoDal: dichiarazione.validoDal && startOfDay(dichiarazione.validoDal),
      }),
    } as DichiarazioneCatastaleSaveBody;
  }

  private isDeclared(sent: DichiarazioneCatastaleSaveBody): boolean {
    const sede = this.sedi.value()?.find(({ idsede }) => idsede === sent.IDSede);
    const declared = sede?.dichiarazioneCatastale;
    // One that would have to be made anew is from an earlier month.
    const isCurrent =
      sede && (this.server.canDaticatastaliEdit(sede) || !this.server.canDaticatastaliCreate(sede));
    const values: Record<string, unknown> = { ...sent };
    return Boolean(
      declared &&
      isCurrent &&
      datiCatastali.every(([name, { sentAs }]) => isSame(declared[name], values[sentAs])),
    );
  }

  private onSedeChange(id: number | null): void {
    const sede = this.known()?.find(({ idsede }) => idsede === id);
    if (!sede && id !== null) {
      this.form.controls.id_sede.setValue(null);
      return;
    }
    // Read again, a site leaves what the customer has changed as it is.
    const changes = id === this.current_sede()?.idsede && this.changes();
    this.current_sede.set(sede);
    this.form.patchValue({
      ...this.infoOf(sede),
      ...this.declared(),
      ...(changes || (sede && this.unsent.read(sede.idsede, this.base()))),
    });
    this.form.markAsUntouched();
  }

  private infoOf(sede?: SedeRow) {
    const dichiarazione = this.dichiarazione();
    const today = new Date();
    const { dataDichiarazione, validoDal, idstato } = dichiarazione ?? {
      dataDichiarazione: today,
      validoDal: startOfMonth(today),
      idstato: this.config().config?.zelDefaultStatoDatoCatastale,
    };
    return {
      indirizzo: sede?.indirizzoFull ?? null,
      podpdr: sede?.podpdr ?? null,
      dataInserimento: sede ? dataDichiarazione : null,
      validoDal: sede ? validoDal : null,
      validoAl: sede ? VALIDO_AL : null,
      statoDichiarazione: sede ? getStatoLabel(idstato) : null,
    };
  }

  private keepChanges(): void {
    const sede = this.current_sede();
    const changes = this.changes();
    this.hasChanges.set(Object.keys(changes).length > 0 && Boolean(this.dichiarazione()));
    if (sede) {
      this.unsent.keep(sede.idsede, this.base(), changes);
    }
  }

  /** What the form has and the server hasn't. */
  private changes(): UnsentDeclaration {
    const values: Record<string, unknown> = this.form.getRawValue();
    const changed = Object.entries(this.declared()).filter(([name, value]) => !isSame(values[name], value));
    return Object.fromEntries(changed.map(([name]) => [name, values[name]]));
  }

  private base(): object {
    return [this.dichiarazione()?.iddichiarazione, this.declared()];
  }
}

/** An emptied field holds an empty text, and the server may write numbers as texts. */
function isSame(one: unknown, other: unknown): boolean {
  return String(one ?? '') === String(other ?? '');
}

function getStatoLabel(idstato: number | undefined): string {
  const { DaValidare, Validato } = DichiarazioneCatastaleStato;
  return idstato === DaValidare ? 'Da validare' : idstato === Validato ? 'Validato' : 'Annullato';
}
