import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { startOfDay, startOfMonth } from 'date-fns';
import { EMPTY, Observable, catchError, filter, map, of, switchMap, tap } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { staysOpen } from '@qor/dialog/stays-open';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { isRefusal } from '@vesk-common/http/http-utils';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { followAnagrafiche } from '@vesk-common/utils/auth-anagrafica';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { getAuth } from '@vesk-common/utils/store-keys';
import { SaveFailureComponent } from '@vesk-front/profilo/components/save-failure/save-failure.component';
import { openDialogOtp } from '@vesk-front/profilo/components/validazione-otp/open-dialog-otp';
import { ValidazioneOtpDialogResult } from '@vesk-front/profilo/models/otp.models';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { getFornitura } from '../../../front-store-state';
import { DatiCatastaliFieldsConfig, datiCatastali } from '../../models/dati-catastali';
import {
  DichiarazioneCatastaleSaveBody,
  DichiarazioneCatastaleStato,
} from '../../models/dichiarazione-catastale';
import { DichiarazioniCatastaliService } from '../../services/dichiarazioni-catastali.service';
import { keepUnsent, readUnsent } from '../../services/unsent-declarations';
import { FormDatiCatastali, datiCatastaliForm } from './dati-catastali.form';

export enum InserimentoDatiCatastaliStatoForm {
  insert,
  saving,
  success,
  error,
}

const SMS_CODES = 'fen-hvx-x-014';

const SITE = ['descrizioneSede', 'indirizzo', 'cap', 'localita', 'provincia'];
const DECLARATION = [
  'dataDichiarazione',
  ...datiCatastali.map(([name]) => name),
  'stato',
  'idstato',
  'iddichiarazione',
  'validoDal',
  'validoAl',
].map((name) => `dichiarazioneCatastale.${name}`);

/** The last day of every declaration. */
const VALIDO_AL = '31/12/2050';

/** Declares what the land registry knows of a supplied property, or corrects it as long as nobody has checked it. */
@Component({
  selector: 'zel-inserimento-dati-catastali, [zel-inserimento-dati-catastali]',
  imports: [
    EmptyStateComponent,
    LoadStateComponent,
    MatButton,
    QorFormComponentDirective,
    QorFormContext,
    SaveFailureComponent,
    SuccessFeebackIconComponent,
  ],
  templateUrl: './inserimento-dati-catastali.component.html',
  styleUrl: './inserimento-dati-catastali.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoDatiCatastaliComponent extends ReactiveComponent implements OnInit {
  readonly fieldsConfig = input<DatiCatastaliFieldsConfig>({});
  /** Where the customer goes on. An empty text offers no way. */
  readonly continueLink = input<string>();
  readonly tipiSede = input<number[] | null>();

  private readonly builder = inject(QorFormBuilder);
  private readonly dialogs = inject(MatDialog);
  private readonly dichiarazioni = inject(DichiarazioniCatastaliService);
  private readonly injector = inject(Injector);
  private readonly lookups = inject(LookupService);
  private readonly sediService = inject(SediService);
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly fornitura = this.store.selectSignal(getFornitura);
  private readonly config = this.store.selectSignal(getConfig)().config ?? {};
  private readonly hasSmsCodes = this.store.selectSignal(getModuli)().moduli?.[SMS_CODES] ?? false;
  private readonly saveButton = viewChild<string, ElementRef<HTMLElement>>('save', { read: ElementRef });

  protected readonly statiEnum = InserimentoDatiCatastaliStatoForm;
  protected readonly stato = signal(InserimentoDatiCatastaliStatoForm.insert);
  /** No answer has come: the server may have the declaration. */
  protected readonly isUnsure = signal(false);
  protected readonly actions: FormActions = {
    save: whenValid(() =>
      this.config.zelOtpDatiCatastaliRequired && this.hasSmsCodes ? this.askForCode() : this.save(),
    ),
  };
  protected formDatiCatastali!: FormDatiCatastali;

  /** The sites that can be declared now. */
  protected readonly sedi = followSelection(
    computed(() => ({ ids: this.idAnagrafiche(), types: this.tipiSede() })),
    ({ ids, types }) =>
      this.sediService
        .get(ids, types, [...SITE, ...DECLARATION])
        .pipe(map((all) => all.filter((sede) => this.dichiarazioni.canDaticatastaliCreateOrEdit(sede)))),
  );
  private readonly idAnagrafiche = followAnagrafiche(() => 0);
  private readonly sedi$ = toObservable(computed(() => this.sedi.value()?.map(toItem) ?? null));

  /** The site that was chosen before the form opened. Once there was one, it can't be changed here. */
  private readonly idSedeEsterna = linkedSignal<number | undefined, number | undefined>({
    source: () => this.fornitura().local.idSede,
    computation: (id, previous) => id || previous?.value,
  });
  protected readonly sedeFromExternal = computed(() => this.idSedeEsterna() !== undefined);
  private readonly sedeFromExternal$ = toObservable(this.sedeFromExternal);

  protected readonly current_sede = signal<SedeRow | undefined>(undefined);
  /** The declaration that is being corrected. */
  protected readonly dichiarazione = computed(() => {
    const sede = this.current_sede();
    return sede && this.dichiarazioni.canDaticatastaliEdit(sede) ? sede.dichiarazioneCatastale : null;
  });
  /** What the server has of it. */
  private readonly declared = computed(() =>
    Object.fromEntries(datiCatastali.map(([name]) => [name, this.dichiarazione()?.[name] ?? null])),
  );

  constructor() {
    super();
    effect(() => {
      const [sedi, idSede] = [this.sedi.value(), this.idSedeEsterna()];
      if (sedi) {
        const { id_sede } = this.formDatiCatastali.controls;
        untracked(() => id_sede.setValue(idSede ?? id_sede.value));
      }
    });
  }

  ngOnInit(): void {
    this.formDatiCatastali = datiCatastaliForm(this.builder, {
      fieldsConfig: this.fieldsConfig(),
      sedi: this.sedi$,
      sedeFromExternal: this.sedeFromExternal$,
      lookups: this.lookups,
      server: this.dichiarazioni,
    });
    this.subscribe(this.formDatiCatastali.controls.id_sede.valueChanges, (id) => this.onSedeChange(id));
    this.subscribe(this.formDatiCatastali.valueChanges, () => this.keepChanges());
  }

  protected onRetryClick(): void {
    if (this.isUnsure()) {
      // A declaration that got there is corrected from now on, not made a second time.
      this.sedi.reload();
    }
    this.stato.set(InserimentoDatiCatastaliStatoForm.insert);
    // To the end of the form, from where it is sent.
    afterNextRender(() => this.saveButton()?.nativeElement.focus(), { injector: this.injector });
  }

  private onSedeChange(id: number | null): void {
    const sede = this.sedi.value()?.find(({ idsede }) => idsede === id);
    if (!sede && id !== null) {
      this.formDatiCatastali.controls.id_sede.setValue(null);
      return;
    }
    this.current_sede.set(sede);
    this.formDatiCatastali.patchValue({
      ...this.infoOf(sede),
      ...this.declared(),
      ...(sede && readUnsent(sede.idsede)),
    });
    this.formDatiCatastali.markAsUntouched();
  }

  private infoOf(sede?: SedeRow) {
    const dichiarazione = this.dichiarazione();
    const today = new Date();
    return {
      indirizzo: sede?.indirizzoFull ?? null,
      podpdr: sede?.podpdr ?? null,
      dataInserimento: sede ? (dichiarazione ? dichiarazione.dataDichiarazione : today) : null,
      validoDal: sede ? (dichiarazione ? dichiarazione.validoDal : startOfMonth(today)) : null,
      validoAl: sede ? VALIDO_AL : null,
      statoDichiarazione: sede
        ? getStatoLabel(dichiarazione?.idstato ?? this.config.zelDefaultStatoDatoCatastale)
        : null,
    };
  }

  private keepChanges(): void {
    const sede = this.current_sede();
    const values: Record<string, unknown> = this.formDatiCatastali.getRawValue();
    const changes = Object.entries(this.declared()).filter(([name, value]) => values[name] !== value);
    if (sede) {
      keepUnsent(sede.idsede, Object.fromEntries(changes.map(([name]) => [name, values[name]])));
    }
  }

  /** Without a number no code can be sent. */
  private askForCode(): Observable<unknown> {
    const phoneNumber = this.auth().user?.cellulare;
    if (!phoneNumber) {
      return EMPTY;
    }
    const dialog = openDialogOtp(this.dialogs, {
      phoneNumber,
      smsText: this.config.zelOtpDatiCatastaliMessage,
      validationType: 'OtpNewDatiCatastali',
    });
    return dialog.afterClosed().pipe(
      filter((result) => result === ValidazioneOtpDialogResult.Verified),
      switchMap(() => this.save()),
    );
  }

  private save(): Observable<unknown> {
    const { saving, success, error } = InserimentoDatiCatastaliStatoForm;
    const body = this.saveBody();
    this.stato.set(saving);
    const call = this.dichiarazione()
      ? this.dichiarazioni.updateDichiarazioneCatastale(body)
      : this.dichiarazioni.createDichiarazioneCatastale(body);
    return call.pipe(
      staysOpen(),
      tap(() => {
        keepUnsent(body.IDSede, {});
        this.stato.set(success);
      }),
      catchError((failure) => {
        this.isUnsure.set(!isRefusal(failure));
        this.stato.set(error);
        return of(null);
      }),
    );
  }

  private saveBody(): DichiarazioneCatastaleSaveBody {
    const values: Record<string, unknown> = this.formDatiCatastali.getRawValue();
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
}

function getStatoLabel(idstato: number | undefined): string {
  const { DaValidare, Validato } = DichiarazioneCatastaleStato;
  return idstato === DaValidare ? 'Da validare' : idstato === Validato ? 'Validato' : 'Annullato';
}

function toItem({ idsede, descrizioneSede, indirizzoFull, podpdr }: SedeRow) {
  return {
    value: idsede,
    label: descrizioneSede ?? '',
    description: `Indirizzo: ${indirizzoFull}`,
    meta: podpdr ? [`POD/PDR: ${podpdr}`] : [],
  };
}
