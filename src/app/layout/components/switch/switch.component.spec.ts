/*
 * Renders the layout switch with a real router and store, then checks which parts of the frame
 * appear for an address, a session and a layout. Each case goes through `open`, which builds a new
 * test module, so no state passes from one case to the next.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { StoreModule } from '@ngrx/store';
import { APP_CONFIG, LayoutType } from '@vesk-common/tokens/app-config.token';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { STORE_NAVIGATION, navigationReducer } from '../../../navigation/store/navigation.store';
import { SwitchComponent } from './switch.component';

/**
 * An empty page for every address, because only the frame around it matters here.
 */
@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class PageComponent {}

/**
 * A signed-in user with a selected customer record.
 */
const SESSION = { user: { idAnagrafica: 1, idContatto: 2 }, anagrafica: { idAnagrafica: 3 } };

async function open(address: string, layout?: string, auth: object = SESSION): Promise<HTMLElement> {
  TestBed.configureTestingModule({
    imports: [
      StoreModule.forRoot({
        // The reducers ignore actions, so the session and the supply stay fixed during a test.
        auth: () => auth,
        fornitura: () => ({ local: {}, global: {} }),
        moduli: () => ({}),
        [STORE_NAVIGATION]: navigationReducer,
      }),
    ],
    providers: [
      provideRouter([{ path: '**', component: PageComponent }]),
      { provide: APP_CONFIG, useValue: {} },
      { provide: ContrattiService, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(SwitchComponent);
  fixture.componentRef.setInput('layout', layout);
  // The frame settles once before the navigation and once after it, so the checks see the state
  // after a completed navigation.
  await fixture.whenStable();
  await TestBed.inject(Router).navigateByUrl(address);
  await fixture.whenStable();
  return fixture.nativeElement;
}

// Only the path decides. "/login" inside a query keeps the frame, and a query or fragment after
// "/login" doesn't bring it back.
it.each([
  ['/', 'app-toolbar app-bottom-nav', false],
  ['/offline', 'app-toolbar app-bottom-nav', false],
  ['/navigation', 'app-toolbar app-bottom-nav', true],
  ['/12/15?a=/login', 'app-toolbar app-bottom-nav', true],
  ['/login?state=1', '', false],
  ['/login#state=1', '', false],
])('%s has the frame "%s" and a back button: %s', async (address, parts, back) => {
  const frame = await open(address);
  // The names are joined in document order, so the expected text also fixes that the toolbar comes
  // before the bottom bar.
  const drawn = [...frame.querySelectorAll('app-toolbar, app-bottom-nav')];
  expect(drawn.map(({ tagName }) => tagName.toLowerCase()).join(' ')).toBe(parts);
  expect(frame.querySelector('[aria-label="Indietro"]') !== null).toBe(back);
});

it('the bottom bar is missing until a customer record is selected', async () => {
  // The session has a user but no `anagrafica`.
  const frame = await open('/offline', LayoutType.Android, { user: SESSION.user });
  expect(frame.querySelector('app-bottom-nav')).toBeNull();
});

// A missing layout falls back to Android. The match is exact, so "Android" with a capital letter
// draws no frame at all.
it.each([
  [undefined, '.android-app-container'],
  ['android', '.android-app-container'],
  ['ios', '.ios-app-container'],
  ['Android', undefined],
])('the layout "%s" draws %s', async (layout, container) => {
  const frame = await open('/', layout);
  expect(frame.querySelector('#app-container') !== null).toBe(container !== undefined);
  // The first condition skips the selector when no container is expected.
  expect(container === undefined || frame.querySelector(container) !== null).toBe(true);
});
