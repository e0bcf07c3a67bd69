import { ScrollingModule } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, contentChild, input } from '@angular/core';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { ItemDirective } from '../item.directive';
import { textHeight } from '../text-height';

/** A page's list, however long: a white panel down to the bottom bar, which draws only the rows in sight. */
@Component({
  selector: 'app-list',
  imports: [EmptyStateComponent, LoadStateComponent, NgTemplateOutlet, ScrollingModule],
  templateUrl: './list.component.html',
  styleUrl: './list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListComponent {
  readonly emptyIcon = input.required<string>();
  readonly emptyText = input.required<string>();
  /** Of the drawn rows, and what the scrolling reckons with. */
  readonly rowHeight = input(textHeight(100), { transform: textHeight });

  protected readonly item = contentChild.required(ItemDirective);
  protected readonly rows = computed(() => this.item().appItemOf());
}
