import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';
import { ConfigGuard } from '@vesk-common/config/guards/config.guard';
import { ModuliGuard } from '@vesk-front/moduli/guards/moduli.guard';

/** The pages that exist apart from the navigation tree. Its nodes are put in front of them at start. */
export const routes: Routes = [
  {
    path: 'login',
    loadComponent: () =>
      import('./components/login-page/login-page.component').then((m) => m.LoginPageAppComponent),
    canActivate: [ModuliGuard, ConfigGuard],
  },
];

@NgModule({ imports: [RouterModule.forRoot(routes)], exports: [RouterModule] })
export class AppRoutingModule {}
