/*
 * Tests how a payment in the phone app ends when the gateway's page does not bring the customer
 * back, and that only one checkout runs at a time. `start` builds the real service around fakes
 * for the store, the phone's browser and the invoice calls. A test then calls `pay`, plays the
 * browser or the server by hand, and compares what was dispatched or opened. The fakes mostly
 * answer synchronously, so no test has to wait.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { Observable, Subject, of, throwError } from 'rxjs';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { Fattura } from '../models/fattura';
import { PaymentType } from '../models/payment-type';
import {
  ALREADY_PAID,
  CHECKOUT_UNANSWERED,
  GATEWAY_CLOSED,
  PaymentFailure,
  PaymentSuccess,
} from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { PaymentGatewayService } from './payment-gateway.service';

const OPENED = of({ data: { checkoutUrl: 'https://gateway.example/?codTrans=T1' } });
const UNANSWERED = throwError(() => ({ status: 0 }));
/**
 * A real `HttpErrorResponse`, because the service looks for `isPaid` only in the body of that
 * class. A plain object like the one above would not count as "already paid".
 */
const PAID_BEFORE = throwError(() => new HttpErrorResponse({ status: 409, error: { isPaid: true } }));

function start(
  getCheckoutRedirect: (idfattura: number) => Observable<unknown>,
  invoice?: Observable<unknown>,
) {
  const [dispatch, openBrowser] = [vi.fn(), vi.fn((_url: string) => of(undefined))];
  const browserClosed$ = new Subject<void>();
  TestBed.configureTestingModule({
    providers: [
      { provide: APP_CONFIG, useValue: { isMobileApp: true } },
      { provide: Store, useValue: { dispatch } },
      { provide: PhoneShell, useValue: { browserClosed$, openBrowser } },
      {
        provide: FattureService,
        useValue: { justPaid: () => [], getCheckoutRedirect, getDettaglio: () => invoice },
      },
    ],
  });
  // A refused `pay` opens a notice. The stub keeps that dialog from being rendered here.
  vi.spyOn(TestBed.inject(MatDialog), 'open').mockReturnValue(undefined as never);
  const gateway = TestBed.inject(PaymentGatewayService);
  const pay = (idfattura: number, type: PaymentType) => gateway.pay({ idfattura } as Fattura, type);
  return { gateway, dispatch, openBrowser, browserClosed$, pay };
}

describe('a payment from which the gateway did not return', () => {
  it.each([
    ['browser closed, invoice paid', OPENED, of({ codiceStatoPagamento: 1 }), new PaymentSuccess()],
    [
      'browser closed, invoice unpaid',
      OPENED,
      of({ codiceStatoPagamento: 0 }),
      new PaymentFailure(GATEWAY_CLOSED, 'T1'),
    ],
    // Without a transaction code the failure is not reported to the server.
    ['browser closed, invoice not readable', OPENED, UNANSWERED, new PaymentFailure(GATEWAY_CLOSED)],
    ['checkout unanswered, invoice paid', UNANSWERED, of({ codiceStatoPagamento: 3 }), new PaymentSuccess()],
    [
      'checkout unanswered, invoice unpaid',
      UNANSWERED,
      of({ codiceStatoPagamento: 0 }),
      new PaymentFailure(CHECKOUT_UNANSWERED),
    ],
    ['checkout refused, invoice paid before', PAID_BEFORE, UNANSWERED, new PaymentFailure(ALREADY_PAID)],
  ])('gets the right outcome: %s', (_, checkout, invoice, outcome) => {
    const { gateway, dispatch, browserClosed$, pay } = start(() => checkout, invoice);
    // Only a recurring payment makes the service read the invoice after a lost answer. With
    // another type the "checkout unanswered" rows would end in an error dialog and dispatch
    // nothing.
    pay(5, PaymentType.RecurringPayment);
    // The checkout is over as soon as the browser has opened. It does not wait for the browser to
    // close.
    expect(gateway.opening()).toBeNull();
    browserClosed$.next();
    // The second closing must change nothing: the service takes one signal per opened gateway, so
    // exactly one outcome is expected below.
    browserClosed$.next();
    expect(dispatch.mock.calls).toEqual([[outcome]]);
  });
});

it('no other invoice can be paid until the gateway has opened', () => {
  const answer = new Subject();
  const { openBrowser, pay } = start((idfattura) => (idfattura === 5 ? answer : OPENED));
  pay(5, PaymentType.OneOff);
  // Turned away, because the checkout of invoice 5 still has no answer.
  pay(6, PaymentType.OneOff);
  expect(openBrowser).not.toHaveBeenCalled();
  answer.next({ data: { checkoutUrl: 'https://gateway.example/?codTrans=T5' } });
  // The browser opens on `next`, but the lock is released only when the checkout completes.
  // Without this line the next `pay(6)` would be turned away too.
  answer.complete();
  pay(6, PaymentType.OneOff);
  expect(openBrowser.mock.calls).toEqual([
    ['https://gateway.example/?codTrans=T5'],
    ['https://gateway.example/?codTrans=T1'],
  ]);
});
