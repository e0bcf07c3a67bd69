import { TestBed } from '@angular/core/testing';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { OfflineComponent } from './offline.component';

it.each([
  ['https://localhost/2/18?a=1', [], 1],
  ['https://localhost/offline', [['/']], 0],
])('"Riprova" at %s reloads the page, or opens the home page', (href, assigned, reloads) => {
  const page = { href, assign: vi.fn(), reload: vi.fn() };
  TestBed.configureTestingModule({ providers: [{ provide: PageLocation, useValue: page }] });
  const tap = new MouseEvent('click', { cancelable: true, bubbles: true });
  TestBed.createComponent(OfflineComponent).nativeElement.querySelector('a').dispatchEvent(tap);

  expect(tap.defaultPrevented).toBe(true);
  expect(page.assign.mock.calls).toEqual(assigned);
  expect(page.reload).toHaveBeenCalledTimes(reloads);
});
