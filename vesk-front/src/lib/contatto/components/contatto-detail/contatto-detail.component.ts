/*
 * Loads the user selected in the store and, if the page allows it, offers a form for that user's
 * status. Selection, session and configured fields form the query, and the first record found
 * feeds both the details and the form. Saving goes through `Sending`, which gets callbacks for
 * success, refusal and a missing answer, plus a way to look up the real status. The form is
 * rebuilt from the loaded record unless it holds an unsaved choice for the same selection.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { MatCardModule } from '@angular/material/card';
import { Store } from '@ngrx/store';
import { Observable, map, tap } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { QorDefaultFormActions } from '@qor/forms/default-form-actions.component';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { QorFormContext, qorFormEditOnlyActions } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { injectDetail } from '@vesk-common/details/inject-detail';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { getCurrentContatto } from '../../../front-store-state';
import { ACTIVE_USER, Contatto } from '../../models/contatto';
import { ContattiService } from '../../services/contatti.service';

const STATES = [
  { label: 'Attivo', value: '1' },
  { label: 'Non Attivo', value: '0' },
];

/**
 * Any code other than `ACTIVE_USER` gives '0', and so does a user who is not loaded yet.
 */
const statusOf = (contatto?: Contatto) => (contatto?.unifiedStatusCode === ACTIVE_USER ? '1' : '0');

/** The selected user, with a form that allows or blocks the user's sign-in. */
@Component({
  selector: 'zel-contatto-detail, [zel-contatto-detail]',
  imports: [
    EmptyStateComponent,
    LoadStateComponent,
    MatCardModule,
    QorDefaultFormActions,
    QorFormComponentDirective,
    QorFormContext,
    VeskDetailComponent,
  ],
  templateUrl: './contatto-detail.component.html',
  styleUrl: './contatto-detail.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContattiDetailComponent {
  readonly detailConfig = input<DetailConfig>();
  readonly enableEditStatus = input(false);

  private readonly store = inject(Store);
  private readonly service = inject(ContattiService);
  private readonly apollo = inject(AuthHttpService).apollo;
  private readonly forms = inject(QorFormBuilder);
  private readonly notices = inject(QorFlagMessage);
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly selection = this.store.selectSignal(getCurrentContatto);
  private readonly ownId = computed(() => this.auth().user?.idContatto);

  protected readonly detail = injectDetail('[contatto] dettaglio', this.detailConfig);
  /**
   * Undefined until the session has a user id and the store has both id and origin. The object
   * stays the same until the session's user id or the selection changes, and the form relies on
   * that identity.
   */
  protected readonly selected = computed(() => {
    const { idContatto, userOrigin } = this.selection();
    return this.ownId() && idContatto && userOrigin ? { idContatto, userOrigin } : undefined;
  });
  protected readonly contatti = followSelection(
    computed(() => {
      const selected = this.selected();
      return selected && this.detailConfig()
        ? { ...selected, properties: this.detail.properties() }
        : undefined;
    }),
    (query) => this.service.get({ ...query, first: 1 }),
  );
  /**
   * Checks the selection first, so a record loaded earlier is not shown once nothing is selected.
   * An empty result gives undefined.
   */
  protected readonly contatto = computed(() => this.selected() && this.contatti.value()?.at(0));

  /**
   * Users get no form for their own record, so they cannot block themselves here.
   */
  protected readonly canShowEditForm = computed(
    () => this.enableEditStatus() && this.contatto()?.idContatto !== this.ownId(),
  );
  /**
   * Compared with false on purpose: while the user is not loaded the value is undefined, and
   * editing stays off.
   */
  protected readonly canEditStatus = computed(() => this.contatto()?.isValidating === false);
  /** Keeps the customer's choice when the same user is read again. */
  protected readonly editStatusForm = linkedSignal<{ selected: unknown; contatto?: Contatto }, QorFormGroup>({
    source: () => ({ selected: this.selected(), contatto: this.contatto() }),
    // Suppose 'Non Attivo' is chosen for user 42 and the record is then read again: `selected` is
    // the same object and the form is dirty, so it is kept. Selecting user 43 brings a new object
    // and thus a fresh form with that user's status.
    computation: ({ selected, contatto }, previous) =>
      previous?.value.dirty && previous.source.selected === selected
        ? previous.value
        : this.forms.group({ statusCode: this.forms.radio(statusOf(contatto), 'Stato utente', STATES) }),
  });
  protected readonly editStatusActions = qorFormEditOnlyActions((form) => this.save(form.value.statusCode));
  protected readonly sending = new Sending();

  private save(statusCode: string): Observable<unknown> {
    // Read once at the click, so the request, the subject and the later lookup concern the same
    // user even if the selection changes meanwhile. The cast requires a loaded user.
    const { userOrigin, idContatto } = this.contatto() as Contatto;
    // Asks for the outcome only when called, because the same function serves a refusal and a
    // missing answer and must choose the text by the state at that moment.
    const tellFailure = () =>
      this.notices.warning(
        this.sending.isOutcomeUnknown()
          ? 'Non sappiamo se lo stato è stato salvato'
          : 'Errore nel salvataggio',
      );
    return this.sending.run(this.service.updateStatus(userOrigin, idContatto, statusCode), {
      subject: userOrigin + idContatto,
      done: () => this.notices.success('Salvato'),
      refused: tellFailure,
      unanswered: tellFailure,
      // Reads the user anew to learn whether the change arrived. After sending '0', a record whose
      // status maps to '0' gives true, while another status or no record gives null. The cache is
      // forgotten only on a match.
      find: () =>
        this.service.get({ userOrigin, idContatto, properties: [], first: 1, forceReload: true }).pipe(
          map(([found]) => (found && statusOf(found) === statusCode) || null),
          tap((isSaved) => isSaved && this.apollo.forget()),
        ),
    });
  }
}
