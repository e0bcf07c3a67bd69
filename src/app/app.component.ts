/*
 * Holds the root component, whose constructor subscribes to the router's events and passes them on
 * until the component is destroyed. The start of a navigation updates HistoryService, its end sets
 * the current item in the store and redraws the virtual lists, and a failed load or a guard's
 * refusal opens a page through OfflinePage. The current item also depends on the navigation tree,
 * which is requested here and may arrive later than the page.
 */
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
import { FailedPage, OfflinePage } from './components/offline/offline-page.service';
import { AppLayoutModule } from './layout/app-layout.module';
import { pathOf } from './layout/completed-path';
import { injectCurrentNode } from './layout/current-node';
import { NavItem } from './navigation/models/nav-item';
import { HistoryService } from './navigation/services/history.service';
import { loadNavTree, resetCurrentTitle, setCurrentNavItem } from './navigation/store/navigation.actions';
import { getNavigationState, getNavigationTree } from './navigation/store/navigation.store';

/**
 * Null or undefined when the navigation doesn't return to an entry of the browser's history.
 */
type RestoredState = NavigationStart['restoredState'];

/** Updates the history, the current node and the title with each navigation. */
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
    // A skipped navigation emits no NavigationStart, so recordHistory doesn't run for it. Its
    // event carries no restored state either, so the state is read from the browser's history
    // entry.
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationSkipped),
        // Several steps back at once can lead to another bill at the same address.
        filter(() => this.router.currentNavigation()?.trigger === 'popstate'),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.restoreHistory(this.location.getState() as RestoredState));
    // Runs again when either side emits, so a tree that arrives after the page still marks the
    // node of the latest address.
    combineLatest([this.navigationTree(), ended])
      .pipe(takeUntilDestroyed())
      .subscribe(([tree, { urlAfterRedirects }]) => this.showNode(tree, nodeIdOf(urlAfterRedirects)));
    // Navigations that end less than 10 ms apart cause one redraw, after the last.
    ended.pipe(debounceTime(10), takeUntilDestroyed()).subscribe(redrawVirtualLists);
    // toFailedPage has to run before the delay, because the router drops its current navigation
    // once that is over. The check after the delay then finds only a navigation that has started
    // since.
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationCancel || event instanceof NavigationError),
        // The page's script did not load, or a guard has refused the page.
        filter(
          (event) =>
            event instanceof NavigationError || event.code === NavigationCancellationCode.GuardRejected,
        ),
        map((event) => this.toFailedPage(event)),
        // A guard may have opened another page instead, such as the login page.
        delay(0),
        filter(() => !this.router.currentNavigation()),
        takeUntilDestroyed(),
      )
      .subscribe((page) => void this.offline.open(page));
  }

  private toFailedPage({ id, url }: NavigationCancel | NavigationError): FailedPage {
    const { trigger, extras } = this.router.currentNavigation()!;
    // The event's id replaces a navigationId in the extras. addsEntry is false for a step back,
    // whose trigger is 'popstate', and for a navigation that replaces the address.
    return {
      url,
      state: { ...extras.state, navigationId: id },
      addsEntry: trigger === 'imperative' && !extras.replaceUrl,
    };
  }

  /**
   * The router numbers a step back as a new navigation, so the old entry is popped before the new
   * one is pushed: going back from navigation 5 to the entry of 3 calls popState(3), then
   * pushState(6).
   */
  private recordHistory({ id, restoredState }: NavigationStart): void {
    this.restoreHistory(restoredState);
    this.history.pushState(id, this.router.currentNavigation()?.extras.state?.['options']);
  }

  private restoreHistory(state: RestoredState): void {
    if (state) {
      this.history.popState(state.navigationId);
    }
  }

  /** Emits an empty tree if loading has failed, and each tree that is loaded later. */
  private navigationTree(): Observable<NavItem[]> {
    return ensureLoaded(this.store.select(getNavigationState), () => this.store.dispatch(loadNavTree())).pipe(
      switchMap(() => this.store.select(getNavigationTree)),
      map((tree) => tree ?? []),
    );
  }

  /**
   * With a number but an empty tree nothing is dispatched, so the previous item stays until a
   * loaded tree leads here again. Without a number, item 0 is set and the title is reset, whatever
   * the tree holds.
   */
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
  // In a path '/12/bills/345/pdf', '12' and '345' pass the test and 345 is returned. A segment
  // such as 'a1' doesn't count, because it isn't made of digits only.
  const id = pathOf(address)
    .split('/')
    .filter((segment) => /^\d+$/.test(segment))
    .at(-1);
  return id === undefined ? undefined : Number(id);
}

/** Scrolls each virtual list, because one that was out of the document draws its rows only after a scroll. */
function redrawVirtualLists(): void {
  document.querySelectorAll('.cdk-virtual-scroll-viewport').forEach((viewport) => {
    viewport.scrollBy(1, 1);
    viewport.scrollBy(-1, -1);
  });
}
