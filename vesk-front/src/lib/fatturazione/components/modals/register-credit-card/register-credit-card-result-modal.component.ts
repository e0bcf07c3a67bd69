/*
 * Picks a success or failure notice from the subscription model in the store: a truthy
 * `CartaDiCredito` under `Pagamento` means success.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { selectModelState } from '@vesk-front/adesione/stores/adesione-store/adesione.selectors';

/** Tells the customer whether a card was registered for the contract in progress. */
@Component({
  selector: 'zel-register-credit-card-result-modal, [zel-register-credit-card-result-modal]',
  imports: [NoticeComponent],
  template: `
    @if (registrationSuccess) {
      <zel-notice
        succeeded
        header="Registrazione effettuata!"
        message="La registrazione della carta di credito si è conclusa con successo."
      />
    } @else {
      <zel-notice
        header="Registrazione non riuscita!"
        message="C'è stato un problema nella registrazione della carta di credito, riprova più tardi."
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegisterCreditCardResultModalComponent {
  /**
   * The signal is called once, while the component is created, so a later change of the store
   * doesn't switch the notice. The model must therefore be up to date before this component is
   * opened. A missing `Pagamento` counts as a failure.
   */
  protected readonly registrationSuccess = Boolean(
    inject(Store).selectSignal(selectModelState)().Pagamento?.['CartaDiCredito'],
  );
}
