import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterLink, RouterOutlet } from '@angular/router';
import { MobileFriendlyComponent } from '@vesk-front-root/start/public-api';

/** A web page that embeds the widgets, each at an address of its own. */
@Component({
  selector: 'host-page',
  imports: [MobileFriendlyComponent, RouterLink, RouterOutlet],
  template: `
    <nav>
      <a routerLink="/">Widget</a>
      <a routerLink="/pagina">Una pagina</a>
      <a routerLink="/modulo">Un modulo</a>
      <a routerLink="/grafici">Grafici</a>
      <a routerLink="/dettaglio">Un dettaglio</a>
    </nav>
    <zel-mobile-friendly />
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
      flex-wrap: wrap;
      gap: 8px 24px;
      max-width: 1248px;
      margin: auto;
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
