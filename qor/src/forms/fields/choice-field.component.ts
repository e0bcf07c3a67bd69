import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatRadioModule } from '@angular/material/radio';
import { QorFieldBase } from './field-base';

export interface ChoiceConfig {
  multiple?: boolean;
}

/** Shows all choices at once: as radio buttons, or with `multiple` as checkboxes. */
@Component({
  selector: 'qor-choice-field, qor-fr-options',
  imports: [MatCheckbox, MatRadioModule, ReactiveFormsModule],
  template: `
    <p class="question" [id]="id + '-label'">{{ label }}{{ _control.isRequired() ? ' *' : '' }}</p>
    @if (_config.multiple) {
      <div class="choices" role="group" [attr.aria-labelledby]="id + '-label'" [attr.aria-describedby]="id">
        @for (item of _control.offered(); track item.value) {
          <mat-checkbox
            [checked]="isTicked(item.value)"
            [disabled]="_control.disabled"
            (change)="tick(item.value, $event.checked)"
            >{{ item.label }}</mat-checkbox
          >
        }
      </div>
    } @else {
      <mat-radio-group
        class="choices"
        [attr.aria-labelledby]="id + '-label'"
        [attr.aria-describedby]="id"
        [formControl]="_control"
      >
        @for (item of _control.offered(); track item.value) {
          <mat-radio-button [value]="item.value">{{ item.label }}</mat-radio-button>
        }
      </mat-radio-group>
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
export class QorChoiceField extends QorFieldBase<ChoiceConfig> {
  protected isTicked(value: unknown): boolean {
    return this.ticked().includes(value);
  }

  protected tick(value: unknown, isTicked: boolean): void {
    const others = this.ticked().filter((other) => other !== value);
    this._control.setValue(isTicked ? [...others, value] : others);
    this._control.markAsDirty();
    this._control.markAsTouched();
  }

  private ticked(): readonly unknown[] {
    const value: unknown = this._control.state().value;
    return Array.isArray(value) ? value : [];
  }
}
