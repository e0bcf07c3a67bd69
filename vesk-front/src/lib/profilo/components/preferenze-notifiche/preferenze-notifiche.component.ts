import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { forkJoin, tap } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { NotificheService } from '@vesk-common/notifiche/services/notifiche.service';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { loadOnce } from '@vesk-common/loading/follow-selection';
import { NotificationsConfig, chosenNotifications, notificationForm } from './notification-forms';

/** The customer's choice of notifications and their channels. It is hidden until all preferences have loaded. */
@Component({
  selector: 'zel-preferenze-notifiche',
  imports: [LoadStateComponent, MatButton, QorFormComponentDirective, SendStateComponent],
  template: `
    @if (forms(); as forms) {
      <h2>Notifiche</h2>
      <div class="preferences-card">
        @for (category of notificationsConfig(); track $index) {
          <section [inert]="sending.isRunning()">
            <h3>{{ category.description }}</h3>
            <div [qorFormComponent]="forms[$index]"></div>
          </section>
        }
        <zel-send-state line unknown="le preferenze sono state salvate" [of]="sending" />
        <button
          matButton="tonal"
          type="button"
          disabledInteractive
          [disabled]="sending.isRunning()"
          (click)="updateNotificationPreferences()"
        >
          {{ sending.isRunning() ? 'Sto salvando...' : 'Salva preferenze notifiche' }}
        </button>
      </div>
    } @else if (preferences.hasFailed()) {
      <h2>Notifiche</h2>
      <zel-load-state line [of]="preferences" />
    }
  `,
  styleUrls: ['../section-title.scss', './preferenze-notifiche.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PreferenzeNotificheComponent {
  readonly notificationsConfig = input.required<readonly NotificationsConfig[]>();

  private readonly notifiche = inject(NotificheService);
  private readonly builder = inject(QorFormBuilder);
  private readonly notices = inject(QorFlagMessage);
  protected readonly preferences = loadOnce(
    () =>
      forkJoin({
        canali: this.notifiche.getCanali(),
        defaults: this.notifiche.getPreferenzeNotificheDefault(),
        chosen: this.notifiche.getPreferenzeNotificheContatto(),
      }).pipe(
        tap((answers) => {
          if (!Object.values(answers).every(Array.isArray)) {
            throw new Error('An answer holds no list.');
          }
        }),
      ),
    'on request',
  );
  /** One form for each category. */
  protected readonly forms = computed(() => {
    const preferences = this.preferences.value();
    return (
      preferences &&
      this.notificationsConfig().map((category) => notificationForm(this.builder, category, preferences))
    );
  });
  protected readonly sending = new Sending();

  updateNotificationPreferences(): void {
    const chosen = chosenNotifications(this.forms() ?? []);
    this.sending.run(this.notifiche.updatePreferenzeNotificheContatto(chosen), {
      done: () => this.notices.success('Salvato'),
    });
  }
}
