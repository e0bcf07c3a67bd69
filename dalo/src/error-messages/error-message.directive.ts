import { Directive, computed, inject, input } from '@angular/core';
import { AbstractControl, ValidationErrors } from '@angular/forms';
import { controlErrors } from '@qor/error-messages/control-errors';
import { DaloErrorMessagesService } from './error-messages.service';

/** Shows one message for the errors of a form field. */
@Directive({ selector: '[daloErrorMessage]', host: { '[textContent]': 'text()' } })
export class DaloErrorMessageDirective {
  readonly field = input.required<AbstractControl | null>();
  readonly textRequired = input<string>();
  readonly textEqual = input<string>();
  readonly textEmail = input<string>();
  readonly textCfisc = input<string>();
  readonly textPartitaIva = input<string>();
  readonly textMax = input<string>();
  /** Shown for errors that no other input has a text for. */
  readonly textGeneric = input<string>();

  private readonly defaults = inject(DaloErrorMessagesService);
  private readonly errors = controlErrors(this.field);

  protected readonly text = computed(() => {
    const errors = this.errors();
    return errors ? this.textOf(errors) : '';
  });

  private textOf(errors: ValidationErrors): string {
    if (errors['custom']) {
      return errors['custom'].text ?? '';
    }
    const texts: Record<string, string | undefined> = {
      // A date that can't be read gives no value, although the customer has filled the field.
      required: errors['matDatepickerParse'] ? undefined : this.textRequired(),
      equals: this.textEqual(),
      email: this.textEmail(),
      cfisc: this.textCfisc(),
      partitaIva: this.textPartitaIva(),
      maxlength: this.textMax(),
      max: this.textMax(),
    };
    const known = Object.keys(texts).find((key) => errors[key] && texts[key]);
    return (known && texts[known]) || this.textGeneric() || this.defaults.text(errors);
  }
}
