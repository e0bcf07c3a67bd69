import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef, MatDialogState } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { NEVER, of } from 'rxjs';
import { ROOT_API_URL } from '@vesk-common-root/api';
import { FattureService } from '../../../services/fatture.service';
import { GATEWAY_CLOSED, PaymentFailure } from '../../../store/payment/payment.actions';
import { PaymentGatewayModalComponent } from './payment-gateway-modal.component';

describe('the payment gateway in a dialog', () => {
  const [close, dispatch, send] = [vi.fn(), vi.fn(), vi.fn()];
  const server = new URL(ROOT_API_URL).origin;
  const paid = { codTrans: 'T1', esitoPagamento: '1', esito: 'OK', importo: 5 };
  const post = (data: unknown, origin = server) =>
    window.dispatchEvent(new MessageEvent('message', { data, origin }));

  const open = (address = 'get-to-post-redirect.html?actionUrl=x') => {
    TestBed.configureTestingModule({
      providers: [
        { provide: MAT_DIALOG_DATA, useValue: address },
        { provide: MatDialogRef, useValue: { close, getState: () => MatDialogState.OPEN } },
        { provide: Store, useValue: { dispatch } },
        { provide: FattureService, useValue: { saveCheckoutClientResult: send } },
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
  ])('reports %o as paid: %s, and closes', (result, isPaid) => {
    send.mockReturnValue(of(null));
    open();
    post(result);
    expect(send.mock.calls).toEqual([['T1', isPaid, JSON.stringify(result)]]);
    expect(close.mock.calls).toEqual([[result]]);
  });

  it('ignores messages from other servers and incomplete results', () => {
    const fixture = open();
    post(paid, 'https://elsewhere.example');
    post({ ...paid, esito: '' });
    post('T1');
    expect(send).not.toHaveBeenCalled();

    fixture.nativeElement.querySelector('button').click();
    expect(dispatch).toHaveBeenCalledWith(new PaymentFailure(GATEWAY_CLOSED));
    expect(close).toHaveBeenCalledWith({ esitoPagamento: '0', esito: null });
  });

  it('keeps the result of the gateway when the customer closes the dialog before the server answers', () => {
    send.mockReturnValue(NEVER);
    const fixture = open();
    post(paid);
    fixture.nativeElement.querySelector('button').click();
    expect(dispatch).not.toHaveBeenCalled();
    expect(close).toHaveBeenCalledWith(paid);
  });

  it('refuses to show pages of other servers', () => {
    expect(() => open('https://elsewhere.example/')).toThrow();
  });
});
