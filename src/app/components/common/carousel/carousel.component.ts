import { CdkVirtualScrollViewport, ScrollingModule } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButtonModule } from '@angular/material/button';
import { MatIconModule } from '@angular/material/icon';
import { EMPTY, Subject, debounceTime, startWith, switchMap, take } from 'rxjs';
import { QorCenteredFixedSizeVirtualScroll } from '@vesk-common/dom/centered-virtual-scroll.directive';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { CarouselIndicatorComponent } from '../carousel-indicator/carousel-indicator.component';
import { ItemDirective } from '../item.directive';
import { CarouselPlaces } from './carousel-places.service';

/** A scroll has ended when the cards stood still for so long. */
const SETTLE_MS = 50;

/**
 * Cards side by side. The one in the middle is the current one, and the only one that can be used: the others
 * come to the middle first, by a swipe, a wheel or the buttons.
 */
@Component({
  selector: 'app-carousel',
  imports: [
    CarouselIndicatorComponent,
    LoadStateComponent,
    MatButtonModule,
    MatIconModule,
    NgTemplateOutlet,
    QorCenteredFixedSizeVirtualScroll,
    ScrollingModule,
  ],
  templateUrl: './carousel.component.html',
  styleUrl: './carousel.component.scss',
  host: { '(window:resize)': 'resize()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CarouselComponent {
  readonly label = input.required<string>();

  protected readonly item = contentChild.required(ItemDirective);
  protected readonly rows = computed(() => this.item().appItemOf());
  /** Rows that are read again keep their elements, because the browser scrolls along with an element that moves. */
  protected readonly byIndex = (index: number) => index;

  protected readonly itemSize = signal(cardWidth());
  protected readonly activeElementIndex = signal(0);
  protected readonly scrollEnded = signal(true);
  /** The cards were let go: they may still be moving. */
  protected readonly released = new Subject<void>();

  private readonly viewport = viewChild(CdkVirtualScrollViewport);
  private readonly places = inject(CarouselPlaces);
  /** Where the buttons are taking the cards: who presses twice moves on by two. */
  private aim?: number;

  constructor() {
    effect(() =>
      this.viewport()?.scrollToIndex(
        untracked(() => this.places.restore(this.label())),
        'instant',
      ),
    );
    this.released
      .pipe(
        switchMap(() => this.standstill()),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.scrollEnded.set(true);
        this.aim = undefined;
      });
  }

  protected resize(): void {
    this.itemSize.set(cardWidth());
  }

  protected setCurrent(index: number): void {
    this.activeElementIndex.set(index);
    this.places.keep(this.label(), index);
  }

  protected move(step: 1 | -1): void {
    const aim = (this.aim ?? this.activeElementIndex()) + step;
    this.aim = Math.max(0, Math.min(aim, this.rows().size() - 1));
    this.viewport()?.scrollToIndex(this.aim);
    this.released.next();
  }

  private standstill() {
    return (this.viewport()?.elementScrolled() ?? EMPTY).pipe(
      startWith(null),
      debounceTime(SETTLE_MS),
      take(1),
    );
  }
}

/** The width that the stylesheets know as `--app-home-card`. */
function cardWidth(): number {
  return Math.min(window.innerWidth * 0.8, 480);
}
