import { TestBed } from '@angular/core/testing';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { OfflineComponent } from './offline.component';

it.each([
  [1, 'starts the app where nothing lies behind the page'],
  [2, 'goes back to the page whose call failed'],
])('with %i entries in the history "Riprova" %s, once for two taps', (historyLength) => {
  const page = { historyLength, assign: vi.fn(), back: vi.fn() };
  TestBed.configureTestingModule({ providers: [{ provide: PageLocation, useValue: page }] });
  const fixture = TestBed.createComponent(OfflineComponent);
  const taps = [1, 2].map(() => new MouseEvent('click', { cancelable: true, bubbles: true }));
  taps.forEach((tap) => fixture.nativeElement.querySelector('a').dispatchEvent(tap));

  expect(taps.every(({ defaultPrevented }) => defaultPrevented)).toBe(true);
  expect(page.assign.mock.calls).toEqual(historyLength === 1 ? [['/']] : []);
  expect(page.back).toHaveBeenCalledTimes(historyLength - 1);
});
