import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';
import { ConfigGuard } from '@vesk-common/config/guards/config.guard';
import { ModuliGuard } from '@vesk-front/moduli/guards/moduli.guard';
import { LoginPageAppComponent } from './components/login-page/login-page.component';
import { OfflineComponent } from './components/offline/offline.component';
import { AppAuthGuard } from './guards/app-auth.guard';
import { NavigationGuard } from './navigation/guards/navigation.guard';
import { ViewConfigsGuard } from './visualization/guards/view-configs.guard';
import { ViewGroupsGuard } from './visualization/guards/view-groups.guard';

/** Pages that are no nodes of the navigation tree. The routes of its nodes are added before these at start. */
export const routes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('./components/home/home.component').then((m) => m.HomeComponent),
    canActivate: [AppAuthGuard, ModuliGuard, ConfigGuard, NavigationGuard, ViewConfigsGuard, ViewGroupsGuard],
  },
  {
    path: 'navigation',
    loadComponent: () =>
      import('./components/navigation-tree/navigation-tree.component').then((m) => m.NavigationTreeComponent),
    canActivate: [AppAuthGuard, ModuliGuard, NavigationGuard],
  },
  {
    path: 'select-anagrafica',
    loadComponent: () =>
      import('./components/select-anagrafica/select-anagrafica.component').then(
        (m) => m.SelectAnagraficaComponent,
      ),
    canActivate: [AppAuthGuard, ModuliGuard, NavigationGuard],
  },
  {
    path: 'login',
    // Part of the app's first scripts, because its form would show a fifth later if it were loaded separately.
    component: LoginPageAppComponent,
    canActivate: [ModuliGuard, ConfigGuard],
  },
  {
    path: 'signup',
    loadComponent: () => import('./components/signup/signup.component').then((m) => m.SignupComponent),
    canActivate: [ModuliGuard, ConfigGuard],
  },
  {
    path: 'offline',
    component: OfflineComponent,
  },
  { path: '**', redirectTo: '/' },
];

@NgModule({
  imports: [RouterModule.forRoot(routes, { scrollPositionRestoration: 'enabled' })],
  exports: [RouterModule],
})
export class AppRoutingModule {}
