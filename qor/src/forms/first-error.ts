import { Injector, afterNextRender } from '@angular/core';

/** After the next drawing, focuses the first invalid field and scrolls to it. Closed panels are left out. */
export function goToFirstError(host: HTMLElement, injector: Injector): void {
  const go = () => {
    const invalid = host.querySelector(':is(.qor-invalid, .mat-form-field-invalid):not([inert] *)');
    const field = invalid?.querySelector<HTMLElement>('[aria-invalid=true]');
    (field ?? invalid?.querySelector<HTMLElement>('input, button, textarea'))?.focus();
    // The error stands below the field, and a long list of choices may be higher than the screen.
    (invalid?.querySelector('mat-error') ?? invalid)?.scrollIntoView({ block: 'center' });
  };
  afterNextRender(go, { injector });
}
