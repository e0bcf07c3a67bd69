/*
 * Opens each dialog through the real MatDialog and checks it as a user meets it: it has an
 * accessible name, shows the expected buttons in order, and closes with the right result. A
 * separate test covers a result that is neither a success nor a failure.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MATERIAL_ANIMATIONS } from '@angular/material/core';
import { MatDialog } from '@angular/material/dialog';
import { firstValueFrom } from 'rxjs';
import { DeletionConfirmDialogComponent } from '@vesk-common/for-other-programs/deletion-confirm-dialog.component';
import { FileDownloadFailedErrorModalComponent } from '@vesk-common/file-download-failed/components/file-download-failed.component';
import { ErrorFeedbackDialogComponent } from './components/error-feedback-dialog/error-feedback-dialog.component';
import { SuccessFeedbackDialogComponent } from './components/success-feedback-dialog/success-feedback-dialog.component';

const told = { header: 'Errore', message: 'Riprova' };
/**
 * Only the captions are compared, so both links have to appear, whatever their address.
 */
const links = [
  { url: '/12', text: 'Forniture', color: '' },
  { url: 'javascript:alert(1)', text: 'Bollette', color: 'warn' },
];

const deletion = { title: 'Via?' };

it.each<[string, Type<unknown>, unknown, string[], string, unknown?]>([
  ['success', SuccessFeedbackDialogComponent, told, ['CHIUDI'], 'CHIUDI'],
  ['error', ErrorFeedbackDialogComponent, { ...told, links: [] }, ['CHIUDI'], 'CHIUDI'],
  ['links', ErrorFeedbackDialogComponent, { ...told, links }, ['Forniture', 'Bollette', 'CHIUDI'], 'CHIUDI'],
  ['failed download', FileDownloadFailedErrorModalComponent, undefined, ['Chiudi'], 'Chiudi'],
  [
    'deletion',
    DeletionConfirmDialogComponent,
    deletion,
    ['Rimuovi', 'Annulla'],
    'Rimuovi',
    { confirmed: true },
  ],
  ['no deletion', DeletionConfirmDialogComponent, deletion, ['Rimuovi', 'Annulla'], 'Annulla'],
])('dialog: %s', async (_, type, data, captions, pressed, result) => {
  TestBed.configureTestingModule({
    providers: [{ provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } }],
  });
  const dialog = TestBed.inject(MatDialog).open(type, { data });
  const closed = firstValueFrom(dialog.afterClosed());
  // Runs change detection, without which the content of the dialog would not be rendered yet.
  TestBed.tick();
  const container = document.querySelector('mat-dialog-container') as HTMLElement;
  // The title can reach the container's label after the tick, so the test waits for it.
  await vi.waitFor(() => expect(container.getAttribute('aria-labelledby')).toBeTruthy());

  const buttons = [...container.querySelectorAll<HTMLElement>('button, a')];
  expect(buttons.map(({ textContent }) => textContent?.trim())).toEqual(captions);
  // The position among the captions is also that of the button, as the check above has proved.
  buttons[captions.indexOf(pressed)].click();
  // Rows without a sixth entry expect undefined, the result of a dialog closed without a value.
  expect(await closed).toEqual(result);
});

it('a dialog shows an unknown result without the mark of a failure', () => {
  // The given mark has to win over the default of the error dialog.
  TestBed.inject(MatDialog).open(ErrorFeedbackDialogComponent, { data: { ...told, mark: 'info' } });
  TestBed.tick();
  expect(document.querySelector('zel-info-feedback-icon')?.textContent).toContain('Riprova');
});
