import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { DatiCurveService } from './dati-curve.service';

it.each([
  [false, 1],
  [true, 5],
])('waits for a spreadsheet (for any number of sites: %s) for %i min', (massive, minutes) => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
    providers: provideMockServer(),
  });
  const server = TestBed.inject(HttpTestingController);
  const ended = vi.fn();
  const filters = { idConfig: 1, dal: new Date(), al: new Date(), idAnagrafica: [5], idSedi: [1], massive };
  TestBed.inject(DatiCurveService).downloadExcel(filters).subscribe(ended);
  server.expectOne(({ url }) => url.endsWith('/excel')).flush({ access_token: 'once' });
  vi.advanceTimersByTime(minutes * 60_000 - 1);
  expect(ended).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(ended).toHaveBeenCalledWith('failed');
  vi.useRealTimers();
});
