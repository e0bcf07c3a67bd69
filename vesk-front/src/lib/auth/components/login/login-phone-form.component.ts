/*
 * Sends a phone number together with the username and password that the parent passes in.
 * Submitting the form runs the `save` action of the form context, which leads to `change()`; that
 * method hands the request to `sending`, and `zel-send-state` in the template shows its state. The
 * component never closes itself: it reports through `changed` or `canceled`, and the parent has to
 * react.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { Observable } from 'rxjs';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { QorFormFields } from '@qor/forms/form-fields.directive';
import { QorFormGroup } from '@qor/forms/form-group';
import { QorCountryPicker } from '@qor/phone/country-picker.component';
import { QorPhoneDirective } from '@qor/phone/phone.directive';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { UserService } from '@vesk-front/profilo/services/user.service';

/** Stores a mobile number for an account whose number is missing or wrong. */
@Component({
  selector: 'zel-login-phone-form',
  imports: [
    DaloErrorMessageDirective,
    MatButton,
    MatFormFieldModule,
    MatInput,
    QorCountryPicker,
    QorFormContext,
    QorFormFields,
    QorPhoneDirective,
    ReactiveFormsModule,
    SendStateComponent,
  ],
  template: `
    <form
      qorFormContext
      #context="qorFormContext"
      [formGroup]="cellulareForm"
      (ngSubmit)="context.run('save')"
    >
      <h2>Inserisci il tuo numero di cellulare</h2>
      <div class="fields" [qorFormFields]="cellulareForm" [qorFormFieldsActions]="actions">
        <mat-form-field hideRequiredMarker floatLabel="always">
          <mat-label>Cellulare</mat-label>
          <qor-country-picker matPrefix #country />
          <input
            matInput
            type="tel"
            formControlName="cellulare"
            placeholder="Cellulare"
            [qorPhone]="country"
          />
          <mat-error daloErrorMessage [field]="cellulareForm.controls.cellulare" />
        </mat-form-field>
      </div>
      <zel-send-state
        line
        refusal="Si è verificato un errore inaspettato."
        unknown="il numero è stato modificato"
        [of]="sending"
      />
      <div class="actions">
        <button matButton type="button" (click)="canceled.emit()">Annulla</button>
        <button matButton="filled" type="submit" [disabled]="cellulareForm.invalid || !!context.running()">
          Modifica
        </button>
      </div>
    </form>
  `,
  styleUrl: '../login-screen.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginPhoneFormComponent {
  /**
   * `change()` reads this when the action runs, so the latest value from the parent is the one
   * that is sent.
   */
  readonly credentials = input.required<{ username: string; password: string }>();
  readonly changed = output<void>();
  readonly canceled = output<void>();

  protected readonly sending = new Sending();
  /**
   * `nonNullable` keeps the value a string, also after a reset. An empty number fails `required`,
   * which makes the form invalid and so disables the submit button.
   */
  protected readonly cellulareForm = new QorFormGroup({
    cellulare: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  /**
   * The key must match the name in `context.run('save')` in the template. The arrow function puts
   * off the call, because `userService` is assigned only after this field.
   */
  protected readonly actions: FormActions = { save: whenValid(() => this.change()) };

  private readonly userService = inject(UserService);

  /**
   * Returns the observable of `sending` instead of subscribing, so the action that called it
   * receives the request. `changed` is emitted only from the `done` callback.
   */
  private change(): Observable<unknown> {
    const { username, password } = this.credentials();
    const { cellulare } = this.cellulareForm.getRawValue();
    return this.sending.run(this.userService.changePhoneNumber(username, password, cellulare), {
      done: () => this.changed.emit(),
    });
  }
}
