import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatDialogModule } from '@angular/material/dialog';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';

/** Shown while the server checks a mailed link. The check goes on when the customer closes the dialog. */
@Component({
  selector: 'zel-link-check-dialog',
  imports: [BaseLoaderComponent, MatDialogModule],
  template: `
    <mat-dialog-content>
      <zel-loader [isLoading]="true" [isAbsolute]="false" />
      <p mat-dialog-title>Sto verificando il link…</p>
    </mat-dialog-content>
  `,
  styleUrl: './link-check-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkCheckDialogComponent {}
