import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { QorFormControl } from '../form-control';

/** The hint under a field. A hint with an action is a button. */
@Component({
  selector: 'qor-control-hint',
  imports: [MatIcon],
  template: `
    @let hint = action();
    @if (hint) {
      <button type="button" class="qor-form-hint-action" (click)="hint.action(control(), $event)">
        @if (hint.label) {
          {{ hint.label }}
        } @else {
          <mat-icon fontSet="material-icons-round" aria-label="Informazioni" [attr.aria-hidden]="false"
            >info</mat-icon
          >
        }
      </button>
    } @else {
      {{ control().hint() }}
    }
  `,
  styles: `
    :host {
      display: inline-block;
    }

    button {
      min-height: 48px;
      margin-block: -8px;
      padding: 0;
      border: 0;
      background: none;
      color: var(--mat-sys-primary);
      font: inherit;
      text-align: start;
      text-decoration: underline;
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorControlHint {
  readonly control = input.required<QorFormControl>();

  protected readonly action = computed(() => {
    const hint = this.control().hint();
    return typeof hint === 'object' ? hint : null;
  });
}
