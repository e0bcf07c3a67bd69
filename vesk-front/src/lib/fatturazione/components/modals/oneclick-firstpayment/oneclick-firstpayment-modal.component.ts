import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { OneclickFrameComponent } from '../oneclick-frame/oneclick-frame.component';

export interface FirstPaymentResult {
  confirmed: boolean;
  enableOneclick?: boolean | null;
}

/** Asks the customer before a payment whether the card may be stored. */
@Component({
  selector: 'oneclick-firstpayment-modal',
  imports: [MatCheckbox, OneclickFrameComponent, ReactiveFormsModule],
  template: `
    <zel-oneclick-frame header="Pagamento 1-Click" [form]="form">
      <p>Vuoi conservare in modo sicuro i dati della carta per non doverli reinserire in futuro?</p>
      <mat-checkbox [formControl]="form.controls.enableOneclick">Abilita il pagamento 1-Click</mat-checkbox>
    </zel-oneclick-frame>
  `,
  styles: `
    mat-checkbox {
      display: block;
      margin-top: 4px;
      padding-block: 4px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OneclickFirstpaymentModalComponent {
  protected readonly form = new FormGroup({ enableOneclick: new FormControl<boolean | null>(null) });
}
