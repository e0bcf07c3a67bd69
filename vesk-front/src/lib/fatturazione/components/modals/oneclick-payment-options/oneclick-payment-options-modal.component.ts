import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatRadioModule } from '@angular/material/radio';
import { OneclickFrameComponent } from '../oneclick-frame/oneclick-frame.component';

type OtherPaymentOption = 'card-renewal' | 'one-off' | 'card-disable';

export interface PaymentOptionsResult {
  confirmed: boolean;
  otherPaymentOption?: OtherPaymentOption;
}

/** Offers to pay with another card, or to remove the stored one. */
@Component({
  selector: 'oneclick-paymentoptions-modal',
  imports: [MatRadioModule, OneclickFrameComponent, ReactiveFormsModule],
  template: `
    <zel-oneclick-frame header="Altre opzioni di pagamento" [form]="form">
      <mat-radio-group aria-label="Seleziona un opzione" [formControl]="form.controls.otherPaymentOption">
        @for (option of options; track option.value) {
          <mat-radio-button [value]="option.value">{{ option.label }}</mat-radio-button>
        }
      </mat-radio-group>
    </zel-oneclick-frame>
  `,
  styles: `
    mat-radio-group {
      display: grid;
    }

    mat-radio-button {
      padding-block: 4px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OneclickPaymentOptionsModalComponent {
  protected readonly form = new FormGroup({
    otherPaymentOption: new FormControl<OtherPaymentOption | null>(null, Validators.required),
  });

  protected readonly options: { value: OtherPaymentOption; label: string }[] = [
    { value: 'card-renewal', label: "Paga e salva un'altra carta" },
    { value: 'one-off', label: "Paga con un'altra carta senza salvarla" },
    { value: 'card-disable', label: 'Rimuovi la carta salvata' },
  ];
}
