import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { MatIconModule } from '@angular/material/icon';
import { PageLocation } from '@vesk-common/page/page-location.service';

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
  private readonly page = inject(PageLocation);

  /** A reload tries the failed page again, because its address is still shown. "/offline" itself leads home. */
  protected onRetry(event: Event): void {
    event.preventDefault();
    if (new URL(this.page.href).pathname === '/offline') {
      this.page.assign('/');
    } else {
      this.page.reload();
    }
  }
}
