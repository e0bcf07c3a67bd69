/*
 * Translates the navigation tree into router configuration. Nodes become nested routes whose path
 * segment is the node's id, so the addresses agree with those of `addressOf`. Apart from the root
 * node, they share one component and one list of guards.
 */
import { Route, Routes } from '@angular/router';
import { firstValueFrom, map } from 'rxjs';
import { ConfigGuard } from '@vesk-common/config/guards/config.guard';
import { ModuliGuard } from '@vesk-front/moduli/guards/moduli.guard';
import { AppAuthGuard } from '../guards/app-auth.guard';
import { ViewConfigsGuard } from '../visualization/guards/view-configs.guard';
import { ViewGroupsGuard } from '../visualization/guards/view-groups.guard';
import { NavigationGuard } from './guards/navigation.guard';
import { NavItem } from './models/nav-item';
import { NavigationService } from './services/navigation.service';

/** Routes for all nodes. Those of switched-off modules are missing only in menus. */
export function runtimeRoutesFactory(navService: NavigationService): Promise<Routes | null> {
  // Without arguments `getAll` doesn't filter, so nodes that menus leave out get routes too.
  return firstValueFrom(navService.getAll().pipe(map(createRoutes)));
}

/** One route for each node, nested like the tree. */
export function createRoutes(navItems: NavItem[] | null | undefined): Routes | null {
  // Null stays null, which lets the caller tell a missing tree from an empty one.
  return navItems?.map(createRoute) ?? null;
}

function createRoute({ ID, children, link }: NavItem): Route {
  const path = String(ID);
  // The home page itself is at `/`, so `/0` only redirects there.
  return link.type === 'root'
    ? { path, redirectTo: '/' }
    : {
        path,
        // Imported when a route is first opened, which keeps the component out of the initial
        // bundle.
        loadComponent: () =>
          import('../visualization/components/nav-item/nav-item.component').then((m) => m.NavItemComponent),
        canActivate: [
          AppAuthGuard,
          ModuliGuard,
          ConfigGuard,
          ViewGroupsGuard,
          ViewConfigsGuard,
          NavigationGuard,
        ],
        children: createRoutes(children) ?? undefined,
      };
}
