/*
 * Draws the steps as a numbered list from two inputs, without state of its own, and marks the open
 * step for screen readers.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Shows the steps of an enrollment, and which one is open. */
@Component({
  selector: 'zelk-step-indicator',
  template: `
    <ol class="zelk-indicator__steps">
      @for (step of steps(); track $index) {
        <li
          class="zelk-indicator__step"
          [class.done]="$index < current()"
          [attr.aria-current]="$index === current() ? 'step' : null"
        >
          <span class="zelk-indicator__step__number">{{ $index + 1 }}</span>
          <span class="zelk-indicator__step__title">{{ step.text }}</span>
        </li>
      }
    </ol>
  `,
  host: { role: 'group', '[attr.aria-label]': '`Passo ${current() + 1} di ${steps().length}`' },
  styleUrl: './step-indicator.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StepIndicatorComponent {
  /**
   * Indexes count from 0, shown numbers from 1: with four steps and `current` 1, the label is
   * "Passo 2 di 4" and only the first step has the class `done`.
   */
  readonly steps = input.required<readonly { text: string }[]>();
  /** The index of the open step. */
  readonly current = input.required<number>();
}
