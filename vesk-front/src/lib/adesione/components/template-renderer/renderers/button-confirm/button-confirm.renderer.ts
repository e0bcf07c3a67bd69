/*
 * Draws a toggle button for a yes-or-no control, with the error or the hint below it. A press
 * hands the opposite of the current value to `toggleValue`, and the new value returns through the
 * control's state, from which the icon, the pressed state and the error are computed.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ButtonRendererBase, ButtonRendererConfig } from '../button-renderer-base';

/** A button that gives a confirmation, and withdraws it when pressed again. */
@Component({
  selector: 'zelk-button-confirm-renderer',
  imports: [MatButton, MatIcon],
  template: `
    <div class="zelk-button-confirm">
      @if (label) {
        <h3 class="zelk-button-confirm-title" [class.error]="isError()" [id]="id + '-title'">
          {{ label }}
          @if (_control.isRequired()) {
            <span aria-hidden="true">*</span>
          }
        </h3>
      }
      <button
        type="button"
        [matButton]="isConfirmed() ? 'tonal' : 'outlined'"
        [color]="isError() ? 'warn' : 'primary'"
        [class]="isConfirmed() ? 'zelk-button-confirm-selected' : 'zelk-button-confirm-unselected'"
        [disabled]="$disabled()"
        [attr.aria-describedby]="id + '-title ' + id"
        [attr.aria-pressed]="isConfirmed()"
        (click)="toggleValue(!_control.value)"
      >
        @if (isConfirmed()) {
          <mat-icon fontSet="material-icons-round">check</mat-icon>
        }
        Conferma
      </button>
      <p class="zelk-button-confirm-caption-container" [class.error]="isError()" [id]="id">
        {{ isError() ? error() : hint() }}
      </p>
    </div>
  `,
  styleUrl: '../button-renderer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ButtonConfirmRenderer extends ButtonRendererBase<ButtonRendererConfig> {
  /**
   * A required confirmation begins as invalid, so the error waits for a use of the control. After
   * two presses the value is false and the control dirty, and the error takes the place of the
   * hint.
   */
  protected readonly isError = computed(() => {
    const { invalid, dirty, touched } = this._control.state();
    return invalid && (dirty || touched);
  });

  toggleValue(newValue: boolean): void {
    // Setting a value from code does not make a control dirty in Angular forms, and `isError`
    // needs that mark after a withdrawal.
    this._control.markAsDirty();
    this._control.setValue(newValue);
  }
}
