import { TestBed } from '@angular/core/testing';
import { MatSnackBar } from '@angular/material/snack-bar';
import { provideStore } from '@ngrx/store';
import { Observable, of, throwError } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { ContattiDetailComponent } from './contatto-detail.component';

const fails = (status: number) => throwError(() => ({ status }));

it('asks for the fields of the user when the page has given the configuration', async () => {
  const query = vi.fn((text: string) =>
    of([{ idContatto: 42, ...(text.includes('cognome') && { cognome: 'Serra' }) }]),
  );
  TestBed.configureTestingModule({
    providers: [
      provideStore({
        auth: () => ({ user: { idContatto: 1 } }),
        contatti: () => ({ idContatto: 42, userOrigin: 'WEB' }),
      }),
      { provide: AuthHttpService, useValue: { query } },
    ],
  });
  const fixture = TestBed.createComponent(ContattiDetailComponent);
  await fixture.whenStable();
  expect(query).not.toHaveBeenCalled();
  for (const fieldRef of ['nome', 'cognome']) {
    fixture.componentRef.setInput('detailConfig', { fields: [{ fieldRef }] });
    await fixture.whenStable();
  }
  expect(fixture.nativeElement.textContent).toContain('Serra');
});

describe('the form for the status of a user', () => {
  const open = async (answer: Observable<unknown>, statusAfter = 'UN-1') => {
    const [told, post] = [vi.fn(), vi.fn(() => answer)];
    const user = { idContatto: 42, userOrigin: 'WEB', isValidating: false };
    const http = {
      post,
      query: () => of([{ ...user, unifiedStatusCode: post.mock.calls.length ? statusAfter : 'UN-1' }]),
      apollo: { forget: async () => undefined },
    };
    TestBed.configureTestingModule({
      providers: [
        provideStore({ auth: () => ({ user: { idContatto: 1 } }), contatti: () => user }),
        { provide: AuthHttpService, useValue: http },
        { provide: MatSnackBar, useValue: { open: told } },
      ],
    });
    const fixture = TestBed.createComponent(ContattiDetailComponent);
    fixture.componentRef.setInput('detailConfig', { fields: [] });
    fixture.componentRef.setInput('enableEditStatus', true);
    await fixture.whenStable();
    const page = fixture.nativeElement as HTMLElement;
    page.querySelectorAll<HTMLElement>('[type=radio]')[1].click();
    await fixture.whenStable();
    const save = page.querySelector<HTMLElement>('qor-default-form-actions button')!;
    return { fixture, post, save, told: () => told.mock.calls.map(([text]) => text) };
  };

  it.each<[string, Observable<unknown>, string, string]>([
    ['is a success', of({}), 'UN-0', 'Salvato'],
    ['is a refusal', fails(404), 'UN-1', 'Errore nel salvataggio'],
    ['is lost, but the server has saved the status', fails(0), 'UN-0', 'Salvato'],
    [
      'is lost, and the server has the old status',
      fails(500),
      'UN-1',
      'Non sappiamo se lo stato è stato salvato',
    ],
  ])(
    'tells the customer whether the status was saved when the answer %s',
    async (_, answer, statusAfter, text) => {
      const { fixture, save, told } = await open(answer, statusAfter);
      save.click();
      await fixture.whenStable();
      expect(told()).toEqual([text]);
    },
  );

  it('can be saved again when the answer is lost', async () => {
    const { fixture, post, save, told } = await open(fails(0));
    save.click();
    await fixture.whenStable();
    expect(told()).toEqual(['Non sappiamo se lo stato è stato salvato']);
    save.click();
    expect(post).toHaveBeenCalledTimes(2);
  });
});
