import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { delay, of, tap } from 'rxjs';
import {
  QorDefaultFormActions,
  QorFormBuilder,
  QorFormComponentDirective,
  QorFormContext,
  qorFormEditOnlyActions,
} from '@qor/public-api';
import { directDebitForm } from './direct-debit.form';

@Component({
  selector: 'host-form-example',
  imports: [JsonPipe, QorDefaultFormActions, QorFormComponentDirective, QorFormContext],
  template: `
    <form qorFormContext>
      <h1>Domiciliazione</h1>
      <div [qorFormComponent]="form" [qorFormComponentActions]="actions"></div>
      <qor-default-form-actions />
    </form>
    @if (sent(); as sent) {
      <pre role="status">{{ sent | json }}</pre>
    }
  `,
  styles: `
    :host {
      display: block;
      max-width: 968px;
      margin: auto;
    }

    form {
      display: grid;
      gap: 24px;
      padding: 24px 20px;
      border-radius: 24px;
      background: var(--mat-sys-surface);
    }

    h1 {
      margin: 0;
      font: var(--mat-sys-headline-small);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormExampleComponent {
  protected readonly form = directDebitForm(inject(QorFormBuilder));
  protected readonly sent = signal<unknown>(null);
  protected readonly actions = qorFormEditOnlyActions((form) =>
    of(form.getRawValue()).pipe(
      delay(500),
      tap((value) => this.sent.set(value)),
    ),
  );
}
