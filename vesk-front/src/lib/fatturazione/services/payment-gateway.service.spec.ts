import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { Subject, of, throwError } from 'rxjs';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { Fattura } from '../models/fattura';
import { PaymentType } from '../models/payment-type';
import {
  CHECKOUT_UNANSWERED,
  GATEWAY_CLOSED,
  PaymentFailure,
  PaymentSuccess,
} from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { PaymentGatewayService } from './payment-gateway.service';

const OPENED = of({ data: { checkoutUrl: 'https://gateway.example/?codTrans=T1' } });
const UNANSWERED = throwError(() => ({ status: 0 }));

describe('a payment that came to no return', () => {
  it.each([
    ['closed, and paid', OPENED, of({ codiceStatoPagamento: 1 }), new PaymentSuccess()],
    ['closed, and unpaid', OPENED, of({ codiceStatoPagamento: 0 }), new PaymentFailure(GATEWAY_CLOSED, 'T1')],
    // Without a transaction code the server is not told.
    ['closed, and unknown', OPENED, UNANSWERED, new PaymentFailure(GATEWAY_CLOSED)],
    ['unanswered, and paid', UNANSWERED, of({ codiceStatoPagamento: 3 }), new PaymentSuccess()],
    [
      'unanswered, and unpaid',
      UNANSWERED,
      of({ codiceStatoPagamento: 0 }),
      new PaymentFailure(CHECKOUT_UNANSWERED),
    ],
  ])('is told as the invoice says: %s', (_, checkout, invoice, outcome) => {
    const dispatch = vi.fn();
    const browserClosed$ = new Subject<void>();
    const openBrowser = vi.fn(() => of(undefined));
    TestBed.configureTestingModule({
      providers: [
        { provide: APP_CONFIG, useValue: { isMobileApp: true } },
        { provide: Store, useValue: { dispatch } },
        { provide: PhoneShell, useValue: { browserClosed$, openBrowser } },
        {
          provide: FattureService,
          useValue: {
            justPaid: () => [],
            getCheckoutRedirect: () => checkout,
            getDettaglio: () => invoice,
          },
        },
      ],
    });
    const gateway = TestBed.inject(PaymentGatewayService);
    gateway.pay({ idfattura: 5 } as Fattura, PaymentType.RecurringPayment);
    expect(gateway.isBusy(5)).toBe(false);
    browserClosed$.next();
    browserClosed$.next();
    expect(dispatch.mock.calls).toEqual([[outcome]]);
  });
});
