import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { QorCountryPicker } from '../../phone/country-picker.component';
import { QorPhoneDirective } from '../../phone/phone.directive';
import { QorFieldBase } from './field-base';

export interface PhoneConfig {
  /** Checks only numbers that the customer types, because stored ones may be longer or contain words. */
  trustsStored?: boolean;
}

@Component({
  selector: 'qor-phone-field',
  imports: [MatFormFieldModule, MatInput, QorCountryPicker, QorPhoneDirective, ReactiveFormsModule],
  template: `
    <mat-form-field floatLabel="always" [hideRequiredMarker]="!_control.isRequired()">
      <mat-label>{{ label }}</mat-label>
      <qor-country-picker #country matPrefix />
      <input
        matInput
        type="tel"
        [formControl]="_control"
        [id]="id"
        [qorPhone]="country"
        [qorPhoneTrusts]="_config?.trustsStored"
      />
      @if (hint()) {
        <mat-hint>{{ hint() }}</mat-hint>
      }
      <mat-error>{{ error() }}</mat-error>
      @if (hintBelowError(); as hint) {
        <mat-error class="hint">{{ hint }}</mat-error>
      }
    </mat-form-field>
  `,
  styleUrl: './field.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorPhoneField extends QorFieldBase<PhoneConfig | null> {}
