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
import { CarouselPositions } from './carousel-positions.service';

/** A scroll has ended when the cards have not moved for this time. */
const SETTLE_MS = 50;

/**
 * Cards side by side. The customer can use only the card in the middle. A swipe, the mouse wheel or the buttons move
 * another card there.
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
  /** Emits when a finger leaves the cards or a button moves them. They may still be moving then. */
  protected readonly released = new Subject<void>();

  private readonly viewport = viewChild(CdkVirtualScrollViewport);
  private readonly positions = inject(CarouselPositions);
  /** The card to which a button is scrolling. A second press starts from there. */
  private targetIndex?: number;

  constructor() {
    effect(() =>
      this.viewport()?.scrollToIndex(
        untracked(() => this.positions.restore(this.label())),
        'instant',
      ),
    );
    this.released
      .pipe(
        switchMap(() => this.scrollEnd()),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.scrollEnded.set(true);
        this.targetIndex = undefined;
      });
  }

  protected resize(): void {
    this.itemSize.set(cardWidth());
  }

  protected setCurrent(index: number): void {
    this.activeElementIndex.set(index);
    this.positions.keep(this.label(), index);
  }

  protected move(step: 1 | -1): void {
    const index = (this.targetIndex ?? this.activeElementIndex()) + step;
    this.targetIndex = Math.max(0, Math.min(index, this.rows().size() - 1));
    this.viewport()?.scrollToIndex(this.targetIndex);
    this.released.next();
  }

  private scrollEnd() {
    return (this.viewport()?.elementScrolled() ?? EMPTY).pipe(
      startWith(null),
      debounceTime(SETTLE_MS),
      take(1),
    );
  }
}

/** The same width as `--app-home-card` in the styles. */
function cardWidth(): number {
  return Math.min(window.innerWidth * 0.8, 480);
}
