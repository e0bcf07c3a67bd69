/*
 * Turns the menu tree into links on tiles, each with a label, an icon and an address. The tiles
 * are computed from the tree, so they change with it.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatRipple } from '@angular/material/core';
import { MatIcon } from '@angular/material/icon';
import { RouterLink } from '@angular/router';
import { injectMenuTree } from '../../services/menu-tree';
import { NavigationService } from '../../services/navigation.service';

/** Tiles for the nodes that have a `homeIndex`. */
@Component({
  selector: 'app-home-nav',
  imports: [MatIcon, MatRipple, RouterLink],
  template: `
    <ul>
      @for (tile of tiles(); track tile.address) {
        <li>
          <a matRipple [routerLink]="tile.address">
            <mat-icon fontSet="material-icons-round">{{ tile.icon }}</mat-icon>
            {{ tile.label }}
          </a>
        </li>
      }
    </ul>
  `,
  styleUrl: './home-nav.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeNavComponent {
  private readonly navigation = inject(NavigationService);
  private readonly tree = injectMenuTree();

  /**
   * The template tracks tiles by address, so each tile needs an address of its own.
   */
  protected readonly tiles = computed(() => {
    // Until the tree is loaded there are no tiles.
    const tree = this.tree() ?? [];
    // `getRootLink` gets the whole tree, not just the chosen items, to work out an item's address.
    return this.navigation.getTreeHomeBottomItems(tree, 'homeIndex').map((item) => ({
      label: item.label,
      icon: item.icon,
      address: this.navigation.getRootLink(tree, item),
    }));
  });
}
