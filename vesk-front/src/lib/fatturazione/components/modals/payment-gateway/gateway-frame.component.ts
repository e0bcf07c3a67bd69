import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { injectFrameAddress } from '../../../models/gateway-result';

/** The page of a payment gateway inside a dialog. */
@Component({
  selector: 'zel-gateway-frame',
  imports: [MatDialogModule, MatIcon, MatIconButton],
  template: `
    <header>
      <h2 mat-dialog-title>{{ header() }}</h2>
      <button matIconButton type="button" aria-label="Chiudi" (click)="closed.emit()">
        <mat-icon fontSet="material-icons-round">close</mat-icon>
      </button>
    </header>
    <iframe [src]="address" [title]="header()"></iframe>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
      min-height: 400px;
    }

    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 8px;
      padding: 8px 8px 8px 24px;
    }

    // A long title must leave room for the close button.
    h2 {
      flex-shrink: 1;
      padding: 0;
      --mat-dialog-subhead-size: var(--mat-sys-title-small-size);
      --mat-dialog-subhead-line-height: var(--mat-sys-title-small-line-height);

      // Material's invisible first line would push the title below the middle of the row.
      &::before {
        display: none;
      }
    }

    button {
      flex: none;
    }

    iframe {
      flex: 1;
      width: 100%;
      border: 0;
      background: white;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GatewayFrameComponent {
  readonly header = input.required<string>();
  readonly closed = output<void>();

  protected readonly address = injectFrameAddress()(inject(MAT_DIALOG_DATA));
}
