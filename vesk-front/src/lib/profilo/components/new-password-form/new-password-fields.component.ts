import { ChangeDetectionStrategy, Component, OnInit, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { createFormControlDependency } from '@vesk-common/validators/create-dependency';
import { NewPasswordFieldComponent } from '../new-password-field/new-password-field.component';

/** A new password and its confirmation, which is checked again when the password changes. */
@Component({
  selector: 'zel-new-password-fields',
  imports: [
    DaloErrorMessageDirective,
    MatFormFieldModule,
    MatInput,
    NewPasswordFieldComponent,
    ReactiveFormsModule,
  ],
  template: `
    <zel-new-password-field [control]="password()" [label]="label()" [textRequired]="textRequired()" />
    <mat-form-field hideRequiredMarker>
      <mat-label>{{ confirmationLabel() }}</mat-label>
      <input
        matInput
        type="password"
        autocomplete="new-password"
        [formControl]="confirmation()"
        [placeholder]="confirmationLabel()"
      />
      <mat-error
        daloErrorMessage
        [field]="confirmation()"
        textRequired="Inserisci nuovamente la password"
        textEqual="Le password non corrispondono"
      />
    </mat-form-field>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 24px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewPasswordFieldsComponent extends ReactiveComponent implements OnInit {
  readonly password = input.required<FormControl<string | null>>();
  readonly confirmation = input.required<FormControl<string | null>>();
  readonly label = input('Nuova password');
  readonly confirmationLabel = input.required<string>();
  readonly textRequired = input('Inserisci una password');

  ngOnInit(): void {
    this.subscribe(createFormControlDependency(this.confirmation(), this.password()));
  }
}
