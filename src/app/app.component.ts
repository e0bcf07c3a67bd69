import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  NavigationError,
  NavigationSkipped,
  NavigationStart,
  Router,
} from '@angular/router';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, debounceTime, delay, filter, map, switchMap } from 'rxjs';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ensureLoaded } from '@vesk-common/store/operators';
import { MobileFriendlyComponent } from '@vesk-front/moduli/components/mobile-friendly/mobile-friendly.component';
import { HistoryPlace, OfflinePage } from './components/offline/offline-page.service';
import { AppLayoutModule } from './layout/app-layout.module';
import { pathOf } from './layout/completed-path';
import { injectCurrentNode } from './layout/current-node';
import { NavItem } from './navigation/models/nav-item';
import { HistoryService } from './navigation/services/history.service';
import { loadNavTree, resetCurrentTitle, setCurrentNavItem } from './navigation/store/navigation.actions';
import { getNavigationState, getNavigationTree } from './navigation/store/navigation.store';

/** What the browser keeps with a page that the router has shown. */
type RestoredState = NavigationStart['restoredState'];

/** Keeps the history, the current node and the title in step with the router. */
@Component({
  selector: 'app-root',
  imports: [AppLayoutModule, MobileFriendlyComponent],
  template: `
    <div class="app-component-root">
      <zel-mobile-friendly />
      <app-layout [layout]="layout" [hasFornituraSelector]="hasFornituraSelector()" />
    </div>
  `,
  styles: ':host, .app-component-root { display: block; height: 100% }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly history = inject(HistoryService);
  private readonly offline = inject(OfflinePage);
  private readonly location = inject(Location);
  private readonly node = injectCurrentNode();

  protected readonly layout = inject(APP_CONFIG).layoutType;
  protected readonly hasFornituraSelector = computed(() => this.node()?.showFornituraSelector ?? false);

  constructor() {
    const ended = this.router.events.pipe(filter((event) => event instanceof NavigationEnd));

    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationStart),
        takeUntilDestroyed(),
      )
      .subscribe((event) => this.recordHistory(event));
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationSkipped),
        // Several steps back at once can lead from one bill to another at the same address.
        filter(() => this.router.currentNavigation()?.trigger === 'popstate'),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.restoreHistory(this.location.getState() as RestoredState));
    combineLatest([this.navigationTree(), ended])
      .pipe(takeUntilDestroyed())
      .subscribe(([tree, { urlAfterRedirects }]) => this.showNode(tree, nodeIdOf(urlAfterRedirects)));
    ended.pipe(debounceTime(10), takeUntilDestroyed()).subscribe(nudgeVirtualScrolls);
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationCancel || event instanceof NavigationError),
        // A page without its settings or its script can't open; other refusals open one of their own.
        filter(
          (event) =>
            event instanceof NavigationError || event.code === NavigationCancellationCode.GuardRejected,
        ),
        map((event) => this.entryOf(event)),
        delay(0),
        filter(() => !this.router.currentNavigation()),
        takeUntilDestroyed(),
      )
      .subscribe((entry) => void this.offline.open(entry));
  }

  /** What the page would have had in the history. */
  private entryOf({ id, url }: NavigationCancel | NavigationError): HistoryPlace {
    const { trigger, extras } = this.router.currentNavigation()!;
    return {
      url,
      state: { ...extras.state, navigationId: id },
      isNew: trigger === 'imperative' && !extras.replaceUrl,
    };
  }

  private recordHistory({ id, restoredState }: NavigationStart): void {
    this.restoreHistory(restoredState);
    this.history.pushState(id, this.router.currentNavigation()?.extras.state?.['options']);
  }

  private restoreHistory(state: RestoredState): void {
    if (state) {
      this.history.popState(state.navigationId);
    }
  }

  /** Empty while the tree could not be loaded; a later load is followed all the same. */
  private navigationTree(): Observable<NavItem[]> {
    return ensureLoaded(this.store.select(getNavigationState), () => this.store.dispatch(loadNavTree())).pipe(
      switchMap(() => this.store.select(getNavigationTree)),
      map((tree) => tree ?? []),
    );
  }

  private showNode(tree: NavItem[], nodeId: number | undefined): void {
    if (nodeId === undefined) {
      this.store.dispatch(setCurrentNavItem({ currentNavItemID: 0 }));
      this.store.dispatch(resetCurrentTitle());
    } else if (tree.length) {
      this.store.dispatch(setCurrentNavItem({ currentNavItemID: nodeId }));
    }
  }
}

/** The last part of the path that is a number. */
export function nodeIdOf(address: string): number | undefined {
  const id = pathOf(address)
    .split('/')
    .filter((segment) => /^\d+$/.test(segment))
    .at(-1);
  return id === undefined ? undefined : Number(id);
}

/** A list that was out of the page shows its rows only once it has been scrolled. */
function nudgeVirtualScrolls(): void {
  document.querySelectorAll('.cdk-virtual-scroll-viewport').forEach((viewport) => {
    viewport.scrollBy(1, 1);
    viewport.scrollBy(-1, -1);
  });
}
