/*
 * Checks that the open table of sent consumption forecasts asks the server again after an upload.
 * The helper answers one query and waits until the file name is on the page; it runs once before
 * the upload and once after it.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { PrevisioniConsumoService } from '../../services/previsioni-consumo.service';
import { StoricoPrevisioniConsumoComponent } from './storico-previsioni-consumo.component';

it('the table shows a forecast that is sent while it is open', async () => {
  const auth = { user: { idAnagrafica: 1 }, anagrafica: { idAnagrafica: 1 } };
  const config = { loaded: true, config: { idTipoPrevisioneConsumo: 3 } };
  TestBed.configureTestingModule({
    imports: [StoreModule.forRoot({ auth: () => auth, config: () => config }), JwtModule.forRoot()],
    providers: [...provideMockServer()],
  });
  const fixture = TestBed.createComponent(StoricoPrevisioniConsumoComponent);
  fixture.componentRef.setInput('tableConfig', {
    columns: [{ fieldRef: 'originalFileName', largeView: 1, mediumView: 1, smallView: 1, xsmallView: 1 }],
    actions: [],
  });
  fixture.autoDetectChanges();
  const server = TestBed.inject(HttpTestingController);
  const asked = async (name: string) => {
    const calls = await vi.waitFor(() => {
      // Each attempt runs change detection, so that effects can send their request. A match takes
      // the request off the open list, so the second round can't find the first query again.
      TestBed.tick();
      const found = server.match(({ url }) => url.includes('graphql'));
      expect(found).toHaveLength(1);
      return found;
    });
    calls[0].flush([{ data: { previsioni: [{ iDPrevisione: 1, originalFileName: name }] } }]);
    await vi.waitFor(() => {
      TestBed.tick();
      expect(fixture.nativeElement.textContent).toContain(name);
    });
  };
  await asked('prima.xlsx');
  TestBed.inject(PrevisioniConsumoService)
    .uploadForecastText(1, { forecastText: '1', email: null }, 1, 9)
    .subscribe({ error: () => {} });
  // The upload fails here, and the list is still read again. The empty error handler above keeps
  // this failure from surfacing as an unhandled error.
  server.expectOne(({ url }) => url.endsWith('save-text')).flush({}, { status: 500, statusText: 'x' });
  await asked('dopo.xlsx');
});
