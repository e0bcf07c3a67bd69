import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { QorControlRenderer } from '@qor/forms/control-renderer';
import { QorFormControl } from '@qor/forms/form-control';
import {
  ZelmLinkedItemDef,
  ZelmLinkedItemsComponent,
} from '@vesk-common/linked-items/linked-items.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { RequestSubjects } from '../request-subjects';

/** The sites or invoices that a request is about. */
@Component({
  selector: 'zel-reclamo-subjects',
  imports: [
    LoadStateComponent,
    QorControlRenderer,
    ReactiveFormsModule,
    ZelmLinkedItemDef,
    ZelmLinkedItemsComponent,
  ],
  template: `
    @if (subjects().loaded.isLoading() || subjects().loaded.hasFailed()) {
      <zel-load-state line [of]="subjects().loaded" />
    }
    @if (isFixed()) {
      <zelm-linked-items [config]="subjects().linked" [formControl]="control()">
        <span *zelmLinkedItemDef="let item">{{ item.label }}</span>
      </zelm-linked-items>
    } @else {
      <qor-control [fieldControl]="control()" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoSubjectsComponent {
  readonly subjects = input.required<RequestSubjects>();
  readonly control = input.required<QorFormControl>();
  readonly isFixed = input.required<boolean>();
}
