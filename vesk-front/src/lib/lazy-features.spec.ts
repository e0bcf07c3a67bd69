/*
 * Compares the places that know the widgets: the lazy features, which list them by element name,
 * the components and modules that pages import, and the table of guards. A widget or guard that is
 * changed in one place only makes a test fail.
 */
import { Type, reflectComponentType } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { SessionTestBed } from '@vesk-common/auth/testing/session-test-bed';
import { ContentComponent } from './common/components/content/content.component';
import { ElencoFattureComponent } from './fatturazione/components/elenco-fatture/elenco-fatture.component';
import { LAZY_FEATURES, loadWidget } from './lazy-features';
import { VeskFrontModule } from './vesk-front.module';
import { EntryComponents, LazyModules } from './widget-catalogue';
import { WidgetRouter } from './widget-router.module';
import { CustomerGuards } from './widgets.guards';

/**
 * A selector such as `zel-a, [zel-a]` gives `zel-a`.
 */
const elementOf = (selector: string) => selector.split(',')[0];
const nameOf = (widget: Type<unknown>) => elementOf(reflectComponentType(widget)!.selector);

describe('the widgets that pages draw by name', () => {
  it('are the same widgets that pages can import or load', async () => {
    const names = Object.values(LAZY_FEATURES).flatMap(({ widgets }) => Object.keys(widgets));
    const ofModules = LazyModules.flatMap(({ widgets }) => widgets.map(elementOf));
    // Sorted because the order doesn't matter, but a name that is listed twice on one side only is
    // still found.
    expect(names.sort()).toEqual([...EntryComponents.map(nameOf), ...ofModules].sort());
    for (const name of names) {
      // Finds a name that loads the component of another widget.
      expect(nameOf((await loadWidget(name))!.component)).toBe(name);
    }
  });

  it('have the same guards as on pages that import them', async () => {
    // Widgets without guards are left out, as `CustomerGuards` must have no rows for them.
    const guarded = Object.values(LAZY_FEATURES)
      .flatMap(({ widgets }) => Object.entries(widgets))
      .filter(([, guards]) => guards.length);
    const rows = CustomerGuards.map(({ component, canActivate }) => [nameOf(component), canActivate]);
    expect(Object.fromEntries(rows)).toEqual(Object.fromEntries(guarded));

    TestBed.configureTestingModule({ imports: [VeskFrontModule.forRoot()] });
    new SessionTestBed();
    // Asks the router itself, so the guards are run and not just compared.
    const mayShow = (widget: Type<unknown>) =>
      firstValueFrom(TestBed.inject(WidgetRouter).canActivateWidget(widget));
    expect(await mayShow(ElencoFattureComponent)).toBe(false);
    expect(await mayShow(ContentComponent)).toBe(true);
  });
});
