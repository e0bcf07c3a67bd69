/*
 * Checks with a real router that a cleaned address doesn't get its old fragment back, neither when
 * the first page opens nor when a later navigation fails.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { AddressCleaner } from './address-cleaner.service';

it.each(['before', 'after'])('cleaned %s the first page opened, an address stays clean', async (when) => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'page', children: [] },
        { path: 'refused', canActivate: [() => false], children: [] },
        { path: 'broken', loadComponent: () => Promise.reject(new Error('No connection')) },
      ]),
    ],
  });
  const router = TestBed.inject(Router);
  const location = TestBed.inject(Location);
  location.go('/page?a=1#vskdo=token');
  // Not awaited yet, so that in the "before" case `cleanHash` runs while `router.navigated` is
  // still false.
  const opened = router.navigateByUrl('/page?a=1#vskdo=token');
  if (when === 'after') {
    await opened;
  }
  TestBed.inject(AddressCleaner).cleanHash();
  await opened;
  expect(location.path(true)).toBe('/page?a=1');

  // After a refusing guard or a failed import the router returns to its last address, which must
  // be the cleaned one.
  await router.navigateByUrl('/refused');
  await router.navigateByUrl('/broken').catch(() => undefined);
  expect(location.path(true)).toBe('/page?a=1');
});
