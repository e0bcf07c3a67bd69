import { Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, map } from 'rxjs';

/** An address without its query and fragment. */
export function pathOf(address: string): string {
  return address.split(/[?#]/, 1)[0];
}

/** The path of the last completed navigation, or "/" before the first one. */
export function completedPath(): Signal<string> {
  const router = inject(Router);
  const paths = router.events.pipe(
    filter((event) => event instanceof NavigationEnd),
    map(({ urlAfterRedirects }) => pathOf(urlAfterRedirects)),
  );
  return toSignal(paths, { initialValue: pathOf(router.url) });
}
