import { ScrollingModule, VIRTUAL_SCROLL_STRATEGY } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, contentChild, inject, input } from '@angular/core';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { ItemDirective } from '../item.directive';
import { textHeight } from '../text-height';
import { OwnHeights } from './own-heights';

/** A page's list, however long: a white panel down to the bottom bar, which draws only the rows in sight. */
@Component({
  selector: 'app-list',
  imports: [EmptyStateComponent, LoadStateComponent, NgTemplateOutlet, ScrollingModule],
  templateUrl: './list.component.html',
  styleUrl: './list.component.scss',
  viewProviders: [
    {
      provide: VIRTUAL_SCROLL_STRATEGY,
      useFactory: () => new OwnHeights(inject(ListComponent).rowHeight),
    },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListComponent {
  readonly emptyIcon = input.required<string>();
  readonly emptyText = input.required<string>();
  /** Of a usual row. Where names or values wrap, it is higher. */
  readonly rowHeight = input(textHeight(100), { transform: textHeight });

  protected readonly item = contentChild.required(ItemDirective);
  protected readonly rows = computed(() => this.item().appItemOf());
  /** Rows that are read again keep their elements, because the browser scrolls along with an element that moves. */
  protected readonly byIndex = (index: number) => index;
}
