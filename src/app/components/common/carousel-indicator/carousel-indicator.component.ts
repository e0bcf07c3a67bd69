import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { DotWindow, FIRST_WINDOW, getIndicatorClass, moveWindow } from './dots';

/** Number of dots on each side of the window. The last has no size, and grows when the window moves. */
const DRAWN_BESIDE_WINDOW = 3;

/** The dots under a carousel. Screen readers skip them, because the cards tell their position. */
@Component({
  selector: 'app-carousel-indicator',
  template: `
    @if (length() > 1) {
      @for (dot of dots(); track dot) {
        <span
          [class]="getIndicatorClass(dot)"
          [class.first]="dot === 0"
          [class.last]="dot === length() - 1"
        ></span>
      }
    }
  `,
  styleUrl: './carousel-indicator.component.scss',
  host: { 'aria-hidden': 'true' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CarouselIndicatorComponent {
  readonly current = input(0);
  readonly length = input(0);

  private readonly window = linkedSignal<number, DotWindow>({
    source: this.current,
    computation: (current, previous) => moveWindow(previous?.value ?? FIRST_WINDOW, current),
  });

  protected readonly dots = computed(() => {
    const start = Math.max(0, this.window().min - DRAWN_BESIDE_WINDOW);
    const end = Math.min(this.length(), this.window().max + DRAWN_BESIDE_WINDOW + 1);
    return Array.from({ length: end - start }, (_, index) => start + index);
  });

  protected getIndicatorClass(dot: number): string {
    return getIndicatorClass(dot, this.current(), this.window());
  }
}
