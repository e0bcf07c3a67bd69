import { Injector, afterNextRender } from '@angular/core';

/** Leads to the first field that a form complains about, once it is drawn: it may lie out of sight, but in no closed panel. */
export function goToFirstError(host: HTMLElement, injector: Injector): void {
  const go = () => {
    const place = host.querySelector(':is(.qor-invalid, .mat-form-field-invalid):not([inert] *)');
    const field = place?.querySelector<HTMLElement>('[aria-invalid=true]');
    (field ?? place?.querySelector<HTMLElement>('input, button, select, textarea'))?.focus();
    // A long choice is higher than the screen, and its error stands below.
    (place?.querySelector('mat-error') ?? place)?.scrollIntoView({ block: 'center' });
  };
  afterNextRender(go, { injector });
}
