/*
 * Connects the declaration form with its page. Saving starts only from a valid form and, where the
 * configuration asks for it, only after a code from an SMS was verified. The model supplies the
 * body and decides whether a declaration is created or updated, and a successful call drops the
 * draft. The form exists from `ngOnInit` on, because it needs the bound configuration.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { Observable, filter, switchMap, tap } from 'rxjs';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { injectHasModule } from '@vesk-common/moduli/has-module';
import { MODULES } from '@vesk-common/moduli/modules';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { openDialogOtp } from '@vesk-front/profilo/components/validazione-otp/open-dialog-otp';
import { ValidazioneOtpDialogResult } from '@vesk-front/profilo/models/otp.models';
import { DatiCatastaliFieldsConfig } from '../../models/dati-catastali';
import { DichiarazioniCatastaliService } from '../../services/dichiarazioni-catastali.service';
import { DeclarationModel } from './declaration.model';

/** The form for a cadastral declaration: a new one, or a correction until the retailer has checked it. */
@Component({
  selector: 'zel-inserimento-dati-catastali, [zel-inserimento-dati-catastali]',
  imports: [
    EmptyStateComponent,
    LoadStateComponent,
    MatButton,
    QorFormComponentDirective,
    QorFormContext,
    SendStateComponent,
    SuccessFeebackIconComponent,
  ],
  templateUrl: './inserimento-dati-catastali.component.html',
  styleUrl: '../../../common/styles/page-form.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoDatiCatastaliComponent implements OnInit {
  readonly fieldsConfig = input<DatiCatastaliFieldsConfig | null>();
  /** The link after saving. An empty text hides it. */
  readonly continueLink = input<string>();
  readonly tipiSede = input<number[] | null>();

  private readonly dialogs = inject(MatDialog);
  private readonly dichiarazioni = inject(DichiarazioniCatastaliService);
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(getAuth);
  /**
   * Read once at creation, so the configuration must be in the store by then.
   */
  private readonly config = this.store.selectSignal(getConfig)().config ?? {};
  private readonly hasSmsCodes = injectHasModule()(MODULES.smsCodes);

  /**
   * Created in a field initialiser, because the model injects its services. It gets the signal
   * itself, since the input has no bound value yet.
   */
  protected readonly model = new DeclarationModel(this.tipiSede);
  protected readonly sending = new Sending();
  /**
   * A code is asked for only if it is configured and the module for SMS codes is there. Without
   * the module the form saves directly.
   */
  protected readonly actions: FormActions = {
    save: whenValid(() =>
      this.config.zelOtpDatiCatastaliRequired && this.hasSmsCodes ? this.askForCode() : this.save(),
    ),
  };

  ngOnInit(): void {
    // Later changes of the input don't rebuild the form. Null or no binding shows no data fields.
    this.model.open(this.fieldsConfig() ?? {});
  }

  private askForCode(): Observable<unknown> {
    const dialog = openDialogOtp(this.dialogs, {
      phoneNumber: this.auth().user?.cellulare,
      smsText: this.config.zelOtpDatiCatastaliMessage,
      validationType: 'OtpNewDatiCatastali',
    });
    // Any other result, such as a cancelled dialog, ends the stream without a value, so nothing is
    // sent and the draft stays.
    return dialog.afterClosed().pipe(
      filter((result) => result === ValidazioneOtpDialogResult.Verified),
      switchMap(() => this.save()),
    );
  }

  private save(): Observable<unknown> {
    // Built once, before the call: the draft dropped later belongs to the site that was sent, even
    // if another one is chosen meanwhile.
    const body = this.model.saveBody();
    // Without a declaration to correct, a new one is created.
    const call = this.model.dichiarazione()
      ? this.dichiarazioni.updateDichiarazioneCatastale(body)
      : this.dichiarazioni.createDichiarazioneCatastale(body);
    // `tap` doesn't run on an error, so a refusal keeps the draft. The subject ties the outcome to
    // this site, so that it doesn't count for another one.
    return this.sending.run(call.pipe(tap(() => this.model.unsent.forget(body.IDSede))), {
      subject: body.IDSede,
    });
  }
}
