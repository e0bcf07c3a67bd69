/*
 * Sends gestures through a fake shell to followBackGestures, and counts the calls that go back or
 * minimize the app. The counts add up over the whole test, so the order of its steps matters.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Subject } from 'rxjs';
import { isDialogOpen } from '@qor/dialog/dialog-location';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { followBackGestures } from './back-gestures';

@Component({ template: 'Nuova lettura', changeDetection: ChangeDetectionStrategy.OnPush })
class Form {}

it("Android's back gesture goes back or closes a dialog, and leaves the app on its first page and at the sign-in", async ({
  onTestFinished,
}) => {
  const backGesture$ = new Subject<boolean>();
  const minimize = vi.fn();
  // Replaced by an empty function, so that the test page itself doesn't navigate.
  const back = vi.spyOn(history, 'back').mockImplementation(() => undefined);
  followBackGestures({ backGesture$, minimize } as unknown as PhoneShell);
  backGesture$.next(true);
  expect([back.mock.calls.length, minimize.mock.calls.length]).toEqual([1, 0]);

  const dialog = TestBed.inject(MatDialog).open(Form);
  await vi.waitFor(() => expect(isDialogOpen()).toBe(true));
  backGesture$.next(false);
  // The dialog must be gone before the next gesture, which would otherwise find it still open and
  // not minimize the app.
  await new Promise((resolve) => dialog.afterClosed().subscribe(resolve));
  expect(minimize).not.toHaveBeenCalled();

  backGesture$.next(false);
  expect([back.mock.calls.length, minimize.mock.calls.length]).toEqual([1, 1]);

  const { href } = location;
  onTestFinished(() => history.replaceState(null, '', href));
  // The gesture says that going back is possible, yet on this path it minimizes the app.
  history.replaceState(null, '', '/login');
  backGesture$.next(true);
  expect([back.mock.calls.length, minimize.mock.calls.length]).toEqual([1, 2]);
});
