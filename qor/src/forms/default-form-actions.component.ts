import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { QorFormContext } from './form-context';

/** The button that saves the form around it. */
@Component({
  selector: 'qor-default-form-actions',
  imports: [MatButton],
  template: `
    <button
      matButton="filled"
      type="button"
      disabledInteractive
      [disabled]="disabled() || context.running() !== null"
      (click)="disabled() || context.run('save')"
    >
      {{ context.running() === 'save' ? 'Sto salvando…' : saveLabel() }}
    </button>
  `,
  styles: `
    :host {
      display: block;
    }

    @media (width < 768px) {
      button {
        width: 100%;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorDefaultFormActions {
  readonly saveLabel = input('Salva');
  readonly disabled = input(false);

  protected readonly context = inject(QorFormContext);
}
