/*
 * Hands the template what the buttons of the form need, taken from the model, the submission and
 * the surrounding form context. The one rule decided here is whether a draft can be saved.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatTooltip } from '@angular/material/tooltip';
import { QorFormContext } from '@qor/forms/form-context';
import { ReclamoFormState } from '@vesk-front/requests/models/reclamo-form.models';
import { ReclamoFormModel } from '../reclamo-form.model';
import { ReclamoSubmission } from '../reclamo-submission';

/** The buttons for the steps of the form, for a draft and for sending. */
@Component({
  selector: 'zel-reclamo-actions',
  imports: [MatButton, MatIcon, MatTooltip],
  templateUrl: './reclamo-actions.component.html',
  styleUrl: './reclamo-actions.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoActionsComponent {
  readonly model = input.required<ReclamoFormModel>();
  readonly submission = input.required<ReclamoSubmission>();

  protected readonly context = inject(QorFormContext);
  /**
   * A template can't reach an imported enum, only members of its class.
   */
  protected readonly statiEnum = ReclamoFormState;
  /**
   * Computed, so that another model brings its own sections.
   */
  protected readonly sections = computed(() => this.model().sections);
  /**
   * Only an explicit false turns drafts off; a missing setting allows them. A request that was
   * sent and waits for papers or extra fields can't be saved as a draft.
   */
  protected readonly canSaveDraft = computed(
    () => this.model().config.salvaBozzaEnabled !== false && !this.model().stepUpdatable(),
  );
}
