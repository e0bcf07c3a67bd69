import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { QorFieldBase } from './field-base';

/** A checkbox. A read-only one is disabled. */
@Component({
  selector: 'qor-checkbox-field',
  imports: [MatCheckbox, ReactiveFormsModule],
  template: `
    @if (_control.readonly()) {
      <mat-checkbox disabled disabledInteractive [checked]="isChecked()">{{ label }}</mat-checkbox>
    } @else {
      <mat-checkbox [aria-describedby]="id" [formControl]="_control"
        >{{ label }}{{ _control.isRequired() ? ' *' : '' }}</mat-checkbox
      >
    }
    <div [id]="id">
      @if (showsError()) {
        <p class="error">{{ error() }}</p>
      }
      <p>{{ hint() }}</p>
    </div>
  `,
  styleUrl: './choice-field.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorCheckboxField extends QorFieldBase {
  protected isChecked(): boolean {
    return Boolean(this._control.state().value);
  }
}
