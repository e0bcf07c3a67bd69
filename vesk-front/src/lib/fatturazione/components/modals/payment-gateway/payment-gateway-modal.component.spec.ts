import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { NEVER, of, throwError } from 'rxjs';
import { ROOT_API_URL } from '@vesk-common-root/api';
import { FattureService } from '../../../services/fatture.service';
import { PaymentFailure } from '../../../store/payment/payment.actions';
import { PaymentGatewayModalComponent } from './payment-gateway-modal.component';

describe('the payment gateway in a dialog', () => {
  const [close, dispatch, saveCheckoutClientResult] = [vi.fn(), vi.fn(), vi.fn()];
  const server = new URL(ROOT_API_URL).origin;
  const paid = { codTrans: 'T1', esitoPagamento: '1', esito: 'OK', importo: 5 };
  const post = (data: unknown, origin = server) =>
    window.dispatchEvent(new MessageEvent('message', { data, origin }));

  const open = (address = 'get-to-post-redirect.html?actionUrl=x') => {
    TestBed.configureTestingModule({
      providers: [
        { provide: MAT_DIALOG_DATA, useValue: address },
        { provide: MatDialogRef, useValue: { close } },
        { provide: Store, useValue: { dispatch } },
        { provide: FattureService, useValue: { saveCheckoutClientResult } },
      ],
    });
    const fixture = TestBed.createComponent(PaymentGatewayModalComponent);
    fixture.detectChanges();
    return fixture;
  };

  beforeEach(() => vi.clearAllMocks());

  it.each([
    [paid, true],
    [{ ...paid, esito: 'KO' }, false],
    [{ ...paid, esitoPagamento: '0' }, false],
  ])('reports %o as paid: %s, and closes whether the server hears it or not', (result, isPaid) => {
    saveCheckoutClientResult.mockReturnValue(isPaid ? of({}) : throwError(() => new Error()));
    open();
    post(result);
    expect(saveCheckoutClientResult.mock.calls).toEqual([['T1', isPaid, JSON.stringify(result)]]);
    expect(close.mock.calls).toEqual([[result]]);
  });

  it('hears the server alone, and whole outcomes only', () => {
    saveCheckoutClientResult.mockReturnValue(NEVER);
    const fixture = open();
    post(paid, 'https://elsewhere.example');
    post({ ...paid, esito: '' });
    post('T1');
    expect(saveCheckoutClientResult).not.toHaveBeenCalled();

    fixture.nativeElement.querySelector('button').click();
    expect(dispatch).toHaveBeenCalledWith(new PaymentFailure(''));
    expect(close).toHaveBeenCalledWith({ esitoPagamento: '0', esito: null });
  });

  it('shows no page of anybody else', () => {
    expect(() => open('https://elsewhere.example/')).toThrow();
  });
});
