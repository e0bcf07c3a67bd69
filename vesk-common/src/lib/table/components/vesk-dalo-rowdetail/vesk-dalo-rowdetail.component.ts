/*
 * Lays out one row's details from two lists of columns that the parent has already chosen for the
 * current width. Values and side items go through the same `cell` template, which gets the row as
 * its implicit value and the column as `column`, so this component formats nothing itself.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, TemplateRef, input } from '@angular/core';
import { RowDetailContexts } from '../vesk-dalo-table/columns';

/** The details below an open row: labelled values, with buttons and links beside them. */
@Component({
  selector: 'vesk-rowdetail',
  imports: [NgTemplateOutlet],
  template: `
    <dl>
      @for (column of columns().cols; track column.id) {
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
    @if (columns().sideCols.length > 0) {
      <div class="side">
        @for (column of columns().sideCols; track column.id) {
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
  /**
   * `cols` are drawn with their labels, `sideCols` without. The side block is left out when it
   * would be empty.
   */
  readonly columns = input.required<RowDetailContexts>();
  /** Draws the value of a column as in the row. */
  readonly cell = input.required<TemplateRef<unknown>>();
}
