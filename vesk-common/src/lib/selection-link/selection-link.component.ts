import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { Action, Store } from '@ngrx/store';
import { addLinkActions } from '@vesk-common/page/link-payload';

/**
 * A button in a row that selects the row's record, for other widgets of the page. When `page` is set, it is a link to
 * that page, which then selects the record too.
 */
@Component({
  selector: 'zel-selection-link',
  imports: [MatButtonModule, NgTemplateOutlet],
  template: `
    @if (address(); as address) {
      <a matButton [href]="address" (click)="select()"><ng-container [ngTemplateOutlet]="text" /></a>
    } @else {
      <button matButton type="button" (click)="select()"><ng-container [ngTemplateOutlet]="text" /></button>
    }
    <ng-template #text><ng-content /></ng-template>
  `,
  styles: `
    :is(a, button) {
      font-size: 0.875rem;
      white-space: nowrap;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectionLinkComponent<T> {
  readonly row = input.required<T>();
  /** The action that selects a row. */
  readonly actionOf = input.required<(row: T) => Action>();
  readonly page = input<string | null>();
  /** The action for the linked page, if it is another one. */
  readonly linkActionOf = input<(row: T) => Action>();

  private readonly store = inject(Store);

  private readonly action = computed(() => this.actionOf()(this.row()));
  protected readonly address = computed(() => {
    const page = this.page();
    return page && addLinkActions(page, this.linkActionOf()?.(this.row()) ?? this.action());
  });

  protected select(): void {
    this.store.dispatch(this.action());
  }
}
