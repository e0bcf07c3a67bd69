import { HttpErrorResponse } from '@angular/common/http';
import { FormControl } from '@angular/forms';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Observable, Subject, firstValueFrom, of, throwError } from 'rxjs';
import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import { storeOpenForms } from '@vesk-common/storage/store-open-forms';
import { ForcedTicketIdState } from './models/forced-ticket-id-state';
import { RequestInForm } from './request-in-form';
import { isSent } from './request-state';
import { SendEnd } from './request-sender';
import { SendableForm, StoredRequest } from './sendable-form';
import { RequestKey } from './unsent-requests';

const ID = 71;
const stored = (idstatoReclamo: number, idstep: number | null = null) =>
  ({ reclamo: { idreclamo: ID, idstatoReclamo, idstep }, isUpdatable: true }) as StoredRequest;
const DRAFT = stored(ReclamiStato.SalvatoWeb);
const SENT = stored(ReclamiStato.Aperto, 1);
const NEW: RequestKey = { type: 'v2/19', start: '' };
const refuse = (status: number) => throwError(() => new HttpErrorResponse({ status }));

const open: Form[] = [];

/** A form with one field. */
class Form implements SendableForm {
  readonly calls: string[] = [];
  readonly field = new FormControl('', { nonNullable: true });
  readonly changes$ = this.field.valueChanges;
  readonly request = TestBed.runInInjectionContext(
    () => new RequestInForm(NEW, this.given, (known) => new ForcedTicketIdState(of(ID), known)),
  );
  found: Observable<StoredRequest> = refuse(404);
  answer: Observable<StoredRequest> | null = null;

  constructor(private readonly given: StoredRequest | null = null) {
    this.request.begin(this);
    open.push(this);
  }

  read() {
    return this.found;
  }
  save(_id: number, isDraft: boolean) {
    this.calls.push(`${this.request.stored() ? 'update' : 'create'} ${isDraft ? 'draft' : 'final'}`);
    return this.answer ?? of(isDraft ? DRAFT : SENT);
  }
  written() {
    return [this.field];
  }
  values() {
    return { text: this.field.value };
  }
  fill({ text }: { text: string }) {
    this.write(text);
  }

  write(text: string): this {
    this.field.markAsDirty();
    this.field.setValue(text);
    return this;
  }
}

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'info').mockImplementation(() => {});
  TestBed.configureTestingModule({
    providers: [provideStore({ auth: () => ({ user: { idContatto: 5 } }) })],
  });
});
afterEach(() => {
  open.splice(0).forEach(({ request }) => request.leave());
  vi.restoreAllMocks();
});

it.each<[string, StoredRequest | null, Observable<StoredRequest>, boolean, SendEnd, string[]]>([
  ['a new one', null, refuse(404), false, 'sent', ['create final']],
  ['a draft', DRAFT, of(DRAFT), false, 'sent', ['update final']],
  ['a draft that was sent elsewhere', DRAFT, of(SENT), true, 'alreadySent', []],
  ['a draft that was deleted elsewhere', DRAFT, refuse(404), false, 'gone', []],
  ['a draft that can not be read before', DRAFT, refuse(0), false, 'notSent', []],
  ['a draft that is missing in its ticket', DRAFT, of({} as StoredRequest), false, 'notSent', []],
])('sends %s', async (_, given, found, asDraft, end, calls) => {
  const form = new Form(given).write('Ciao');
  form.found = found;
  expect([await form.request.send(asDraft), form.calls]).toEqual([end, calls]);
});

it.each<[string, Observable<StoredRequest>, string, SendEnd, string[]]>([
  ['has arrived', of(SENT), 'Ciao', 'sent', []],
  ['has arrived before the words were changed', of(SENT), 'Buongiorno', 'alreadySent', []],
  ['has never arrived', refuse(404), 'Ciao', 'sent', ['create final']],
  ['is missing in the answer', throwError(() => new Error()), 'Ciao', 'sent', ['create final']],
  ['is missing in its ticket', of({} as StoredRequest), 'Ciao', 'sent', ['create final']],
  ['has arrived as a draft', of(DRAFT), 'Ciao', 'sent', ['update final']],
  ['may have arrived', refuse(0), 'Ciao', 'unknown', []],
])(
  'sending again after a lost answer creates no second request: the first one %s',
  async (_, found, text, end, calls) => {
    const first = new Form().write('Ciao');
    first.answer = refuse(0);
    expect(await first.request.send(false)).toBe('unknown');
    first.request.leave();

    const next = new Form();
    expect(next.field.value).toBe('Ciao');
    next.write(text).found = found;
    expect([await next.request.send(false), next.calls]).toEqual([end, calls]);
  },
);

it('does not ask the server for a request whose id was only reserved, for its files', async () => {
  const first = new Form().write('Ciao');
  await firstValueFrom(first.request.reservedId.ticketId$);
  first.request.leave();
  const next = new Form();
  next.found = refuse(500);
  expect([await next.request.send(false), next.calls]).toEqual(['sent', ['create final']]);
});

it('the next form of the same request begins with the unsent words', async () => {
  new Form().write('Ciao');
  storeOpenForms();
  const second = new Form();
  expect(second.field.value).toBe('Ciao');
  await second.request.send(true);
  expect(new Form().field.value).toBe('');

  second.write('Buongiorno').request.leave();
  expect(new Form().field.value).toBe('');
  expect(new Form(DRAFT).field.value).toBe('Buongiorno');
});

it('a new form does not continue a request that is being sent, and offers its text again if that fails', async () => {
  const first = new Form().write('Ciao');
  const answer = new Subject<StoredRequest>();
  first.answer = answer;
  const end = first.request.send(false);
  first.request.leave();
  expect(new Form().field.value).toBe('');

  await vi.waitFor(() => expect(answer.observed).toBe(true));
  answer.error(new HttpErrorResponse({ status: 400 }));
  expect(await end).toBe('notSent');
  expect(new Form().field.value).toBe('Ciao');
});

it.each<[SendEnd, Observable<StoredRequest>]>([
  ['alreadySent', of(SENT)],
  ['gone', refuse(404)],
])('words that came too late for a draft are sent as a new request: %s', async (end, found) => {
  const draft = new Form(DRAFT).write('Ciao');
  draft.found = found;
  expect(await draft.request.send(false)).toBe(end);
  draft.request.leave();
  const next = new Form();
  next.found = found;
  expect([next.field.value, await next.request.send(false), next.calls]).toEqual([
    'Ciao',
    'sent',
    ['create final'],
  ]);
});

it.each([undefined, null, 0])(
  'a saved draft is a draft that can still change, also if its state in the answer is %s',
  async (state) => {
    const form = new Form().write('Ciao');
    form.answer = of({ reclamo: { idreclamo: ID, idstatoReclamo: state } } as StoredRequest);
    expect(await form.request.send(true)).toBe('sent');
    expect([isSent(form.request.stored()), form.request.stored()?.isUpdatable]).toEqual([false, true]);
    form.write('Buongiorno').found = of(DRAFT);
    expect(await form.request.send(false)).toBe('sent');
    expect(isSent(form.request.stored())).toBe(true);
  },
);

it('after an answer without a request it is unknown whether the server has it', async () => {
  const form = new Form().write('Ciao');
  form.answer = of({} as StoredRequest);
  expect(await form.request.send(false)).toBe('unknown');
});

it('a refusal after a lost answer is a refusal, if the server has the draft', async () => {
  const form = new Form().write('Ciao');
  form.answer = refuse(0);
  expect(await form.request.send(false)).toBe('unknown');
  form.found = of(DRAFT);
  form.answer = refuse(400);
  expect(await form.request.send(false)).toBe('notSent');
});

it('a new request does not begin with the words of a stored one', () => {
  new Form(DRAFT).write('Ciao').request.leave();
  expect(new Form().field.value).toBe('');
  expect(new Form(DRAFT).field.value).toBe('Ciao');
});

it('unsent words are deleted after 30 days', () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  new Form().write('Ciao').request.leave();
  vi.setSystemTime(Date.now() + 31 * 86_400_000);
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [provideStore({ auth: () => ({ user: { idContatto: 5 } }) })],
  });
  expect(new Form().field.value).toBe('');
  expect(localStorage).toHaveLength(0);
  vi.useRealTimers();
});
