import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { HintAction, QorFormControl } from './form-control';

/** A hint that is a button, below its field. */
@Component({
  selector: 'qor-hint-button',
  imports: [MatIcon],
  // When the field loses the focus, its error may appear and move the button. So the focus changes with the click, and
  // not while the button is being pressed.
  template: `
    <button
      #button
      type="button"
      class="qor-form-hint-action"
      (mousedown)="$event.preventDefault()"
      (click)="button.focus(); hint().action(fieldControl(), $event)"
    >
      @if (hint().label) {
        {{ hint().label }}
      } @else {
        <mat-icon fontSet="material-icons-round" aria-label="Informazioni" [attr.aria-hidden]="false"
          >info</mat-icon
        >
      }
    </button>
  `,
  styles: `
    button {
      min-height: 48px;
      margin-block: -4px -8px;
      padding: 0;
      border: 0;
      background: none;
      color: var(--mat-sys-primary);
      font: var(--mat-sys-body-small);
      text-align: start;
      text-decoration: underline;
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorHintButton {
  readonly fieldControl = input.required<QorFormControl>();
  readonly hint = input.required<HintAction>();
}
