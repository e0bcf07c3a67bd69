/*
 * Renders the detail component with a fake HTTP service whose `query` and `post` are mocks, and
 * checks what the customer sees around a change of status. One test covers loading the configured
 * fields. The others share `open`, which selects user 42, chooses 'Non Attivo' and returns handles
 * for saving, selecting and reading the notices. The fake query reports another status once a post
 * was made, which lets the tests separate a lost answer from a lost change.
 */
import { TestBed } from '@angular/core/testing';
import { MatSnackBar } from '@angular/material/snack-bar';
import { Store, provideStore } from '@ngrx/store';
import { Observable, Subject, of, throwError } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { ChangedRecords } from '@vesk-common/graphql/changed-records';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { UseContatto } from '../../store/contatti.actions';
import { ContattiStore } from '../../store/contatti.store';
import { ContattiDetailComponent } from './contatto-detail.component';

const fails = (status: number) => throwError(() => ({ status }));

it('asks for the fields of the user when the page has given the configuration', async () => {
  // Returns the surname only if the query text asks for it, so the final check fails if the second
  // configuration leads to no new query.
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
  // A selected user alone is not enough to load; the configuration must be there too.
  expect(query).not.toHaveBeenCalled();
  for (const fieldRef of ['nome', 'cognome']) {
    fixture.componentRef.setInput('detailConfig', { fields: [{ fieldRef }] });
    await fixture.whenStable();
  }
  expect(fixture.nativeElement.textContent).toContain('Serra');
});

describe('the form for the status of a user', () => {
  // `answer` is the reply to the save, and `statusAfter` is the status that queries report once a
  // save was sent.
  const open = async (answer: Observable<unknown>, statusAfter = 'UN-1') => {
    const [told, post] = [vi.fn(), vi.fn((..._call: unknown[]) => answer)];
    const query = vi.fn((text: string): Observable<unknown> => {
      // The id is read from the query text, so the fake returns whichever user is selected at the
      // time.
      const idContatto = Number(/idContatto: (\d+)/.exec(text)?.[1]);
      const unifiedStatusCode = post.mock.calls.length ? statusAfter : 'UN-1';
      return of([{ idContatto, userOrigin: 'WEB', isValidating: false, unifiedStatusCode }]);
    });
    // Stands in for the cache: forgetting it announces changed records.
    const apollo = { forget: () => TestBed.inject(ChangedRecords).emit() };
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          auth: () => ({ user: { idContatto: 1 } }),
          contatti: createStateReducer(ContattiStore),
        }),
        { provide: AuthHttpService, useValue: { post, query, apollo } },
        { provide: MatSnackBar, useValue: { open: told } },
      ],
    });
    const select = (idContatto: number) => TestBed.inject(Store).dispatch(new UseContatto(idContatto, 'WEB'));
    select(42);
    const fixture = TestBed.createComponent(ContattiDetailComponent);
    fixture.componentRef.setInput('detailConfig', { fields: [] });
    fixture.componentRef.setInput('enableEditStatus', true);
    await fixture.whenStable();
    const page = fixture.nativeElement as HTMLElement;
    // Looked up on each call, since the form and its radio buttons can be replaced when another
    // user is read.
    const radios = () => [...page.querySelectorAll<HTMLInputElement>('[type=radio]')];
    const choose = (name: 'Attivo' | 'Non Attivo') => {
      radios()[name === 'Attivo' ? 0 : 1].click();
      TestBed.tick();
    };
    const isActive = () => radios()[0].checked;
    // Every test starts with an unsaved change, so a click on save sends the code '0'.
    choose('Non Attivo');
    const save = () => page.querySelector<HTMLElement>('qor-default-form-actions button')!;
    return {
      ...{ fixture, post, query, select, choose, isActive, save },
      told: () => told.mock.calls.map(([text]) => text),
    };
  };

  // The columns are the reply to the save, the status read afterwards and the expected notice. A
  // 404 counts as a refusal, while 0 and 500 leave the outcome open, and then the status that is
  // read back decides.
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
      save().click();
      await fixture.whenStable();
      expect(told()).toEqual([text]);
    },
  );

  it('can be saved again when the answer is lost', async () => {
    const { fixture, post, save, told } = await open(fails(0));
    save().click();
    await fixture.whenStable();
    expect(told()).toEqual(['Non sappiamo se lo stato è stato salvato']);
    // An unknown outcome must not lock the form: the second click sends a second post.
    save().click();
    expect(post).toHaveBeenCalledTimes(2);
  });

  it('waits with the change for a second user until the first one is saved', async () => {
    const answer = new Subject();
    const { fixture, post, select, choose, isActive, save } = await open(answer);
    save().click();
    // The second user is selected while the save for user 42 is still unanswered.
    select(43);
    await fixture.whenStable();
    choose('Non Attivo');
    expect(save().getAttribute('aria-disabled')).toBe('true');
    answer.next({});
    await fixture.whenStable();
    // The answer for user 42 enables the button again and leaves the choice for user 43 in place.
    expect([save().getAttribute('aria-disabled'), isActive()]).toEqual([null, false]);
    save().click();
    // The request must carry the id of the user now shown, not the one saved before.
    expect(post.mock.lastCall?.[1]).toEqual({ userOrigin: 'WEB', idContatto: 43, statusCode: '0' });
  });

  it('keeps a choice that is made before the saved status was read again', async () => {
    const { fixture, query, choose, isActive, save } = await open(of({}));
    // Holds back the answer of later queries, so that the choice below falls between the save and
    // the reading of the new status.
    const found = new Subject();
    query.mockReturnValue(found);
    save().click();
    TestBed.tick();
    choose('Attivo');
    found.next([{ idContatto: 42, userOrigin: 'WEB', isValidating: false, unifiedStatusCode: 'UN-0' }]);
    await fixture.whenStable();
    // The status read is 'UN-0', yet the customer's later choice of 'Attivo' stays.
    expect(isActive()).toBe(true);
  });
});
