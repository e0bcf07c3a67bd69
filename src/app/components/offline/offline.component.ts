import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButtonModule } from '@angular/material/button';
import { MatIconModule } from '@angular/material/icon';
import { NavigationCancel, NavigationCancellationCode, Router } from '@angular/router';
import { filter, map } from 'rxjs';
import { PageLocation } from '@vesk-common/utils/page-location.service';

@Component({
  selector: 'app-offline-page',
  imports: [MatButtonModule, MatIconModule],
  template: `
    <mat-icon fontSet="material-icons-round">public_off</mat-icon>
    <h2>Sembra ci siano problemi di connessione al server</h2>
    <a matButton href="/" (click)="onRetry($event)">Riprova</a>
  `,
  styleUrl: './offline.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfflineComponent {
  private readonly location = inject(PageLocation);
  /** A page that could not be opened has lost its place in the history to this one. */
  private readonly isRefused = toSignal(
    inject(Router).events.pipe(
      filter((event) => event instanceof NavigationCancel),
      map(({ code }) => code === NavigationCancellationCode.GuardRejected),
    ),
  );

  /** Back to the page whose call failed: opened anew, it asks again. */
  protected onRetry(event: Event): void {
    event.preventDefault();
    if (this.location.historyLength <= 1 || this.isRefused()) {
      this.location.assign('/');
    } else {
      this.location.back();
    }
  }
}
