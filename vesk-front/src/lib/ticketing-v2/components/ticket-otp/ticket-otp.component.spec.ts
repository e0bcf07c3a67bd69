/*
 * Lets the first SMS request fail with status 0 and the next ones succeed, then checks what the
 * code step shows. After a lost answer the customer can type a code but isn't told that an SMS is
 * on its way.
 */
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { OtpService } from '@vesk-front/profilo/services/otp.service';
import { TicketOtpComponent } from './ticket-otp.component';

it('does not say that an SMS was sent if the answer was lost, and keeps the typed code when a new one is requested', () => {
  const lost = throwError(() => ({ status: 0 }));
  const sendOtp = vi.fn().mockReturnValueOnce(lost).mockReturnValue(of({}));
  TestBed.configureTestingModule({ providers: [{ provide: OtpService, useValue: { sendOtp } }] });
  const fixture = TestBed.createComponent(TicketOtpComponent);
  fixture.componentRef.setInput('config', { phoneNumber: '347', smsText: 'Codice' });
  fixture.detectChanges();
  const page = fixture.nativeElement as HTMLElement;
  expect(page.textContent).not.toContain('ti abbiamo inviato');

  const code = page.querySelector('input')!;
  // Setting the value by script fires no event, so the input event has to be dispatched for the
  // form control to take over "123".
  code.value = '123';
  code.dispatchEvent(new Event('input'));
  [...page.querySelectorAll('button')].find((one) => one.textContent?.includes('nuovo codice'))?.click();
  fixture.detectChanges();
  expect(sendOtp).toHaveBeenLastCalledWith(expect.objectContaining({ isResend: true }));
  expect(page.textContent).toContain('ti abbiamo inviato');
  expect(page.querySelector('input')?.value).toBe('123');
});
