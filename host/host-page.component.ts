import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterLink, RouterOutlet } from '@angular/router';

/** A web page that shows pieces of the libraries one by one. */
@Component({
  selector: 'host-page',
  imports: [RouterLink, RouterOutlet],
  template: `
    <nav>
      <a routerLink="/modulo">Un modulo</a>
      <a routerLink="/grafici">Grafici</a>
    </nav>
    <main><router-outlet /></main>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
      overflow-y: auto;
    }

    nav {
      display: flex;
      gap: 24px;
      padding: 16px;
    }

    main {
      max-width: 1248px;
      margin: auto;
      padding: 0 16px 32px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HostPageComponent {}
