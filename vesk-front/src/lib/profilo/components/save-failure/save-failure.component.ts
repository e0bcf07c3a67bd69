import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';

/** Stands in the place of a form whose values could not be sent, and leads back to it. */
@Component({
  selector: 'zel-save-failure',
  imports: [ErrorFeebackIconComponent, MatButton],
  template: `
    <zel-error-feedback-icon header="Si è verificato un errore inatteso" [message]="message()" />
    <button matButton type="button" (click)="retry.emit()">Riprova</button>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SaveFailureComponent {
  readonly message = input('Il salvataggio non è andato a buon fine');
  readonly retry = output();
}
