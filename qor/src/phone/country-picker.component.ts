import { ChangeDetectionStrategy, Component, output, signal } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { ITALY, countryPrefixes } from './phone-number';

/** Picks the country of a telephone number. The browser's own list has the names, the field shows only the prefix. */
@Component({
  selector: 'qor-country-picker',
  imports: [MatIcon],
  template: `
    <span aria-hidden="true">+{{ prefix() }}</span>
    <mat-icon fontSet="material-icons-round">arrow_drop_down</mat-icon>
    <select aria-label="Prefisso internazionale" [disabled]="disabled()" (change)="pick($event)">
      @for (country of countries; track country.prefix) {
        <option [value]="country.prefix" [selected]="country.prefix === prefix()">
          {{ country.name }} (+{{ country.prefix }})
        </option>
      }
    </select>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      align-items: center;
      height: 48px;
      padding-left: 16px;
      border-radius: var(--mat-sys-corner-small);

      &:focus-within {
        outline: 2px solid var(--mat-sys-primary);
        outline-offset: -6px;
      }
    }

    select {
      position: absolute;
      inset: 0;
      width: 100%;
      opacity: 0;
      font: inherit;
    }
  `,
  // Otherwise the form field would move the focus to the number, and the browser would close the list.
  host: { '(click)': '$event.stopPropagation()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorCountryPicker {
  readonly prefix = signal(ITALY);
  readonly disabled = signal(false);
  readonly picked = output<string>();

  protected readonly countries = countryPrefixes();

  protected pick({ target }: Event): void {
    this.prefix.set((target as HTMLSelectElement).value);
    this.picked.emit(this.prefix());
  }
}
