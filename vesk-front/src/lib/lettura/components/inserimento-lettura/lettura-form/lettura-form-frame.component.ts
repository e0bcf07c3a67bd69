/*
 * Gives its template access to the LetturaForm around it, from which the controls, the sending
 * state and the earlier readings come. It holds no form state of its own, so gas and electricity
 * can share it. It has to stand inside an element that provides LetturaForm.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { MatDialogTitle } from '@angular/material/dialog';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatIcon } from '@angular/material/icon';
import { MatInput } from '@angular/material/input';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { QorCalendarDirective } from '@qor/dates/calendar.directive';
import { ITALIAN_DATES } from '@qor/dates/italian-dates';
import { QorFormContext } from '@qor/forms/form-context';
import { QorFormFields } from '@qor/forms/form-fields.directive';
import { ListItemsPipe } from '@qor/select/list-item';
import { QorSelect } from '@qor/select/select.component';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { getSelectDescription, getSelectLabel } from '../../../models/fornitura-lettura';
import { StoricoLettureComponent } from '../../storico-letture/storico-letture.component';
import { LetturaForm } from './lettura-form';

/** The shared template of both forms for a new reading. The registers are its content. */
@Component({
  selector: 'zel-lettura-form-frame',
  imports: [
    DaloErrorMessageDirective,
    ErrorFeebackIconComponent,
    ListItemsPipe,
    LoadStateComponent,
    MatButton,
    MatCheckbox,
    MatDatepickerModule,
    MatDialogTitle,
    MatFormFieldModule,
    MatIcon,
    MatIconButton,
    MatInput,
    QorCalendarDirective,
    QorFormContext,
    QorFormFields,
    QorSelect,
    ReactiveFormsModule,
    SendStateComponent,
    StoricoLettureComponent,
    SuccessFeebackIconComponent,
  ],
  templateUrl: './lettura-form-frame.component.html',
  styleUrl: './lettura-form-frame.component.scss',
  providers: [ITALIAN_DATES],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LetturaFormFrameComponent {
  /**
   * The injection is not optional: without a provider of LetturaForm, creating this component
   * throws.
   */
  protected readonly lettura = inject(LetturaForm);
  /**
   * Templates reach members of the class, not imports, so the two functions are repeated here as
   * fields.
   */
  protected readonly getSelectLabel = getSelectLabel;
  protected readonly getSelectDescription = getSelectDescription;
  /**
   * The count may arrive as a string, so '3' passes, while '0' and a missing value (NaN) do not.
   * The result may be a number or undefined instead of a boolean, for example 0 for a table
   * without columns, so it is meant for a test of truth.
   */
  protected readonly hasHistory = computed(
    () => Number(this.lettura.letturePrecedenti()) > 0 && this.lettura.tableConfig().columns?.length,
  );
}
