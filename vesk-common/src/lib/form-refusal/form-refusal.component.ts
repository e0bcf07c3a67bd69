import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

/** Tells why the server refused a form. Screen readers read it aloud when it appears. */
@Component({
  selector: 'zel-form-refusal',
  imports: [MatIcon],
  template: `
    <mat-icon fontSet="material-icons-round">{{ icon() }}</mat-icon>
    <p><ng-content /></p>
  `,
  styles: `
    :host {
      display: flex;
      gap: 12px;
      padding: 16px;
      border-radius: 16px;
      background: var(--mat-sys-error-container);
      color: var(--mat-sys-on-error-container);
      font: var(--mat-sys-body-medium);
      font-weight: 500;
    }

    mat-icon {
      flex: none;
    }

    p {
      align-self: center;
    }
  `,
  host: { role: 'alert' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormRefusalComponent {
  readonly icon = input('error');
}
