/*
 * Checks that the component keeps one style element on the page and fills or empties it as the
 * module goes on and off. It runs once for the phone app and once for the browser, which differ in
 * the safe-area rules.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { MobileFriendlyComponent } from './mobile-friendly.component';

it.each([true, false])('styles small screens while the module is on (phone app: %s)', (isMobileApp) => {
  const on = new BehaviorSubject(false);
  TestBed.configureTestingModule({
    providers: [
      { provide: APP_CONFIG, useValue: { isMobileApp } },
      { provide: ModuliService, useValue: { hasModulo: () => on } },
    ],
  });
  TestBed.createComponent(MobileFriendlyComponent);
  // The second component must find the first one's style element by its id and reuse it.
  TestBed.createComponent(MobileFriendlyComponent);
  const elements = document.querySelectorAll('#fen-mobile-friendly');
  expect(elements).toHaveLength(1);
  expect(elements[0].textContent).toBe('');

  on.next(true);
  expect(elements[0].textContent).toContain('(max-width: 767px)');
  expect(elements[0].textContent?.includes('safe-area-inset')).toBe(isMobileApp);
  // Matches three opening braces with no closing one between them. The media query and a rule
  // inside it use up two.
  expect(elements[0].textContent, 'rules inside of rules').not.toMatch(/({[^{}]*){3}/);
  on.next(false);
  expect(elements[0].textContent).toBe('');

  window.innerHeight = 800;
  window.dispatchEvent(new Event('resize'));
  expect(document.documentElement.style.getPropertyValue('--vh')).toBe('8px');
});
