import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, TemplateRef, computed, input } from '@angular/core';
import { DrawnColumn } from '../vesk-dalo-table/columns';

/** What an open row shows below itself: values behind their labels, and buttons and links beside them. */
@Component({
  selector: 'vesk-rowdetail',
  imports: [NgTemplateOutlet],
  template: `
    <dl>
      @for (column of values(); track column.id) {
        <div>
          <dt>{{ column.label }}</dt>
          <dd>
            <ng-container
              [ngTemplateOutlet]="cell()"
              [ngTemplateOutletContext]="{ $implicit: row(), column }"
            />
          </dd>
        </div>
      }
    </dl>
    @if (actions().length > 0) {
      <div class="side">
        @for (column of actions(); track column.id) {
          <ng-container
            [ngTemplateOutlet]="cell()"
            [ngTemplateOutletContext]="{ $implicit: row(), column }"
          />
        }
      </div>
    }
  `,
  styleUrl: './vesk-dalo-rowdetail.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VeskDaloRowDetailComponent {
  readonly row = input.required<object>();
  readonly columns = input.required<readonly DrawnColumn[]>();
  /** Draws the value of a column as the row itself would. */
  readonly cell = input.required<TemplateRef<unknown>>();

  protected readonly values = computed(() => this.columns().filter(({ detailContext }) => !detailContext));
  protected readonly actions = computed(() =>
    this.columns().filter(({ detailContext }) => detailContext === 'side'),
  );
}
