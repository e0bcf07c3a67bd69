import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Store } from '@ngrx/store';
import { forkJoin, switchMap } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { QorFormGroup } from '@qor/forms/form-group';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { NotificheService } from '@vesk-common/notifiche/services/notifiche.service';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { followSelection, joinFollowed, loadOnce, mapFollowed } from '@vesk-common/loading/follow-selection';
import { getAuth } from '@vesk-common/auth/store-keys';
import {
  NotificationPreferences,
  NotificationsConfig,
  chosenNotifications,
  notificationForm,
} from './notification-forms';

/** What the retailer notifies the customer of, and how. Nothing shows before all of it has loaded. */
@Component({
  selector: 'zel-preferenze-notifiche',
  imports: [LoadStateComponent, MatButton, QorFormComponentDirective, SendStateComponent],
  template: `
    @if (forms(); as forms) {
      <h2>Notifiche</h2>
      <div class="card">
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
  private readonly auth = inject(Store).selectSignal(getAuth);
  private readonly offered = loadOnce(() =>
    forkJoin({
      canali: this.notifiche.getCanali(),
      defaults: this.notifiche.getPreferenzeNotificheDefault(),
    }),
  );
  private readonly chosen = followSelection(this.auth, () => this.notifiche.getPreferenzeNotificheContatto());
  private readonly all = joinFollowed(
    () => this.offered,
    () => this.chosen,
  );
  protected readonly preferences = mapFollowed(
    () => this.all,
    ([offered, chosen]): NotificationPreferences => ({ ...offered, chosen }),
  );

  /** One for each category. What was ticked and not saved yet outlives new preferences. */
  protected readonly forms = linkedSignal<NotificationPreferences | undefined, QorFormGroup[] | undefined>({
    source: this.preferences.value,
    computation: (preferences, previous) =>
      preferences
        ? this.notificationsConfig().map((category, index) =>
            notificationForm(this.builder, category, preferences, previous?.value?.[index]),
          )
        : previous?.value,
  });
  protected readonly sending = new Sending();

  updateNotificationPreferences(): void {
    const saved = this.notifiche
      .getPreferenzeNotificheContatto()
      .pipe(
        switchMap((latest) =>
          this.notifiche.updatePreferenzeNotificheContatto(chosenNotifications(this.forms() ?? [], latest)),
        ),
      );
    this.sending.run(saved, {
      done: () => {
        this.forms()?.forEach((form) => form.markAsPristine());
        this.chosen.reload();
      },
    });
  }
}
