/*
 * Renders the page with two configurations, of which only the second names a request type, and
 * checks that only this one gets a button. Both HTTP services share one fake `get`, so the test
 * does not depend on which of them a request goes through.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideStore } from '@ngrx/store';
import { of } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { AddTicketPageComponent } from './add-ticket-page.component';

it.each([null, undefined])(
  'a request type whose settings are %o has no button, and the others have theirs',
  async (idMotiviReclamoConfigNavigation) => {
    const settings = {
      motiviReclamoConfigResource: { motiviReclamoConfig: {} },
      motiviReclamoConfigurable: {},
    };
    // Answers by address: one with "widget-configs" gets the list of two configurations, any other
    // the settings of a request type.
    const get = (address: string) =>
      of({
        data: address.includes('widget-configs')
          ? [
              { description: 'Bollette', idMotiviReclamoConfigNavigation },
              { buttonLabel: 'Scrivici', idMotiviReclamoConfigNavigation: { idMotiviReclamoConfig: 319 } },
            ]
          : settings,
      });
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        provideStore({ auth: () => ({ anagrafica: { idAnagrafica: 7 } }) }),
        { provide: AuthHttpService, useValue: { get } },
        { provide: HttpService, useValue: { get } },
      ],
    });
    const fixture = TestBed.createComponent(AddTicketPageComponent);
    fixture.componentRef.setInput('links', { storicoReclami: '/4/5' });
    // The link and the buttons are in the template only once the configurations have a value.
    await fixture.whenStable();
    const page = fixture.nativeElement as HTMLElement;
    expect(page.querySelector('a')?.textContent).toBe('Storico richieste');
    // "Bollette" has a description but no request type, so its button must be missing from this
    // list.
    expect([...page.querySelectorAll('button')].map(({ textContent }) => textContent?.trim())).toEqual([
      'Scrivici',
    ]);
  },
);
