import { ChangeDetectionStrategy, Component, Directive, input } from '@angular/core';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { QorControlActionsComponent } from '@qor/forms/control-actions.component';
import { QorControlRenderer } from '@qor/forms/control-renderer';
import { FormFieldWasValidatedAsyncDirective } from '@qor/forms/fields/was-validated-async.directive';
import { QorChart } from '../charts/chart.component';
import { QorCenteredFixedSizeVirtualScroll } from '../dom/centered-virtual-scroll.directive';
import { QorFormGroupComponent } from '../forms/form-group.component';

/** Loads Material's styles of fields into a page that has only read-only fields. Place it once, in the page's root. */
@Component({
  selector: 'qor-forms-support',
  imports: [MatFormFieldModule, MatInput],
  template: `
    <mat-form-field appearance="outline">
      <mat-label>_</mat-label>
      <input matInput placeholder="_" />
      <mat-hint>_</mat-hint>
    </mat-form-field>
  `,
  host: { hidden: '' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorFormsSupport {}

/** Does nothing with its value. It lets a template subscribe to a stream that enables and disables a control. */
@Directive({ selector: '[qorDisabeldControl]' })
export class QorDisabledControlDirective {
  readonly qorDisabeldControl = input<boolean | null>();
}

export const QOR_FORMS_DECLARATIONS = [
  QorFormGroupComponent,
  QorControlRenderer,
  QorFormsSupport,
  QorDisabledControlDirective,
  QorControlActionsComponent,
  FormFieldWasValidatedAsyncDirective,
];

export const QOR_COMPONENTS_DECLARATIONS = [QorChart];

export const QOR_DIRECTIVES_DECLARATIONS = [QorCenteredFixedSizeVirtualScroll];
