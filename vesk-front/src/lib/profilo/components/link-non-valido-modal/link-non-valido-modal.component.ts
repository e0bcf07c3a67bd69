import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells that the server refused a mailed link. */
@Component({
  selector: 'zel-link-non-valido-modal, [zel-link-non-valido-modal]',
  imports: [MatButton, NoticeComponent],
  template: `
    <zel-notice
      header="Link non valido"
      message="Verifica di aver copiato correttamente l'url che hai ricevuto via email."
    >
      <button matButton type="button" (click)="closeDialog()">CHIUDI</button>
    </zel-notice>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkNonValidoModalComponent {
  private readonly dialogRef = inject(MatDialogRef);

  closeDialog(): void {
    this.dialogRef.close();
  }
}
