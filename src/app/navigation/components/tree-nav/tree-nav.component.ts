/*
 * Flattens the menu tree into rows, keeps the set of open ones and shows those that aren't hidden
 * or below a closed row. The data flows from the tree to `rows`, then to `open` and `shown`; only
 * `toggle` writes to it by hand. The open set holds row objects and not ids, so it must be rebuilt
 * whenever the rows are.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { Store } from '@ngrx/store';
import { FlatNode } from '../../models/nav-item';
import { injectMenuTree } from '../../services/menu-tree';
import { NavigationService } from '../../services/navigation.service';
import { getCurrentNavItemId } from '../../store/navigation.store';
import { TreeNavNodeComponent } from '../tree-nav-node/tree-nav-node.component';
import { SIGN_OUT_ENTRY, rowsOnPathTo, shownRows, toRows } from './menu-rows';

/** The side menu: the app's sections and the sign-out. */
@Component({
  selector: 'app-tree-nav',
  imports: [MatIcon, MatIconButton, TreeNavNodeComponent],
  templateUrl: './tree-nav.component.html',
  styleUrl: './tree-nav.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TreeNavComponent {
  readonly clickOnItem = output<FlatNode>();

  private readonly navigation = inject(NavigationService);
  private readonly currentId = inject(Store).selectSignal(getCurrentNavItemId);
  private readonly tree = injectMenuTree();

  private readonly rows = computed(() => {
    const tree = this.tree();
    // The sign-out is added as the last entry, and only once there is a tree, so it never stands
    // alone while the menu loads.
    return tree ? toRows([...this.navigation.getTreeHomeBottomItems(tree), SIGN_OUT_ENTRY]) : [];
  });

  /** Open down to the current page. What the customer opens or closes lasts until the menu or the page changes. */
  protected readonly open = linkedSignal<ReadonlySet<FlatNode>>(
    () => new Set(rowsOnPathTo(this.rows(), this.currentId())),
  );

  protected readonly shown = computed(() => shownRows(this.rows(), this.open()));

  /**
   * Builds a new set each time, because a signal compares by reference and wouldn't notice a
   * change inside the old one. Closing a row leaves the open rows below it in the set, so they are
   * open again when it is reopened.
   */
  protected toggle(row: FlatNode): void {
    this.open.update(
      (open) => new Set(open.has(row) ? [...open].filter((openRow) => openRow !== row) : [...open, row]),
    );
  }
}
