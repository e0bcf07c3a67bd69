import { ChangeDetectionStrategy, Component, afterNextRender } from '@angular/core';
import { addLinkActions } from '@vesk-front-root/start/public-api';
import { SAMPLES } from './samples';
import { WIDGETS } from './widgets';

/** All widgets by feature, each with a link that shows it with sample data. */
@Component({
  selector: 'host-widget-list',
  template: `
    <h1>Widget</h1>
    <p>
      Alcuni widget mostrano dati di Maria Bellincioni: per vederli, accedi come maria.bellincioni. Le
      dichiarazioni IVA sono di Giulia Conti (giulia.conti).
    </p>
    @for (feature of features; track feature.name) {
      <section>
        <h2>{{ feature.name }}</h2>
        <ul>
          @for (widget of feature.widgets; track widget.name) {
            <li>
              <a [id]="widget.name" [href]="widget.address">{{ widget.name }}</a>
            </li>
          }
        </ul>
      </section>
    }
  `,
  styles: `
    h1 {
      font: var(--mat-sys-title-large);
    }

    section {
      margin-block: 24px;
      padding: 20px 24px;
      border-radius: 24px;
      background: var(--mat-sys-surface);
    }

    h2 {
      margin: 0 0 12px;
      font: var(--mat-sys-title-medium);
    }

    ul {
      margin: 0;
      padding: 0;
      list-style: none;
      columns: 300px;
    }

    a {
      display: block;
      padding-block: 12px;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WidgetListComponent {
  protected readonly features = WIDGETS.map(({ feature, names }) => ({
    name: feature,
    widgets: names.map((name) => ({ name, address: addressOf(name) })),
  }));

  constructor() {
    // After a dialog, the address names its widget.
    afterNextRender(() =>
      document.getElementById(location.hash.slice(1))?.scrollIntoView({ block: 'center' }),
    );
  }
}

/** Full page loads, because the selections of an address are read only when a page starts. */
function addressOf(name: string): string {
  const { actions, address: own, note, ...parameters } = SAMPLES[name] ?? {};
  const query = new URLSearchParams(own);
  Object.entries(parameters).forEach(([key, value]) => query.set(key, JSON.stringify(value)));
  const address = `${name}?${query}`;
  return actions ? addLinkActions(address, ...actions) : address;
}
