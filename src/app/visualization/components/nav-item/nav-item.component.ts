import { ChangeDetectionStrategy, Component, ElementRef, OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import { QorGridService } from '@qor/grid/grid.service';
import { stateObservableValue } from '@vesk-common/state-utils';
import { pathOf } from '../../../layout/completed-path';
import { EVERY_UTILITY } from '../../../navigation/models/nav-item';
import { NavigationService } from '../../../navigation/services/navigation.service';
import { setCurrentTitle } from '../../../navigation/store/navigation.actions';
import { ViewComponent } from '../view/view.component';
import { ViewGroupComponent } from '../view-group/view-group.component';
import { rememberScroll } from './remember-scroll';

/**
 * The page of a node of the navigation tree. While the page of a child node is shown, the content of this one is taken
 * out of the document, but not destroyed. A list is therefore unchanged when the customer comes back from a detail.
 */
@Component({
  selector: 'app-nav-item',
  imports: [RouterOutlet, ViewComponent, ViewGroupComponent],
  templateUrl: './nav-item.component.html',
  styleUrl: './nav-item.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NavItemComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly grid = inject(QorGridService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');

  private readonly path = inject(ActivatedRoute).snapshot.pathFromRoot.flatMap(({ url }) => url.map(String));
  private readonly activatedUrl = `/${this.path.join('/')}`;
  private readonly node = stateObservableValue(
    inject(NavigationService).getNavItem(Number(this.path.at(-1))),
  );

  protected readonly link = this.node?.link ?? { type: '', id: '' };
  protected readonly showFornituraSelector = this.node?.showFornituraSelector ?? false;
  protected readonly fornituraUtilityConstraint = this.node?.fornituraUtilityConstraint ?? EVERY_UTILITY;

  private title = '';
  private restoreScroll?: () => void;

  constructor() {
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(({ url }) => this.showAt(url));
  }

  /** If a navigation opens both a page and its child page, the child is created only after the navigation has ended. */
  ngOnInit(): void {
    this.showAt(this.router.url);
  }

  protected setTitle(title: string): void {
    this.title = title;
    this.store.dispatch(setCurrentTitle({ currentTitle: title }));
  }

  private showAt(url: string): void {
    const visible = pathOf(url) === this.activatedUrl;
    const content = this.content().nativeElement;
    if (visible === (content.parentNode === this.page)) {
      return;
    }
    if (visible) {
      this.page.prepend(content);
      // Widgets have to measure their width again, because the phone may have been turned in the meantime.
      this.grid.SizeChanged.next();
      this.restoreScroll?.();
      this.setTitle(this.title);
    } else {
      this.restoreScroll = rememberScroll(content);
      content.remove();
    }
  }
}
