/*
 * Runs the sender against a small in-memory request and records which saves reach the server.
 * `requestOf` sets the starting point: what is stored, which save is in doubt, and what a read
 * finds. A send first looks at the server if something is stored or in doubt, and then saves,
 * stops or accepts what has arrived. The tests check the recorded saves and whether a save is
 * still in doubt afterwards.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { signal } from '@angular/core';
import { Observable, defer, of, throwError } from 'rxjs';
import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import { Reclamo } from '@vesk-common/ticketing/models/reclamo';
import { UnsendableRequest } from '@vesk-common/ticketing/utils/stato-step';
import { LostSave, RequestSender, RequestSentBefore, sendFailure } from './request-sender';

const ID = 71;
const reclamo = (idstatoReclamo: number, idstep: number | null = null) =>
  ({ reclamo: { idreclamo: ID, idstatoReclamo, idstep } }) as { reclamo: Reclamo };
const DRAFT = reclamo(ReclamiStato.SalvatoWeb);
const SENT = reclamo(ReclamiStato.Aperto, 1);
const WAITS = reclamo(ReclamiStato.Aperto, 2);
/**
 * Code 0 stands for a call without an answer, which leaves the outcome open; 400 and 404 count as
 * refusals.
 */
const status = (code: number) => throwError(() => new HttpErrorResponse({ status: code }));

/** A request that says "Ciao", and what became of it. */
function requestOf(
  stored: typeof DRAFT | null,
  lostText: string | null,
  found: Observable<typeof DRAFT> | null = null,
  lostDraft = false,
  isMissingPaper = false,
) {
  const calls: string[] = [];
  // The sender compares this with `JSON.stringify(content())`, so the text has to be stringified
  // here too: `Ciao` matches what the form says, `Buongiorno` doesn't.
  const lost = signal<LostSave | undefined>(
    lostText === null ? undefined : { content: JSON.stringify(lostText), isDraft: lostDraft },
  );
  const known = signal(stored);
  const save = vi.fn((_id: number, _text: string, isDraft: boolean) => of(isDraft ? DRAFT : SENT));
  const sender = new RequestSender(
    {
      stored: known,
      lost,
      noteLost: (latest) => lost.set(latest),
      getId: () => of(ID),
      // A plain error is no refusal, so an unexpected look before the save makes the send fail.
      // After a refused save the sender swallows it and reports the refusal.
      read: () => found ?? throwError(() => new Error('nobody should ask')),
      content: () => 'Ciao',
      compare: ({ reclamo }) => ({
        isNews: reclamo.dettagli !== known()?.reclamo.dettagli,
        renewed: '',
        replaced: '',
        takeOver: () => {},
      }),
      save: (id, text, isDraft) => {
        // Read at the moment of the save: a draft found on the way has been kept by then, and
        // turns `create` into `update`.
        calls.push(`${known() ? 'update' : 'create'} ${isDraft ? 'draft' : 'final'}`);
        return save(id, text, isDraft);
      },
      // Has to store and clear together as the real request does, since the sender returns what is
      // stored at the end.
      keep: (now) => {
        known.set(now);
        lost.set(undefined);
      },
      lacksPapers: () => isMissingPaper,
    },
    null,
  );
  return { sender, calls, lost, save };
}

describe('a request on its way to the server', () => {
  it.each<[string, ReturnType<typeof requestOf>, string[]]>([
    ['a new one', requestOf(null, null), ['create final']],
    ['a draft that stands where it stood', requestOf(DRAFT, null, of(DRAFT)), ['update final']],
    ['one whose answer was lost, and that has arrived', requestOf(null, 'Ciao', of(SENT)), []],
    [
      'one whose answer was lost, and that never came',
      requestOf(null, 'Ciao', status(404)),
      ['create final'],
    ],
    ['one of which the draft has arrived', requestOf(null, 'Ciao', of(DRAFT), true), ['update final']],
    ['a step that has arrived', requestOf(WAITS, 'Ciao', of(SENT)), []],
  ])('goes there once: %s', async (_, { sender, calls, lost }, expected) => {
    await sender.send(false);
    expect(calls).toEqual(expected);
    expect(lost()).toBeUndefined();
  });

  it('has arrived once, though the call before was so slow that this one was refused', async () => {
    let looks = 0;
    // The first look gets 404, so the sender saves again. That save is refused, and the second
    // look finds the request. As it repeats the very content in doubt, this counts as success.
    const { sender, lost, save } = requestOf(
      null,
      'Ciao',
      defer(() => (looks++ ? of(SENT) : status(404))),
    );
    save.mockImplementation(() => status(400));
    expect(await sender.send(false)).toBe(SENT.reclamo);
    expect(lost()).toBeUndefined();
  });

  // The first case has a lost save with other content, the second has none at all. Neither matches
  // what the form says now, so a request that has moved on stops the send.
  it.each([
    ['changed after it had arrived', requestOf(null, 'Buongiorno', of(SENT))],
    ['sent from another device', requestOf(DRAFT, null, of(SENT))],
  ])('is not written over: %s', async (_, { sender, calls }) => {
    await expect(sender.send(false)).rejects.toBeInstanceOf(RequestSentBefore);
    expect(calls).toEqual([]);
  });

  it('is written over once the customer has seen what was changed elsewhere', async () => {
    const changed = { reclamo: { ...DRAFT.reclamo, dettagli: 'Buongiorno' } };
    const { sender, calls } = requestOf(DRAFT, null, of(changed));
    // Nobody was there to be told.
    await expect(sender.send(false)).rejects.toBeDefined();
    const failure: unknown = await sender.send(false).catch((failure) => failure);
    expect(calls).toEqual([]);
    // Telling the customer is what takes the change over: the found request becomes the stored
    // one, and the next comparison sees no news. This path touches neither the form nor the
    // fallback message, so empty objects will do.
    sendFailure(failure, {} as never, {} as never);
    await sender.send(false);
    expect(calls).toEqual(['update final']);
  });

  it('stays a draft while a paper is missing that was taken away elsewhere', async () => {
    // The check for papers comes just before the final save, so the failed send records nothing,
    // while a draft skips the check.
    const { sender, calls } = requestOf(DRAFT, null, of(DRAFT), false, true);
    await expect(sender.send(false)).rejects.toBeDefined();
    await sender.send(true);
    expect(calls).toEqual(['update draft']);
  });

  it('stays in doubt until somebody can look', async () => {
    const { sender, calls, lost } = requestOf(null, 'Ciao', status(0));
    await expect(sender.send(false)).rejects.toBeDefined();
    expect([calls, lost()?.content]).toEqual([[], '"Ciao"']);
  });

  // Throws at the call itself instead of returning a failing observable; the sender's `defer`
  // turns both into the same kind of failure.
  const refuseToSend = () => {
    throw new UnsendableRequest();
  };

  // The save is noted as lost before it starts. A refusal or an `UnsendableRequest` clears the
  // note, and silence leaves it for the next send to look into.
  it.each([
    ['without an answer', () => status(0), true],
    ['that was refused', () => status(400), false],
    ['that could not be written', refuseToSend, false],
  ])('may have arrived, or not, after a save %s', async (_, answer, isLost) => {
    const { sender, lost, save } = requestOf(null, null);
    save.mockImplementation(answer);
    await expect(sender.send(false)).rejects.toBeDefined();
    expect(lost() !== undefined).toBe(isLost);
  });
});
