import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, filter, of, switchMap, tap } from 'rxjs';
import { staysOpen } from '@qor/dialog/stays-open';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { isRefusal } from '@vesk-common/http/http-utils';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { getAuth } from '@vesk-common/utils/store-keys';
import { SaveFailureComponent } from '@vesk-front/profilo/components/save-failure/save-failure.component';
import { openDialogOtp } from '@vesk-front/profilo/components/validazione-otp/open-dialog-otp';
import { SMS_CODES, ValidazioneOtpDialogResult } from '@vesk-front/profilo/models/otp.models';
import { DatiCatastaliFieldsConfig } from '../../models/dati-catastali';
import { DichiarazioneCatastaleSaveBody } from '../../models/dichiarazione-catastale';
import { DichiarazioniCatastaliService } from '../../services/dichiarazioni-catastali.service';
import { DeclarationModel } from './declaration.model';

export enum InserimentoDatiCatastaliStatoForm {
  insert,
  saving,
  success,
  error,
  /** What the server has, before somebody tries again. */
  checking,
}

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
  styleUrl: '../../../profilo/components/page-form.scss',
  styles: `
    .unsent {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: end;
      gap: 8px;
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoDatiCatastaliComponent implements OnInit {
  readonly fieldsConfig = input<DatiCatastaliFieldsConfig>({});
  /** Where the customer goes on. An empty text offers no way. */
  readonly continueLink = input<string>();
  readonly tipiSede = input<number[] | null>();

  private readonly dialogs = inject(MatDialog);
  private readonly dichiarazioni = inject(DichiarazioniCatastaliService);
  private readonly injector = inject(Injector);
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly config = this.store.selectSignal(getConfig)().config ?? {};
  private readonly hasSmsCodes = this.store.selectSignal(getModuli)().moduli?.[SMS_CODES];
  private readonly saveButton = viewChild<string, ElementRef<HTMLElement>>('save', { read: ElementRef });

  protected readonly model = new DeclarationModel(this.tipiSede);
  protected readonly statiEnum = InserimentoDatiCatastaliStatoForm;
  protected readonly stato = signal(InserimentoDatiCatastaliStatoForm.insert);
  /** What was sent when no answer came: the server may have it. */
  protected readonly unanswered = signal<DichiarazioneCatastaleSaveBody | null>(null);
  protected readonly actions: FormActions = {
    save: whenValid(() =>
      this.config.zelOtpDatiCatastaliRequired && this.hasSmsCodes ? this.askForCode() : this.save(),
    ),
  };

  constructor() {
    const { value, hasFailed } = this.model.sedi;
    effect(() => {
      if (value() || hasFailed()) {
        untracked(() => this.resume());
      }
    });
  }

  ngOnInit(): void {
    this.model.open(this.fieldsConfig());
  }

  protected onRetryClick(): void {
    this.stato.set(InserimentoDatiCatastaliStatoForm.checking);
    // One that got there, or was made elsewhere, is corrected from now on, not made a second time.
    this.model.sedi.reload();
  }

  /** Once it is known what the server has. */
  private resume(): void {
    const { checking, insert, success } = InserimentoDatiCatastaliStatoForm;
    const sent = this.unanswered();
    if (this.stato() !== checking) {
      return;
    }
    if (sent && this.model.isDeclared(sent)) {
      this.model.forget(sent);
      this.stato.set(success);
    } else {
      this.stato.set(insert);
      // To the end of the form, from where it is sent.
      afterNextRender(() => this.saveButton()?.nativeElement.focus(), { injector: this.injector });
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
    const body = this.model.saveBody();
    this.stato.set(saving);
    const call = this.model.dichiarazione()
      ? this.dichiarazioni.updateDichiarazioneCatastale(body)
      : this.dichiarazioni.createDichiarazioneCatastale(body);
    return call.pipe(
      staysOpen(),
      tap(() => {
        this.model.forget(body);
        this.stato.set(success);
      }),
      catchError((failure) => {
        this.unanswered.set(isRefusal(failure) ? null : body);
        this.stato.set(error);
        return of(null);
      }),
    );
  }
}
