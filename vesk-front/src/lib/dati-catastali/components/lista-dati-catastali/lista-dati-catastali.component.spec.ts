/*
 * Renders the list with a stubbed SediService and checks which commands each row offers. The three
 * sites cover the cases: no declaration, one in state 0 and one in state 1. The row in state 0 is
 * then followed further: its link must carry the selected site in the address, and its edit button
 * must dispatch the site and the declaration to the store.
 */
import { TestBed } from '@angular/core/testing';
import { Store, provideStore } from '@ngrx/store';
import { of } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { Serializr } from '@vesk-common/page/serializr';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { ListaDatiCatastaliComponent } from './lista-dati-catastali.component';

const inRow = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };

it('offers details, a correction or a new declaration, depending on the state', async () => {
  // Dates both declarations in the current month, which rules out a new one for sites 42 and 43.
  const today = new Date();
  const get = vi.fn(() =>
    of([
      { idsede: 41, dichiarazioneCatastale: null },
      {
        idsede: 42,
        dichiarazioneCatastale: {
          iddichiarazione: 7,
          idstato: 0,
          stato: 'Da validare',
          dataDichiarazione: today,
        },
      },
      {
        idsede: 43,
        dichiarazioneCatastale: {
          iddichiarazione: 8,
          idstato: 1,
          stato: 'Validato',
          dataDichiarazione: today,
        },
      },
    ]),
  );
  const auth = { user: { idAnagrafica: 1 }, anagrafica: { idAnagrafica: 1 } };
  TestBed.configureTestingModule({
    providers: [
      provideStore({ auth: () => auth }),
      { provide: AuthHttpService, useValue: {} },
      { provide: SediService, useValue: { get } },
    ],
  });
  const fixture = TestBed.createComponent(ListaDatiCatastaliComponent);
  fixture.componentRef.setInput('tipiSede', [5, 6]);
  fixture.componentRef.setInput('tblConfig', {
    columns: [{ fieldRef: 'dichiarazioneCatastale', ...inRow }],
    actions: [
      { actionRef: 'gotodaticatastalidetail', link: '/dettaglio', ...inRow },
      { actionRef: 'gotodaticatastalinewedit', ...inRow },
    ],
  });
  await fixture.whenStable();
  // The state fields must be requested even though the only column is dichiarazioneCatastale.
  expect(get).toHaveBeenCalledWith([1], [5, 6], expect.arrayContaining(['dichiarazioneCatastale.idstato']));
  const page: HTMLElement = fixture.nativeElement;
  const rows = [...page.querySelectorAll('tbody tr')].map((row) =>
    [...row.querySelectorAll('a, button')].map((command) => command.textContent.trim()),
  );
  // Site 41 can only get a new declaration. Site 42 can be corrected because its state is 0, and
  // site 43 can only be viewed.
  expect(rows).toEqual([['aggiungi'], ['dettaglio', 'modifica'], ['dettaglio']]);
  expect(page.textContent).toContain('Mancante');

  const [address, payload] = page.querySelector('a')!.getAttribute('href')!.split('#vskdo=');
  expect(address).toBe('/dettaglio');
  const selected = { type: '[Fornitura] Use', fornitura: { idSede: 42 }, mode: 'local' };
  expect(Serializr.fromJson(payload, { b64: true, uri: true })).toEqual([selected]);
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  // The first button adds a declaration to site 41, so index 1 is the correction of site 42.
  page.querySelectorAll<HTMLElement>('zel-selection-link button')[1].click();
  expect(dispatch).toHaveBeenCalledWith(
    expect.objectContaining({ fornitura: { idDichiarazione: 7, idSede: 42 }, mode: 'local' }),
  );
});
