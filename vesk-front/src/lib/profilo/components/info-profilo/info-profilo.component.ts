/*
 * Combines the stored user, the configuration inputs, the active modules and three server reads
 * into the rows of the profile page. The row lists are computed signals, so they are rebuilt when
 * an input, a module or a loaded value changes. Each row carries a function that opens its dialog,
 * and the data dialogs share one private method that passes on the current user and watches how
 * the dialog ends. Saved values go to the store, from where they return to the page through the
 * auth signal, and a reload then fetches the server's view.
 */
import { ComponentType } from '@angular/cdk/portal';
import {
  ChangeDetectionStrategy,
  Component,
  TemplateRef,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog, MatDialogModule } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { Observable, map, tap } from 'rxjs';
import { UpdateUserInfo } from '@vesk-common/auth/store/auth.actions';
import { UserInfo } from '@vesk-common/auth/auth.models';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { VeskDetailBoolEditableItemComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail-bool-editable-item.component';
import { VeskDetailEditableItemComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail-editable-item.component';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { VeskDetailFieldDirective } from '@vesk-common/details/directives/vesk-detail-field.directive';
import {
  DetailConfig,
  DetailFieldConfig,
  DetailSourceField,
  mapDetailSourceFields,
} from '@vesk-common/details/models/detail-config';
import { DetailSourceConfigService } from '@vesk-common/details/providers/detail-source-config.service';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { IsLoadingDirective } from '@vesk-common/loading/directives/is-loading.directive';
import { Loaded } from '@vesk-common/loading/loaded';
import { PART_OF_PAGE } from '@vesk-common/loading/offline-page';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { injectHasModule } from '@vesk-common/moduli/has-module';
import { MODULES } from '@vesk-common/moduli/modules';
import { stateObservableValue } from '@vesk-common/state-utils';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { loadOnce } from '@vesk-common/loading/follow-selection';
import { getAuth } from '@vesk-common/auth/session-selectors';
import {
  CanaliContattoDialogData,
  CanaliContattoDialogResult,
  namesOfCanali,
} from '../../models/canali-contatto';
import { PrivacyConfig } from '../../models/privacy-config';
import {
  CUSTOM_PRIVACY_FIELD_REF,
  PRIVACY_FIELDS,
  PRIVACY_FIELD_REF_TO_LINK,
  STATIC_FIELDS,
} from '../../models/profile-fields';
import { PreferenzePrivacy } from '../../models/profilo.models';
import { UserService } from '../../services/user.service';
import { ValidazioneService } from '../../services/validazione.service';
import { EditDialog } from '../edit-dialog';
import { EditCanaliContattoProfiloComponent } from '../edit-canali-contatto-profilo/edit-canali-contatto-profilo.component';
import {
  EditInfoDialogData,
  EditInfoDialogResult,
  EditInfoProfiloComponent,
} from '../edit-info-profilo/edit-info-profilo.component';
import { EditPasswordProfiloComponent } from '../edit-password-profilo/edit-password-profilo.component';
import {
  EditPrivacyProfiloComponent,
  PrivacyDialogData,
} from '../edit-privacy-profilo/edit-privacy-profilo.component';
import { NotificationsConfig } from '../preferenze-notifiche/notification-forms';
import { PreferenzeNotificheComponent } from '../preferenze-notifiche/preferenze-notifiche.component';

/** Shows the signed-in customer's data, consents and preferences, and opens the dialogs that change them. */
@Component({
  selector: 'zel-info-profilo, [zel-info-profilo]',
  imports: [
    BaseLoaderComponent,
    IsLoadingDirective,
    LoadStateComponent,
    MatButton,
    MatDialogModule,
    PreferenzeNotificheComponent,
    VeskDetailBoolEditableItemComponent,
    VeskDetailComponent,
    VeskDetailEditableItemComponent,
    VeskDetailFieldDirective,
  ],
  providers: [PART_OF_PAGE],
  templateUrl: './info-profilo.component.html',
  styleUrls: ['../section-title.scss', './info-profilo.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoProfiloComponent {
  /** The contacts to show, in this order. */
  readonly fieldsConfig = input<Record<string, object | boolean | null | undefined>>();
  /**
   * Supplies the document links and, where custom consents are active, also the labels and the
   * visibility.
   */
  readonly privacyConfig = input<PrivacyConfig>();
  readonly notificationsConfig = input<readonly NotificationsConfig[]>();

  private readonly dialog = inject(MatDialog);
  private readonly store = inject(Store);
  private readonly lookup = inject(LookupService);
  private readonly userService = inject(UserService);
  private readonly validazione = inject(ValidazioneService);
  private readonly sources = inject(DetailSourceConfigService);
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly hasModule = injectHasModule();
  /**
   * Can be read only once the view exists; a required query throws before that.
   */
  private readonly deleteProfile = viewChild.required<TemplateRef<unknown>>('deleteProfile');

  /**
   * Read once at construction, unlike the signals here, so rows and flags that must follow later
   * changes should not depend on it.
   */
  protected readonly configs = stateObservableValue(this.store.select(getConfig)).config ?? {};
  protected readonly oAuthLoginOnly = this.configs.zelOAuthLoginOnly;
  protected readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  protected readonly dataSet = computed(() => this.auth().user);

  /** Reads the user again, because the store may lack a confirmed mail address or a change whose answer was lost. */
  private readonly latestUser = loadOnce(() =>
    this.userService.getUserInfo().pipe(
      tap(({ userInfo }) => {
        // Another user may have signed in meanwhile.
        if (userInfo.idContatto === this.auth().user?.idContatto) {
          this.store.dispatch(new UpdateUserInfo(userInfo));
        }
      }),
    ),
  );
  /**
   * An answer of null becomes an empty pair, so a missing value means that nothing has been loaded
   * yet.
   */
  protected readonly pendingValidations = loadOnce(() =>
    this.validazione.getPendingValidation().pipe(map((pending) => pending ?? { email: null, phone: null })),
  );
  protected readonly canaliContatto = loadOnce(() => this.lookup.getCanaliContatto());
  /**
   * The repeated read of the user is left out, because the page can already show the user from the
   * store meanwhile.
   */
  protected readonly isLoading = computed(
    () => this.pendingValidations.isLoading() || this.canaliContatto.isLoading(),
  );
  /**
   * Joins the separate reads into one state for the page. A failed load of the channels does not
   * count as a failure here; the privacy dialog fetches them itself when it needs them.
   */
  protected readonly latest: Loaded = {
    isLoading: this.isLoading,
    hasFailed: computed(() => this.latestUser.hasFailed() || this.pendingValidations.hasFailed()),
    reload: () => this.refreshPendingValidations(),
  };

  /**
   * Custom consents need both the module and a label for 'informativa'. Without that label the
   * page falls back to the standard consents, even if the module is active.
   */
  protected readonly show = computed(() => ({
    canaliContatto: this.hasModule(MODULES.contactChannels),
    consensiCustom:
      this.hasModule(MODULES.customConsents) && Boolean(this.privacyConfig()?.informativa?.label),
    notificationPreferences:
      this.hasModule(MODULES.notificationPreferences) && Boolean(this.notificationsConfig()?.length),
  }));

  protected readonly infoSource = this.sources.getSource('[profilo] info');
  /**
   * Keeps the order of the configuration and drops entries that are null, undefined or false. Only
   * the truthiness of a setting counts; the contents of an object are not read here. With {
   * cellulare: { visible: true }, fax: null } and a pending phone number, the result is one entry
   * for 'cellulare' with its hint. Fields other than 'email' and 'cellulare' get no hint.
   */
  protected readonly contacts = computed(() => {
    const { email, phone } = this.pendingValidations.value() ?? {};
    const hints: Record<string, string | null | undefined> = {
      email:
        email &&
        `Hai una validazione in sospeso per l'indirizzo ${email}. Controlla la tua casella di posta.`,
      cellulare: phone && `Hai una validazione in sospeso per il numero ${phone}`,
    };
    return Object.entries(this.fieldsConfig() ?? {})
      .filter(([, setting]) => setting)
      .map(([fieldRef]) => ({ fieldRef, hint: hints[fieldRef] }));
  });
  /**
   * The static fields come first, then the configured contacts.
   */
  protected readonly info = computed<DetailConfig>(() => {
    const known = mapDetailSourceFields(this.infoSource?.fields ?? []);
    const fields = [...STATIC_FIELDS, ...this.contacts().map(({ fieldRef }) => fieldRef)];
    return {
      fields: fields.map((fieldRef) => ({
        fieldRef,
        // Looked up on the click, so a contact without an entry in the source still gets its row,
        // but the dialog then receives undefined as its field.
        editFn: () => this._openEditInfoDialog(known[fieldRef]),
      })),
    };
  });

  protected readonly privacySource = this.sources.getSource('[profilo] privacy');
  /**
   * The consents that can have a document link; the contract consent is treated apart in
   * consentField.
   */
  protected readonly optionalConsents = Object.keys(PRIVACY_FIELD_REF_TO_LINK);
  /**
   * PRIVACY_FIELDS fixes the order of the rows. The channels need a row of their own kind, because
   * their value is a list of ids and their visibility depends on another consent.
   */
  protected readonly privacy = computed<DetailConfig>(() => {
    const known = mapDetailSourceFields(this.privacySource?.fields ?? []);
    return {
      fields: PRIVACY_FIELDS.map((fieldRef) =>
        fieldRef === 'preferenzecanalicontatto'
          ? this.canaliField(fieldRef)
          : this.consentField(known[fieldRef]),
      ),
    };
  });

  openEditPasswordDialog(): void {
    this.dialog.open(EditPasswordProfiloComponent, {
      width: '320px',
      panelClass: 'dalo-dialog',
      autoFocus: false,
    });
  }

  /**
   * The content is a template of this component, not a component of its own, so it works on this
   * instance.
   */
  openDeleteProfileDialog(): void {
    this.dialog.open(this.deleteProfile(), {
      width: '320px',
      panelClass: 'dalo-dialog',
      autoFocus: false,
    });
  }

  /** Also reads the user and the contact channels again. */
  refreshPendingValidations(): void {
    // All three are read together, since one edit can touch the user, a pending confirmation and
    // the chosen channels.
    this.latestUser.reload();
    this.pendingValidations.reload();
    this.canaliContatto.reload();
  }

  /**
   * This dialog wraps the saved values in 'request', while the other two return them directly.
   * After a dismissal the result is undefined, hence the optional access.
   */
  _openEditInfoDialog(field: DetailSourceField): void {
    this.edit<EditInfoDialogData, EditInfoDialogResult>(EditInfoProfiloComponent, {
      fields: [field],
      dataSet: this.user(),
    }).subscribe((result) => this.store.dispatch(new UpdateUserInfo(result?.request)));
  }

  /**
   * The channels are passed as they are, even undefined: the dialog takes undefined as the sign to
   * load them itself. An empty array here would stop it from doing so.
   */
  _openEditPrivacyDialog(field: DetailSourceField): void {
    this.edit<PrivacyDialogData, PreferenzePrivacy>(EditPrivacyProfiloComponent, {
      fields: [field],
      links: this.privacyConfig(),
      dataSet: this.user(),
      canaliContatto: this.canaliContatto.value(),
    }).subscribe((saved) => this.store.dispatch(new UpdateUserInfo(saved)));
  }

  /**
   * Unlike the privacy dialog, this one gets an empty list while the channels are not loaded.
   */
  _openEditCanaliContattoDialog(): void {
    this.edit<CanaliContattoDialogData, CanaliContattoDialogResult>(EditCanaliContattoProfiloComponent, {
      save: true,
      dataSet: this.user(),
      canaliContatto: this.canaliContatto.value() ?? [],
    }).subscribe((saved) => this.store.dispatch(new UpdateUserInfo(saved)));
  }

  /** Emits the dialog's result even after the customer has left the page, because the store needs the saved values. */
  private edit<D, R>(dialog: ComponentType<EditDialog<R>>, data: D): Observable<R | undefined> {
    const settings = { data, panelClass: 'dalo-dialog', minWidth: '320px', autoFocus: false };
    const opened = this.dialog.open<EditDialog<R>, D, R>(dialog, settings);
    // Taken out of the reference now, because Material clears componentInstance on closing and the
    // handler below still needs it.
    const { componentInstance } = opened;
    // Tells the dialog that its data may lag behind the server, since the latest read is still
    // running or has failed. It is set right after opening, before the customer can answer.
    componentInstance.mayBeOutdated = this.latestUser.isLoading() || this.latestUser.hasFailed();
    return opened.afterClosed().pipe(
      tap((result) => {
        // An unknown outcome counts like a success: the server may have stored the change although
        // its answer never arrived. A plain dismissal reloads nothing. This runs only when the
        // caller subscribes, and afterClosed() completes by itself, so no caller has to
        // unsubscribe.
        if (result || componentInstance.sending.isOutcomeUnknown()) {
          this.refreshPendingValidations();
        }
      }),
    );
  }

  /**
   * Dialogs and rows can rely on an object, even while the store holds no user.
   */
  private user(): Partial<UserInfo> {
    return this.dataSet() ?? {};
  }

  /**
   * Builds a consent row in one of two modes. In standard mode an optional consent appears if its
   * document link is configured; in custom mode its own 'visible' flag decides and links play no
   * part. The source must contain each consent of PRIVACY_FIELDS, because destructuring undefined
   * would throw.
   */
  private consentField(source: DetailSourceField): DetailFieldConfig {
    const { fieldRef } = source;
    const config = this.privacyConfig();
    const link = PRIVACY_FIELD_REF_TO_LINK[fieldRef];
    const customKey = CUSTOM_PRIVACY_FIELD_REF[fieldRef];
    // Stays undefined in standard mode and for consents without a custom key, so the label then
    // comes from the source.
    const custom = this.show().consensiCustom && customKey ? config?.[customKey] : undefined;
    // With only linkPrivacyCommerciale set, standard mode shows the marketing consent and no other
    // optional one. It is worked out here and not inside showFn, so the signals are read while the
    // list is computed and a change rebuilds the row.
    const isShown = this.show().consensiCustom ? custom?.visible : link && config?.[link];
    // An empty custom label also falls back to the one of the source.
    const label = custom?.label || source.label;
    return {
      fieldRef,
      label,
      // The contract consent is shown in both modes, even if its custom setting says visible:
      // false.
      showFn: () => fieldRef === 'privacycontrattuale' || isShown,
      // Hands over the resolved label, so the dialog asks with the same words as the row.
      editFn: () => this._openEditPrivacyDialog({ ...source, label }),
    };
  }

  private canaliField(fieldRef: string): DetailFieldConfig {
    const canali = this.canaliContatto.value();
    return {
      fieldRef,
      // Only an explicit true shows the channels; a refused or unanswered marketing consent hides
      // them.
      showFn: (user: Partial<UserInfo> = {}) =>
        this.show().canaliContatto && user.privacyCommerciale === true,
      pipe: { transform: (choice) => namesOfCanali(choice as string | null, canali).join(', ') },
      // The ids are shown as names in the order of the choice: '3,1' becomes 'C, A' if these are
      // the names of 3 and 1.
      editFn: () => this._openEditCanaliContattoDialog(),
    };
  }
}
