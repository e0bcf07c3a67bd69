/*
 * Resolves a menu row to an address, or runs an action that its link names. The row comes from the
 * parent as an input, and the address is looked up in the navigation tree of the store. Signing
 * out both informs the parent and dispatches to the store.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatRipple } from '@angular/material/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { FlatNode } from '../../models/nav-item';
import { NavigationService } from '../../services/navigation.service';
import { getNavigationTree } from '../../store/navigation.store';
import { VeskAppIconComponent } from '../icon/icon.component';

/** One entry of the side menu: a link to its page, or a button that runs its action. */
@Component({
  selector: 'app-tree-nav-node',
  imports: [MatRipple, NgTemplateOutlet, RouterLink, VeskAppIconComponent],
  templateUrl: './tree-nav-node.component.html',
  styleUrl: './tree-nav-node.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TreeNavNodeComponent {
  readonly node = input.required<FlatNode>();
  readonly clickOnItem = output<FlatNode>();

  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly tree = this.store.selectSignal(getNavigationTree);

  /**
   * A flat row doesn't contain its children, so the tree is passed along with it. While the tree
   * is missing, an empty one stands in.
   */
  protected readonly address = computed(() => this.navigation.getRootLink(this.tree() ?? [], this.node()));

  /** Actions for links of type "click", by the link's `id`. */
  private readonly actions: Partial<Record<string, () => void>> = {
    // The parent hears of the click before the sign-out starts to change the session.
    doLogout: () => {
      this.clickOnItem.emit(this.node());
      this.store.dispatch(new Logout(false));
    },
  };

  protected runAction(): void {
    // The link's `id` is the key, as with "doLogout" in the sign-out entry. An id without an
    // action does nothing.
    this.actions[this.node().link.id]?.();
  }
}
