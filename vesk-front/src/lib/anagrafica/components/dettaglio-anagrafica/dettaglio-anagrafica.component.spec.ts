import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { defer, of, throwError } from 'rxjs';
import { AidService } from '@vesk-common/aid/providers/aid.service';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { AnaService } from '../../services/ana.service';
import { DettaglioAnagraficaComponent } from './dettaglio-anagrafica.component';

it('shows the record without its extra fields when the server refuses them, and asks once', async () => {
  const ask = vi.fn(() => throwError(() => ({ status: 403 })));
  TestBed.configureTestingModule({
    providers: [
      ...provideMockServer(),
      provideStore({
        auth: () => ({ anagrafica: { idAnagrafica: 1 } }),
        moduli: () => ({ loaded: true, moduli: { 'fen-hvx-x-053': true } }),
      }),
      { provide: AidService, useValue: { getConfigurations: () => defer(ask) } },
      { provide: AnaService, useValue: { get: () => of({ idanagrafica: 1, nome: 'Maria' }) } },
    ],
  });
  // Fakes only the timers of RxJS, because the page needs the others.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const fixture = TestBed.createComponent(DettaglioAnagraficaComponent);
  fixture.componentRef.setInput('detailConfig', { fields: [{ fieldRef: 'nome' }] });
  await fixture.whenStable();
  vi.advanceTimersByTime(20_000);
  vi.useRealTimers();
  expect(fixture.nativeElement.textContent).toContain('Maria');
  expect(ask).toHaveBeenCalledOnce();
});
