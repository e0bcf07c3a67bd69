/*
 * Checks `Sending` together with `zel-send-state` inside small host components: which state an
 * answer leads to, what the customer then reads, and what happens on cancel, on destroy and in a
 * dialog. `open` creates a fresh `Screen`, and its `send` runs a call with a shared `accepts` and
 * `done`, then waits until the view has settled. Calls either answer at once or are a `Subject`,
 * which keeps them running until the test answers.
 */
import { ApplicationRef, ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Observable, Subject, of, tap, throwError } from 'rxjs';
import { SendStateComponent } from './send-state.component';
import { SendOptions, Sending } from './sending';

interface Reply {
  updated?: boolean;
}

@Component({
  imports: [SendStateComponent],
  template: '<zel-send-state refusal="Non salvato" unknown="è salvato" [of]="sending" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Screen {
  readonly sending = new Sending();
}

/**
 * The failure replaces the form here, so a retry destroys `zel-send-state` along with the `div`
 * around it. The way to the submit button must therefore start from an ancestor that is still
 * connected.
 */
@Component({
  imports: [SendStateComponent],
  template: `
    @if (sending.hasFailed()) {
      <div><zel-send-state [of]="sending" /></div>
    } @else {
      <form>
        <input />
        <button type="submit">Invia</button>
      </form>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class LongForm {
  readonly sending = new Sending();
}

/**
 * A plain object with a status is enough: the cases below expect 400 to count as a refusal, 500
 * and 0 as no answer.
 */
const fails = (status: number) => throwError(() => ({ status }));

describe('what a component sends', () => {
  const open = () => {
    const fixture = TestBed.createComponent(Screen);
    const { sending } = fixture.componentInstance;
    const outcome = { accepts: (reply: Reply | null) => reply?.updated, done: vi.fn() };
    const send = async (call: Observable<Reply | null>, more?: SendOptions<Reply | null>) => {
      sending.run(call, { ...outcome, ...more });
      await fixture.whenStable();
    };
    return { fixture, sending, outcome, send, text: () => fixture.nativeElement.textContent as string };
  };

  // `accepts` reads `updated`: false becomes a failure with status 400 and ends as `refused`,
  // while a null reply gives undefined, becomes status 0 and ends as `unanswered`.
  it.each<[string, Observable<Reply | null>, string, string]>([
    ['says yes', of({ updated: true }), 'done', ''],
    ['says no', of({ updated: false }), 'refused', 'Non salvato'],
    ['is a refusal', fails(400), 'refused', 'Non salvato'],
    ['says nothing', of(null), 'unanswered', 'Non sappiamo se è salvato'],
    ['is a fault of the server', fails(500), 'unanswered', 'Non sappiamo se è salvato'],
    ['is lost', fails(0), 'unanswered', 'Non sappiamo se è salvato'],
  ])('claims only what the server has said, when its answer %s', async (_what, call, state, told) => {
    const { sending, outcome, send, text } = open();
    await send(call);
    expect(sending.state()).toBe(state);
    expect(outcome.done).toHaveBeenCalledTimes(state === 'done' ? 1 : 0);
    expect(text()).toContain(told);
    // The text of a refusal may show in that state alone, since an unknown result must not claim
    // that nothing was saved.
    expect(text().includes('Non salvato')).toBe(state === 'refused');
  });

  it('stays unsure after a try without an answer, whatever is refused later', async () => {
    const { sending, send, text } = open();
    await send(fails(0));
    await send(fails(400));
    expect(text()).toContain('Non sappiamo se');
    // A success clears the unknown outcome, so the same 400 that was shown as unsure before now
    // counts as a refusal.
    await send(of({ updated: true }));
    await send(fails(400));
    expect(sending.state()).toBe('refused');

    // `forget` clears it too, without any success in between.
    await send(fails(0));
    sending.forget();
    await send(fails(400));
    expect(sending.state()).toBe('refused');
  });

  it.each<[string, Observable<Reply | null>, string]>([
    ['there', of({ updated: true }), 'done'],
    ['not there', of(null), 'unanswered'],
    ['not to be asked for', fails(0), 'unanswered'],
  ])('looks for what got no answer, and finds it %s', async (_what, found, state) => {
    const { sending, outcome, send } = open();
    // Status 0 is no refusal, so `find` is asked. What it finds counts as the missing answer and
    // isn't passed through `accepts`; if it gives null or fails itself, the first failure stands.
    await send(fails(0), { find: () => found });
    expect(sending.state()).toBe(state);
    expect(outcome.done).toHaveBeenCalledTimes(state === 'done' ? 1 : 0);
  });

  it('starts no second call, and opens the form again when its fields show a refusal', async () => {
    const { sending, send, text } = open();
    const answer = new Subject<Reply>();
    await send(answer);
    const second = vi.fn();
    // Subscribing would call `second`, so its count shows whether the call was started at all.
    await send(new Observable(() => second()));
    expect([sending.state(), second.mock.calls.length]).toEqual(['running', 0]);
    // This one is dropped as well. Had it run, its null would have left the outcome unknown, and
    // the 400 below would end as `unanswered`.
    await send(of(null));
    answer.error({ status: 400 });
    expect(sending.state()).toBe('refused');
    // Returning true means that the fields show the refusal, so the state goes straight back to
    // `idle` and no message appears.
    await send(fails(400), { refused: () => true });
    expect([sending.state(), text()]).toEqual(['idle', '']);
  });

  it('leads back to the button that sends', async () => {
    const fixture = TestBed.createComponent(LongForm);
    // Only an element in the document can take the focus.
    document.body.append(fixture.nativeElement);
    fixture.componentInstance.sending.run(fails(400));
    await fixture.whenStable();
    fixture.nativeElement.querySelector('zel-send-state button').click();
    await fixture.whenStable();
    expect(document.activeElement?.textContent).toBe('Invia');
  });

  it('runs until it is cancelled', () => {
    const { sending } = open();
    const answer = new Subject<Reply>();
    const over = vi.fn();
    sending.run(answer).subscribe({ complete: over });
    sending.cancel();
    // Cancelling unsubscribes from the call, but the server may have got it, so the outcome is
    // unknown although the state is `idle`.
    expect([sending.state(), sending.isOutcomeUnknown(), answer.observed]).toEqual(['idle', true, false]);
    expect(over).toHaveBeenCalled();
  });

  it('completes the call after the customer has left, without telling the component', async () => {
    const { fixture, outcome, send } = open();
    const answer = new Subject<Reply>();
    const saved = vi.fn();
    // `tap` is part of the call, so it still runs after the component is destroyed; `done` hangs
    // on the component and doesn't.
    await send(answer.pipe(tap(saved)));
    fixture.destroy();
    answer.next({ updated: true });
    expect(saved).toHaveBeenCalledOnce();
    expect(outcome.done).not.toHaveBeenCalled();
  });

  it('holds the dialog around it, and sends nothing for a closed one', async () => {
    const dialog = TestBed.inject(MatDialog).open(Screen);
    const { sending } = dialog.componentInstance;
    const answer = new Subject<Reply>();
    const done = vi.fn(() => dialog.close());
    const over = vi.fn();
    // Without `accepts`, the reply `{}` below counts as success, and `done` then closes the
    // dialog.
    sending.run(answer, { done }).subscribe({ complete: over });
    dialog.close();
    // The `close` during the call had no effect.
    expect(TestBed.inject(MatDialog).openDialogs).toEqual([dialog]);
    answer.next({});
    expect(over).toHaveBeenCalled();
    await new Promise((resolve) => dialog.afterClosed().subscribe(resolve));
    // `answer` hasn't completed, so it would be observed again if this call were started.
    sending.run(answer, { done });
    expect(answer.observed).toBe(false);
  });

  it('offers to close its dialog only while the result is unknown', async () => {
    const dialog = TestBed.inject(MatDialog).open(Screen);
    const ways = async (call: Observable<Reply | null>) => {
      dialog.componentInstance.sending.run(call);
      // The dialog has no fixture, so the test waits for the whole application.
      await TestBed.inject(ApplicationRef).whenStable();
      return [...document.querySelectorAll<HTMLElement>('zel-send-state button')];
    };
    // The refusal has to come first: after the unanswered call, a 400 would also be shown as
    // unknown and offer both buttons.
    expect((await ways(fails(400))).map(({ textContent }) => textContent)).toEqual(['Riprova']);
    const [, close] = await ways(fails(0));
    const closed = new Promise((resolve) => dialog.afterClosed().subscribe(resolve));
    close.click();
    await closed;
  });
});
