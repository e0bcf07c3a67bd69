import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  Injector,
  Type,
  inject,
  input,
  reflectComponentType,
  resource,
} from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import {
  getAuth,
  keepOpenedPage,
  LazyDialog,
  loadWidget,
  readLinkSelections,
  Serializr,
  tabStorage,
  WIDGETS_GUARDS,
  WidgetRouter,
} from '@vesk-front-root/start/public-api';
import { isWidget, needsSession } from './widgets';

/** True only in development. On a retailer's site, anybody could send a customer a link that sets inputs or texts. */
const TRUSTS_ADDRESS = location.hostname === 'localhost';

interface Shown {
  widget: Type<unknown>;
  inputs: Record<string, unknown>;
  note?: string;
}

/** Shows the widget that the address names: "/zel-elenco-fatture?inputs=%7B…%7D". */
@Component({
  selector: 'host-widget-page',
  imports: [NgComponentOutlet],
  template: `
    <h1>Widget</h1>
    @if (isWidget(name())) {
      <h2>{{ name() }}</h2>
    }
    @if (shown.error(); as error) {
      <p role="alert">{{ error.message }}</p>
    } @else if (shown.value(); as shown) {
      <ng-container *ngComponentOutlet="shown.widget; inputs: shown.inputs" />
      @if (shown.note) {
        <p>{{ shown.note }}</p>
      }
    }
  `,
  styles: `
    h1 {
      margin: 0;
      font: var(--mat-sys-label-small);
      color: var(--mat-sys-on-surface-variant);
    }

    h2 {
      margin-block: 0 16px;
      font: var(--mat-sys-title-medium);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WidgetPageComponent {
  readonly name = input.required<string>();
  /** The inputs of the widget, as JSON. */
  readonly inputs = input<string>();
  /** The data of a dialog, as JSON. */
  readonly data = input<string>();

  private readonly injector = inject(Injector);
  private readonly dialog = inject(LazyDialog);
  private readonly router = inject(Router);
  private readonly auth = inject(Store).selectSignal(getAuth);

  protected readonly isWidget = isWidget;
  protected readonly shown = resource({
    params: () => ({
      name: this.name(),
      ...(TRUSTS_ADDRESS && { inputs: this.inputs(), data: this.data() }),
    }),
    loader: async ({ params: { name, inputs, data } }): Promise<Shown | undefined> => {
      const guarded = await loadWidget(name);
      if (!guarded) {
        throw new Error(`Nessun widget si chiama ${TRUSTS_ADDRESS ? `"${name}"` : 'così'}.`);
      }
      const widget = guarded.component;
      // For addresses without inputs or data, such as links in e-mails. They pass through `readJson`, which reads dates.
      const sample = (await import('./samples')).SAMPLES[name];
      // The gateway's address back has no query, so the inputs are kept in the tab.
      const kept = `inputs ${name}`;
      const settings =
        readJson<Record<string, unknown>>(
          inputs ?? tabStorage.getItem(kept) ?? JSON.stringify(sample?.inputs),
        ) ?? {};
      if (inputs) {
        tabStorage.setItem(kept, inputs);
      }
      checkInputs(widget, settings);
      const isOpen = this.auth().user || !needsSession(name);
      const guards = { provide: WIDGETS_GUARDS, useValue: [guarded] };
      const router = Injector.create({ parent: this.injector, providers: [WidgetRouter, guards] }).get(
        WidgetRouter,
      );
      if (!isOpen || !(await firstValueFrom(router.canActivateWidget(widget, settings)))) {
        return this.signIn(name);
      }
      const dialogData = data ?? JSON.stringify(sample?.data);
      if (dialogData === undefined) {
        return { widget, inputs: settings, note: sample?.note };
      }
      const dialog = await this.dialog.open(async () => widget, { data: readJson(dialogData) });
      // Without the dialog, this page would be empty. The list of widgets opens at the link of this one.
      dialog.afterClosed().subscribe(() => this.router.navigate(['/'], { fragment: name, replaceUrl: true }));
      return undefined;
    },
  });

  /** Shows the sign-in form. After the sign-in, the page starts anew at this address. */
  private async signIn(name: string): Promise<Shown> {
    if (this.auth().user) {
      throw new Error(`"${name}" non può essere mostrato ora.`);
    }
    keepOpenedPage(location.href.split('#')[0], readLinkSelections(location.hash));
    return { widget: (await loadWidget('zel-login'))!.component, inputs: {} };
  }
}

function readJson<T>(text: string | undefined): T | undefined {
  try {
    return text === undefined ? undefined : Serializr.fromJson<T>(text, { strict: true });
  } catch {
    throw new Error(`Questo non è JSON: ${text}`);
  }
}

function checkInputs(widget: Type<unknown>, settings: object): void {
  const known = reflectComponentType(widget)?.inputs.map(({ templateName }) => templateName) ?? [];
  const unknown = Object.keys(settings).filter((name) => !known.includes(name));
  if (unknown.length) {
    throw new Error(`Il widget non ha questi input: ${unknown.join(', ')}. Ha: ${known.join(', ')}.`);
  }
}
