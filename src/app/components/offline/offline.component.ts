import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { MatIconModule } from '@angular/material/icon';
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

  /** Back to the page whose call failed: opened anew, it asks again. */
  protected onRetry(event: Event): void {
    event.preventDefault();
    if (this.location.historyLength <= 1) {
      this.location.assign('/');
    } else {
      this.location.back();
    }
  }
}
