import { TextFieldModule } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { ReclamoFormState } from '@vesk-front/requests/models/reclamo-form.models';
import { ReclamoFormModel } from '../reclamo-form.model';
import { RequestForm } from '../request-form';

/** Subject and description of a request, and the retailer's answer. */
@Component({
  selector: 'zel-reclamo-texts',
  imports: [DaloErrorMessageDirective, MatFormFieldModule, MatInput, ReactiveFormsModule, TextFieldModule],
  templateUrl: './reclamo-texts.component.html',
  styleUrl: './reclamo-texts.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoTextsComponent {
  readonly model = input.required<ReclamoFormModel>();
  readonly form = input.required<RequestForm>();

  protected readonly texts = computed(() => this.form().controls.request.controls);
  protected readonly oggetto = computed(() =>
    this.model().stato() === ReclamoFormState.insert ? 'Oggetto della richiesta' : 'Oggetto',
  );
  protected readonly length = computed(() => this.texts().dettagli.state().value?.length ?? 0);
}
