import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { QorFieldBase } from '@qor/forms/fields/field-base';
import { FormFieldWasValidatedAsyncDirective } from '@qor/forms/fields/was-validated-async.directive';

/** The field for a table that is pasted from a spreadsheet. Lines don't wrap, and blanks stay. */
@Component({
  selector: 'zel-table-field',
  imports: [FormFieldWasValidatedAsyncDirective, MatFormFieldModule, MatInput, ReactiveFormsModule],
  template: `
    <mat-form-field>
      <mat-label>{{ label }}</mat-label>
      <textarea
        matInput
        rows="4"
        spellcheck="false"
        wrap="off"
        [formControl]="_control"
        [placeholder]="label"
      ></textarea>
      <mat-error>{{ error() }}</mat-error>
    </mat-form-field>
  `,
  styles: `
    mat-form-field {
      width: 100%;
    }

    textarea {
      /* Otherwise thousands of lines with tabs take seconds to render. */
      text-rendering: optimizeSpeed;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TableField extends QorFieldBase {}
