/*
 * Draws a cross on a disc in the theme's error colour, with a heading and a sentence below it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Tells that something has gone wrong. */
@Component({
  selector: 'zel-error-feedback-icon',
  template: `
    <svg viewBox="0 0 100 100" aria-hidden="true">
      <circle cx="50" cy="50" r="50" fill="var(--mat-sys-error)" />
      <path d="M32.56 32.56 67.44 67.44" pathLength="1" />
      <path d="M67.44 32.56 32.56 67.44" pathLength="1" />
    </svg>
    <h2>{{ header() }}</h2>
    <p [attr.data-label]="header()">{{ message() }}</p>
  `,
  styleUrl: './feedback-icon.scss',
  host: { class: 'vesk-error-feedback-icon' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ErrorFeebackIconComponent {
  /**
   * Also fills the paragraph's `data-label`; while it is unset, Angular leaves that attribute out.
   */
  readonly header = input<string>();
  readonly message = input<string>();
}
