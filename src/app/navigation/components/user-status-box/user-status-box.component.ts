/*
 * Reads the session from the store as a signal and shows who is signed in. The template renders
 * nothing while there is no user, and an empty third line while no customer record is selected.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getAuth } from '@vesk-common/auth/session-selectors';

/** The name and e-mail address of the user, and the selected customer record. */
@Component({
  selector: 'app-user-status-box',
  template: `
    @if (auth(); as auth) {
      @if (auth.user; as user) {
        <p class="name">{{ user.nome }} {{ user.cognome }}</p>
        <p class="email" [attr.title]="user.email">{{ user.email }}</p>
        <p class="record" [attr.title]="auth.anagrafica?.ragSoc">{{ auth.anagrafica?.ragSoc }}</p>
      }
    }
  `,
  styleUrl: './user-status-box.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserStatusBoxComponent {
  /**
   * Angular refreshes an OnPush component when a signal read in its template changes, so this
   * needs no subscription.
   */
  protected readonly auth = inject(Store).selectSignal(getAuth);
}
