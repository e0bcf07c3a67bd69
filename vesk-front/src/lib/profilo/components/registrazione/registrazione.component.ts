/*
 * Runs the sign-up page: it builds the form from the inputs and the store, fills it from the draft
 * and the identity provider, and sends it as a request for an account. A submit goes straight to
 * save or first through the dialog for an SMS code, and a refused code leads from save back to
 * that dialog. The checks in ControlliAnagrafica hold the customer record, which is combined with
 * the form when the request is built. ngOnInit has to create the checks before the form, and the
 * form before anything that writes to it.
 */
import { HttpErrorResponse } from '@angular/common/http';
import {
  ChangeDetectionStrategy,
  Component,
  OnDestroy,
  OnInit,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import type { OAuthService } from 'angular-oauth2-oidc';
import {
  BehaviorSubject,
  EMPTY,
  Observable,
  catchError,
  concatWith,
  defer,
  filter,
  from,
  of,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { OutcomeMarkComponent } from '@vesk-common/feedback/components/outcome-mark/outcome-mark.component';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { nothingSent } from '@vesk-common/http/http-utils';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { IsLoadingDirective } from '@vesk-common/loading/directives/is-loading.directive';
import { LookupBase, LookupService } from '@vesk-common/lookup';
import { injectHasModule } from '@vesk-common/moduli/has-module';
import { MODULES } from '@vesk-common/moduli/modules';
import { OAuthClient } from '@vesk-common/oauth/providers/oauth-client.service';
import { pageRestored$ } from '@vesk-common/page/page-restored';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { getOAuthConfigId } from '@vesk-common/auth/session-selectors';
import {
  CanaliContattoDialogData,
  CanaliContattoDialogResult,
  findCanali,
} from '../../models/canali-contatto';
import { ValidazioneOtpDialogResult } from '../../models/otp.models';
import { PrivacyConfig } from '../../models/privacy-config';
import { RegistrazioneDraft } from '../../services/registrazione-draft.service';
import { RegistrazioneService } from '../../services/registrazione.service';
import { EditCanaliContattoProfiloComponent } from '../edit-canali-contatto-profilo/edit-canali-contatto-profilo.component';
import { openDialogOtp } from '../validazione-otp/open-dialog-otp';
import { ProfiloContatto } from '../../models/profilo.models';
import { customConsensi, standardConsensi } from './consensi';
import { ControlliAnagrafica } from './controlli-anagrafica';
import { profiloContatto } from './profilo-contatto';
import { FieldsConfig, FormRegistrazione, registrazioneForm } from './registrazione.form';

/** Deletes the passwords, because another person may open the form next. */
const NO_PASSWORDS = { user_password: null, user_confermapassword: null };

/** Creates an account for an existing customer. */
@Component({
  selector: 'zel-registrazione, [zel-registrazione]',
  imports: [
    BaseLoaderComponent,
    IsLoadingDirective,
    MatButton,
    OutcomeMarkComponent,
    QorFormComponentDirective,
    QorFormContext,
    SendStateComponent,
  ],
  templateUrl: './registrazione.component.html',
  styleUrls: ['../../../common/styles/page-form.scss', './registrazione.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegistrazioneComponent extends ReactiveComponent implements OnInit, OnDestroy {
  /**
   * Read once in ngOnInit, like the privacy settings and the tags, so a later change does not
   * alter the form.
   */
  readonly fieldsConfig = input<FieldsConfig | null>();
  readonly privacyConfig = input<PrivacyConfig | null>();
  /** Tags that the customer record must carry. */
  readonly stickers = input<StickersSelection>();
  /** Address of the link "Continua" after the sign-up. Without it there is no link. */
  readonly continueLink = input<string>();

  /**
   * Covers only the first loading of the contact channels. The progress of the sign-up itself is
   * kept in sending.
   */
  protected readonly isLoading = signal(false);
  protected readonly sending = new Sending();
  protected readonly outcome = computed<FeedbackDialogData>(() => ({
    mark: 'success',
    header: 'Benvenuto!',
    message: this.isMailSent()
      ? 'Ti abbiamo inviato al tuo indirizzo email una mail che dovrai confermare'
      : 'Ti diamo il benvenuto nella nostra area personale.',
  }));
  /**
   * Whether a code is needed is decided at each submit. After a refused code, save opens the
   * dialog itself and does not come back here.
   */
  protected readonly actions: FormActions = {
    save: whenValid(() => (this.requiresSms() ? this.openOtpForm() : this.save())),
  };
  /**
   * Assigned in ngOnInit, because the inputs have no values yet while the fields are initialized.
   */
  protected formRegistrazione!: FormRegistrazione;

  private readonly registrazione = inject(RegistrazioneService);
  private readonly lookup = inject(LookupService);
  private readonly builder = inject(QorFormBuilder);
  private readonly dialog = inject(MatDialog);
  private readonly draft = inject(RegistrazioneDraft);
  private readonly oAuthClient = inject(OAuthClient);
  private readonly store = inject(Store);
  private readonly config = this.store.selectSignal(getConfig);
  private readonly oAuthConfigId = this.store.selectSignal(getOAuthConfigId);
  private readonly hasModule = injectHasModule();

  private readonly requiresSms = computed(
    () => Boolean(this.config().config?.zelOtpSignUpRequired) && this.hasModule(MODULES.smsCodes),
  );
  /**
   * This and the next two fields are read once, so modules and settings must be in the store
   * before the component is created.
   */
  private readonly hasCanali = this.hasModule(MODULES.contactChannels);
  private readonly hasProviders = this.hasModule(MODULES.identityProviders);
  private readonly isOAuthLoginOnly = Boolean(this.config().config?.zelOAuthLoginOnly);
  /**
   * If only one of the two conditions holds, the credentials are shown. With the login-only
   * setting alone they are shown but not required.
   */
  protected readonly showCredenziali = !(this.hasProviders && this.isOAuthLoginOnly);
  /**
   * An empty list also means that loading has failed or is not finished, and missingCanali then
   * asks again.
   */
  private readonly canaliContatto$ = new BehaviorSubject<readonly LookupBase[]>([]);
  /** True when the new user has to confirm the mail address. */
  private readonly isMailSent = signal(false);
  /**
   * The form observes this flag, and the request carries its latest value.
   */
  private readonly isEmailFromOAuth$ = new BehaviorSubject(false);
  private controlli!: ControlliAnagrafica;

  ngOnInit(): void {
    const privacy = this.privacyConfig() ?? { linkInformativa: '' };
    // The custom consents need both the module and a label. Otherwise the standard ones are shown.
    const hasCustomConsents = this.hasModule(MODULES.customConsents) && privacy.informativa?.label;
    this.controlli = new ControlliAnagrafica(this.registrazione, this.stickers());
    this.formRegistrazione = registrazioneForm(this.builder, this.registrazione, this.controlli, {
      // The code by SMS needs a number.
      fieldsConfig: {
        ...this.fieldsConfig(),
        ...(this.requiresSms() && { user_cell: { visible: true, required: true } }),
      },
      consensi: hasCustomConsents ? customConsensi(privacy) : standardConsensi(privacy),
      hasCredenziali: this.showCredenziali,
      requiresCredenziali: !this.isOAuthLoginOnly,
      isEmailFromOAuth$: this.isEmailFromOAuth$,
      canali: { canali$: this.canaliContatto$, edit: () => this.openPreferenzeContattoDialog() },
    });
    // The draft must go in before the channels and the provider's data, because both keep values
    // that are already there. This way an earlier entry of the customer wins.
    this.formRegistrazione.patchValue(this.draft.entries);
    this.subscribe(pageRestored$, () => this.formRegistrazione.patchValue(NO_PASSWORDS));
    this.loadCanali();
    // Loads the client again when the sign-in configuration changes, and switchMap drops the
    // result of an older load.
    const provider$ = this.store.select(getOAuthConfigId).pipe(switchMap(() => this.loadProvider()));
    // The filter drops the null that stands for no provider. A failed load is only logged, because
    // save loads the client again before it sends.
    this.subscribe(provider$.pipe(filter(Boolean)), (client) => this.initOAuth(client), console.error);
  }

  ngOnDestroy(): void {
    const entries = { ...this.formRegistrazione.getRawValue(), ...NO_PASSWORDS };
    // After a successful sign-up the draft is emptied, so the next form opens blank. In other
    // states, a failed attempt included, the entries are kept.
    this.draft.entries = this.sending.state() === 'done' ? {} : entries;
  }

  protected onFormSubmit(context: QorFormContext): void {
    // The customer code is read on blur. Enter causes no blur, and on some phones a tap causes none either.
    (document.activeElement as HTMLElement | null)?.blur();
    context.run('save');
  }

  protected OAuthLogout(event: Event): void {
    event.preventDefault();
    this.oAuthClient.signOut().catch(console.error);
  }

  /** Saves once the code is verified. If the customer closes the dialog, the form stays open. */
  private openOtpForm(): Observable<unknown> {
    const { user_cell, anag_codicecliente } = this.formRegistrazione.getRawValue();
    const dialog = openDialogOtp(this.dialog, {
      phoneNumber: user_cell ?? undefined,
      // The server expects the typed customer code here, not the id of the record.
      signUp: { idAnagrafica: anag_codicecliente ?? '' },
      smsText: this.config().config?.zelOtpSignUpMessage,
      gui: { showSuccessFeedback: true },
      validationType: 'OtpSignUp',
    });
    // With another result the stream completes without a value, so neither a request nor an error
    // follows.
    return dialog.afterClosed().pipe(
      filter((result) => result === ValidazioneOtpDialogResult.Verified),
      switchMap(() => this.save()),
    );
  }

  /**
   * Must be called right before the request is sent, because it reads the form, the record and the
   * mail flag as they are at that moment. Channels loaded by save would be missing from a profile
   * built earlier.
   */
  private profilo(provider: OAuthService | null): ProfiloContatto {
    const identity = {
      oAuthIdentity: { oAuthConfigId: this.oAuthConfigId(), sub: provider?.getIdentityClaims()?.['sub'] },
      isEmailFromOAuth: this.isEmailFromOAuth$.value,
      oAuthAccessToken: provider?.getAccessToken() ?? null,
    };
    return profiloContatto(
      this.formRegistrazione,
      this.controlli.anagrafica$.value,
      identity,
      this.hasCanali,
    );
  }

  /**
   * Loads missing channels, then the provider's client, and only then sends, because the request
   * contains data from both. If the client can't be loaded, the error becomes nothingSent, so that
   * the failure is not taken for a request with an unknown outcome.
   */
  private save(): Observable<unknown> {
    // The server may refuse the request and still report that the account was saved.
    const call = this.missingCanali().pipe(
      switchMap(() => this.loadProvider().pipe(catchError(() => throwError(nothingSent)))),
      switchMap((provider) => this.registrazione.createContatto(this.profilo(provider))),
      catchError((refusal: HttpErrorResponse) =>
        refusal.error?.data?.userSaved ? of(refusal.error) : throwError(() => refusal),
      ),
    );
    // Set by refused and read after the run has ended. Without defer the flag would be read while
    // the pipe is being built, when it is still false. For example, a 400 with errors.invalidOtp
    // sets it, the dialog opens again, and a verified code calls save once more.
    let needsCode = false;
    return this.sending
      .run(call, {
        // An empty answer is passed on as it is, not as false, which keeps an unknown outcome
        // apart from a refusal. A reply of { data: {} } gives false and counts as refused.
        accepts: (reply) => reply && Boolean(reply.data?.userSaved),
        done: ({ data }) => this.isMailSent.set(Boolean(data?.notificaValidazioneSent)),
        refused: ({ error }) => (needsCode = Boolean(error?.errors?.invalidOtp)),
      })
      .pipe(concatWith(defer(() => (needsCode ? this.openOtpForm() : EMPTY))));
  }

  private openPreferenzeContattoDialog(): void {
    const { preferenzeCanaliContatto } = this.formRegistrazione.controls;
    const dialog = this.dialog.open<
      EditCanaliContattoProfiloComponent,
      CanaliContattoDialogData,
      CanaliContattoDialogResult
    >(EditCanaliContattoProfiloComponent, {
      minWidth: '320px',
      autoFocus: false,
      data: {
        save: false,
        dataSet: { preferenzeCanaliContatto: preferenzeCanaliContatto.value },
        canaliContatto: this.canaliContatto$.value,
      },
    });
    // Closing the dialog without a result leaves the earlier choice in the form.
    this.subscribe(
      dialog.afterClosed(),
      (result) => result && preferenzeCanaliContatto.setValue(result.preferenzeCanaliContatto),
    );
  }

  /** The form works without the channels if they can't be loaded. */
  private loadCanali(): void {
    if (this.hasCanali) {
      this.isLoading.set(true);
      // The failure is turned into a value, so the loading state ends in that case too.
      this.subscribe(this.askForCanali().pipe(catchError(() => of(null))), () => this.isLoading.set(false));
    }
  }

  /** Chooses all channels unless the customer has already chosen some. */
  private askForCanali(): Observable<unknown> {
    return findCanali(this.lookup).pipe(
      tap((canali) => {
        // An empty list changes nothing, so the next save can ask again.
        if (canali.length) {
          this.canaliContatto$.next(canali);
          const { preferenzeCanaliContatto } = this.formRegistrazione.controls;
          // The control holds the ids as one text: channels 1, 2 and 3 become "1,2,3". Only null
          // or undefined is replaced, so a choice from the draft survives.
          preferenzeCanaliContatto.setValue(
            preferenzeCanaliContatto.value ?? canali.map(({ id }) => id).join(','),
          );
        }
      }),
    );
  }

  private missingCanali(): Observable<unknown> {
    // The channels are asked for again only if the customer has accepted marketing. The other
    // branch has to emit a value as well, because switchMap in save starts the next step only when
    // one arrives.
    const isMissing = this.hasCanali && !this.canaliContatto$.value.length;
    return isMissing && this.formRegistrazione.getRawValue().user_privacycommerciale
      ? this.askForCanali()
      : of(null);
  }

  /** Null without a sign-in through a provider, because the client also remembers earlier users. */
  private loadProvider(): Observable<OAuthService | null> {
    // Asks for the client at each call and keeps no result here, so a later try can succeed after
    // a failed one.
    return this.hasProviders && this.oAuthConfigId() ? from(this.oAuthClient.get()) : of(null);
  }

  /** Fills in the name and the mail address that the provider knows, where the customer has typed nothing. */
  private initOAuth(client: OAuthService): void {
    const { given_name, family_name, email } = client.getIdentityClaims() ?? {};
    const { user_nome, user_cognome, user_email } = this.formRegistrazione.getRawValue();
    const isEmailFromOAuth = Boolean(email) && (user_email || email) === email;
    this.isEmailFromOAuth$.next(isEmailFromOAuth);
    this.formRegistrazione.patchValue({
      ...(given_name && !user_nome && { user_nome: given_name }),
      ...(family_name && !user_cognome && { user_cognome: family_name }),
      ...(isEmailFromOAuth && { user_email: email, user_confermaemail: email }),
    });
  }
}
