import { BrowserPlatformLocation, Location, LocationStrategy, PlatformLocation } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatDialog, MatDialogClose } from '@angular/material/dialog';
import { Subject } from 'rxjs';
import { DialogLocationStrategy, closeOnStepBack } from './dialog-location';
import { staysOpen } from './stays-open';

@Component({
  imports: [MatDialogClose],
  template: '<button mat-dialog-close type="button">Annulla</button>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Form {}

describe('a dialog that sends', () => {
  const open = () => {
    TestBed.configureTestingModule({
      providers: [
        { provide: PlatformLocation, useClass: BrowserPlatformLocation },
        { provide: LocationStrategy, useClass: DialogLocationStrategy },
      ],
    });
    const steps: unknown[] = [];
    // Records the steps back that reach the router.
    TestBed.inject(Location).subscribe(({ state }) => steps.push(state));
    history.replaceState('before', '');
    history.pushState('here', '');
    const dialog = TestBed.inject(MatDialog).open(Form);
    TestBed.tick();
    const answer = new Subject<string>();
    const ended = vi.fn();
    answer.pipe(staysOpen(dialog)).subscribe({ next: () => dialog.close(), error: ended });
    const isOpen = () => TestBed.inject(MatDialog).openDialogs.length === 1;
    return { dialog, answer, steps, ended, isOpen };
  };
  const step = () => new Promise((resolve) => setTimeout(resolve, 50));

  const WAYS: [string, () => unknown][] = [
    ['its own button', () => document.querySelector<HTMLElement>('[mat-dialog-close]')!.click()],
    ['Escape', () => document.body.dispatchEvent(new KeyboardEvent('keydown', { keyCode: 27 }))],
    ['a tap beside it', () => document.querySelector<HTMLElement>('.cdk-overlay-backdrop')!.click()],
    ['a step back', () => history.back()],
    ['two steps back', () => [history.back(), history.back()]],
  ];

  it.each(WAYS)('is not closed by %s before the answer', async (_way, leave) => {
    const { isOpen, answer, steps, dialog } = open();
    leave();
    await step();
    // The step forward takes a while on a busy machine.
    await vi.waitFor(() => expect([isOpen(), steps, history.state]).toEqual([true, [], 'here']), 5000);
    answer.next('saved');
    await new Promise((resolve) => dialog.afterClosed().subscribe(resolve));
    expect(isOpen()).toBe(false);
  });

  it.each(WAYS.slice(0, 4))('is closed by %s after a failure', async (_way, leave) => {
    const { answer, ended, dialog } = open();
    answer.error('refused');
    expect(ended).toHaveBeenCalled();
    const closed = new Promise((resolve) => dialog.afterClosed().subscribe(resolve));
    leave();
    await closed;
  });

  it('with `disableClose` is closed by a step back, but not by Escape or a tap beside it', async () => {
    const { answer, dialog, isOpen } = open();
    answer.error('refused');
    dialog.disableClose = true;
    closeOnStepBack(dialog);
    const closed = new Promise((resolve) => dialog.afterClosed().subscribe(resolve));
    WAYS[1][1]();
    WAYS[2][1]();
    await step();
    expect(isOpen()).toBe(true);
    history.back();
    await closed;
  });
});
