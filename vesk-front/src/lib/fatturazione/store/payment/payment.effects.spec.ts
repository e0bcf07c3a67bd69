import { TestBed } from '@angular/core/testing';
import { EffectsModule } from '@ngrx/effects';
import { Store, StoreModule } from '@ngrx/store';
import { Subject } from 'rxjs';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { FattureService } from '../../services/fatture.service';
import { PaymentAttemptsService } from '../../services/payment-attempts.service';
import { PaymentFailure, PaymentSuccess } from './payment.actions';
import { PaymentEffects } from './payment.effects';

it('the customer is told of every outcome, the server of those that have a code', async () => {
  const report = vi.fn();
  const closed = new Subject<void>();
  const open = vi.fn(() => Promise.resolve({ afterClosed: () => closed }));
  const tellChange = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    imports: [StoreModule.forRoot({}), EffectsModule.forRoot([PaymentEffects])],
    providers: [
      { provide: FattureService, useValue: { tellChange } },
      { provide: PaymentAttemptsService, useValue: { report } },
      { provide: LazyDialog, useValue: { open } },
    ],
  });
  const store = TestBed.inject(Store);
  store.dispatch(new PaymentSuccess('T1', '?codTrans=T1'));
  store.dispatch(new PaymentSuccess(null, '?esitoPagamento=1'));
  store.dispatch(new PaymentFailure("Pagamento annullato dall'utente", 'T2'));
  expect(report.mock.calls).toEqual([
    ['T1', true, '?codTrans=T1'],
    ['T2', false, undefined],
  ]);
  expect(open).toHaveBeenCalledTimes(3);
  await new Promise((resolve) => setTimeout(resolve));
  closed.next();
  closed.complete();
  expect(tellChange).toHaveBeenCalledTimes(3);
});
