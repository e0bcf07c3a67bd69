/*
 * Dispatches a success and a failure to a store that runs the payment effects, and expects `show`
 * to get both, in that order, even though the failure has an empty message.
 */
import { TestBed } from '@angular/core/testing';
import { EffectsModule } from '@ngrx/effects';
import { Store, StoreModule } from '@ngrx/store';
import { NEVER } from 'rxjs';
import { PaymentAttemptsService } from '../../services/payment-attempts.service';
import { PaymentFailure, PaymentSuccess } from './payment.actions';
import { PaymentEffects } from './payment.effects';

it('the customer is told of every outcome', async () => {
  // `NEVER` doesn't complete, so the second outcome must not wait for the end of the first.
  const show = vi.fn(() => NEVER);
  TestBed.configureTestingModule({
    imports: [StoreModule.forRoot({}), EffectsModule.forRoot([PaymentEffects])],
    providers: [{ provide: PaymentAttemptsService, useValue: { show } }],
  });
  const outcomes = [new PaymentSuccess('T1', '?codTrans=T1'), new PaymentFailure('', 'T2')];
  outcomes.forEach((outcome) => TestBed.inject(Store).dispatch(outcome));
  await vi.waitFor(() => expect(show.mock.calls).toEqual(outcomes.map((outcome) => [outcome])));
});
