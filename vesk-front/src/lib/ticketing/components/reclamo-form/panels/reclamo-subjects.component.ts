import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { map } from 'rxjs';
import { QorControlRenderer } from '@qor/forms/control-renderer';
import { QorFormControl } from '@qor/forms/form-control';
import { QorListItem } from '@qor/select/list-item';
import {
  LinkedItemsConfig,
  ZelmLinkedItemDef,
  ZelmLinkedItemsComponent,
} from '@vesk-common/linked-items/linked-items.component';
import { RequestSubjects } from '../request-subjects';

/** The sites or invoices that a request is about. */
@Component({
  selector: 'zel-reclamo-subjects',
  imports: [QorControlRenderer, ReactiveFormsModule, ZelmLinkedItemDef, ZelmLinkedItemsComponent],
  template: `
    @if (isFixed()) {
      @if (control().isListPending()) {
        <span>Caricamento in corso…</span>
      }
      <zelm-linked-items [config]="linked()" [formControl]="control()">
        <span *zelmLinkedItemDef="let item">{{ item.label }}</span>
      </zelm-linked-items>
    } @else {
      <qor-control [fieldControl]="control()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoSubjectsComponent {
  readonly subjects = input.required<RequestSubjects>();
  readonly control = input.required<QorFormControl>();
  readonly isFixed = input.required<boolean>();

  private readonly items$ = toObservable(computed(() => this.control().items()));
  /** The chosen sites or invoices of a read-only request. */
  protected readonly linked = computed<LinkedItemsConfig<readonly unknown[], QorListItem>>(() => ({
    itemsFactory: (ids) => this.items$.pipe(map((items) => items.filter(({ value }) => ids.includes(value)))),
    emptyState: { noItemsLabel: `NESSUNA ${this.subjects().name} SELEZIONATA` },
  }));
}
