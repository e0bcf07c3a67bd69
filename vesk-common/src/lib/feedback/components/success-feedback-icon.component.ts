/*
 * Draws a tick on a disc in the app's positive colour, with a heading and a sentence below it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Tells that something has worked. */
@Component({
  selector: 'zel-success-feedback-icon',
  template: `
    <svg viewBox="0 0 100 100" aria-hidden="true">
      <circle cx="50" cy="50" r="50" fill="var(--app-positive)" />
      <path d="M23.84 50 41.28 67.44 76.16 32.56" pathLength="1" />
    </svg>
    <h2>{{ header() }}</h2>
    <p [attr.data-label]="header()">{{ message() }}</p>
  `,
  styleUrl: './feedback-icon.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SuccessFeebackIconComponent {
  /**
   * Repeated in the paragraph's `data-label`, which is absent while no heading is set.
   */
  readonly header = input<string>();
  readonly message = input<string>();
}
