import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatSliderModule } from '@angular/material/slider';
import { QorFieldBase } from '@qor/forms/fields/field-base';

/** Chooses a whole number from -3 to 0. */
@Component({
  selector: 'qor-fr-slider',
  imports: [MatSliderModule, ReactiveFormsModule],
  template: `
    <label [for]="id">{{ label }}</label>
    <mat-slider discrete showTickMarks min="-3" max="0">
      <input matSliderThumb [formControl]="_control" [id]="id" />
    </mat-slider>
    {{ hint() }}
  `,
  styles: `
    :host {
      display: grid;
      font: var(--mat-sys-body-medium);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorSliderRenderer extends QorFieldBase {}
