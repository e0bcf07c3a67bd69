import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButtonModule } from '@angular/material/button';
import { MatIconModule } from '@angular/material/icon';
import { NavigationCancel, NavigationCancellationCode, NavigationSkipped, Router } from '@angular/router';
import { filter } from 'rxjs';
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
  private lastTry?: 'running' | 'refused' | 'failed';

  constructor() {
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationCancel || event instanceof NavigationSkipped),
        takeUntilDestroyed(),
      )
      .subscribe(({ code }) => {
        this.lastTry = code === NavigationCancellationCode.GuardRejected ? 'refused' : 'failed';
      });
  }

  /** Back to the page whose call failed: opened anew, it asks again. */
  protected onRetry(event: Event): void {
    event.preventDefault();
    // A second tap would go back by two pages.
    if (this.lastTry === 'running') {
      return;
    }
    // A page that was refused has lost its place in the history to this one.
    const isLost = this.lastTry === 'refused' || this.location.historyLength <= 1;
    this.lastTry = 'running';
    if (isLost) {
      this.location.assign('/');
    } else {
      this.location.back();
    }
  }
}
