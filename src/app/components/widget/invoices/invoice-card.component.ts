import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { FormatDatePipe } from '@vesk-common/pipes/format-date.pipe';
import { ValueTextPipe } from '@vesk-common/pipes/value-text.pipe';
import { StateMarkComponent } from '@vesk-common/state-mark/state-mark.component';
import { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { UseFattura } from '@vesk-front/fatturazione/store/fatture.actions';
import { VeskAppIconComponent } from '../../../navigation/components/icon/icon.component';
import { CardComponent } from '../../common/card/card.component';

/** An invoice in the home page's carousel. */
@Component({
  selector: 'app-invoice-card',
  imports: [CardComponent, FormatDatePipe, StateMarkComponent, ValueTextPipe, VeskAppIconComponent],
  templateUrl: './invoice-card.component.html',
  styleUrl: './invoice-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceCardComponent {
  readonly fattura = input.required<Fattura>();
  readonly showEmitDate = input(true);
  readonly showDueDate = input(true);
  readonly showStatus = input(true);
  readonly detailClick = output();

  private readonly store = inject(Store);

  protected select(): void {
    this.store.dispatch(new UseFattura(this.fattura().idfattura));
    this.detailClick.emit();
  }
}
