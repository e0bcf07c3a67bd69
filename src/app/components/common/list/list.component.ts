import { ScrollingModule, VIRTUAL_SCROLL_STRATEGY } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, contentChild, inject, input } from '@angular/core';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { ItemDirective } from '../item.directive';
import { textHeight } from '../text-height';
import { VariableHeightScroll } from './variable-height-scroll';

/** A list that fills the page down to the bottom bar, and draws only the rows near the visible ones. */
@Component({
  selector: 'app-list',
  imports: [EmptyStateComponent, LoadStateComponent, NgTemplateOutlet, ScrollingModule],
  templateUrl: './list.component.html',
  styleUrl: './list.component.scss',
  viewProviders: [
    {
      provide: VIRTUAL_SCROLL_STRATEGY,
      useFactory: () => new VariableHeightScroll(inject(ListComponent).rowHeight),
    },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListComponent {
  readonly emptyIcon = input.required<string>();
  readonly emptyText = input.required<string>();
  /** Height of a row whose texts don't wrap, in pixels for letters of the usual size. */
  readonly rowHeight = input(textHeight(100), { transform: textHeight });

  protected readonly item = contentChild.required(ItemDirective);
  protected readonly rows = computed(() => this.item().appItemOf());
  /** Rows that are read again keep their elements, because the browser scrolls along with an element that moves. */
  protected readonly byIndex = (index: number) => index;
}
