import { AbstractControl } from '@angular/forms';
import { Observable, debounceTime, tap } from 'rxjs';
import { childrenOf } from '@qor/forms/form-state';
import { LogLevel, LoggingService } from '@vesk-common/logging/providers/logging.service';
import { TicketInForm } from '../services/ticket-in-form';

/** How long the customer pauses before the form is logged, in milliseconds. */
const PAUSE = 8000;

/**
 * Logs in the console which fields are invalid, to help with customers' questions. The values themselves are only
 * logged on developers' devices.
 */
export function ticketFormDebugLogs(
  { ticket, form }: TicketInForm,
  logging: LoggingService,
): Observable<unknown> {
  const { idMotivoReclamo, descrizione } = ticket.motivoReclamo;
  const idReclamo = ticket.ticketInformations?.reclamo.idreclamo;
  console.info('Ticket form', { idReclamo, idMotivoReclamo, descrizione });
  return form.valueChanges.pipe(
    debounceTime(PAUSE),
    tap(() => {
      console.info('Ticket form', { valid: form.valid, invalid: invalidControls(form) });
      logging.log(LogLevel.debug, form.getRawValue());
    }),
  );
}

/** Returns lines such as "aidFields.Potenza: required". */
function invalidControls(group: AbstractControl, path = ''): string[] {
  const names = Object.keys((group as { controls?: object }).controls ?? {});
  return childrenOf(group).flatMap((control, index) => {
    const name = path + names[index];
    const errors = control.errors ? [`${name}: ${Object.keys(control.errors).join(', ')}`] : [];
    return control.invalid ? [...errors, ...invalidControls(control, `${name}.`)] : [];
  });
}
