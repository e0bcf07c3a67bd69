import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogModule } from '@angular/material/dialog';

/** Asks whether the contract goes on that was begun in this tab. Closes with true, or with false to begin anew. */
@Component({
  selector: 'zelk-open-contract-dialog',
  imports: [MatButton, MatDialogModule],
  template: `
    <h2 mat-dialog-title>Hai già iniziato un'adesione</h2>
    <mat-dialog-content>
      <p>Vuoi continuare da dove eri? Se l'ha iniziata un'altra persona, comincia da capo.</p>
    </mat-dialog-content>
    <mat-dialog-actions>
      <button matButton type="button" [mat-dialog-close]="false">Comincia da capo</button>
      <button matButton="filled" type="button" [mat-dialog-close]="true">Continua</button>
    </mat-dialog-actions>
  `,
  styleUrl: '../phase.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OpenContractDialogComponent {}
