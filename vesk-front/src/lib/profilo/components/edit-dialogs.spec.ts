/*
 * Tests the dialogs for consents, contact channels and contact data as a customer uses them: by
 * pressing buttons and reading the text shown. `UserService` is replaced by mocks, while the forms
 * and the sending logic of the base classes run for real. Each test opens a dialog through `open`
 * and then compares the requests made with the value passed to `close`. In the tables, `undefined`
 * as the saved value means that no request is made and the dialog closes without a result.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { provideStore } from '@ngrx/store';
import { Observable, of, throwError } from 'rxjs';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { UserService } from '../services/user.service';
import { EditCanaliContattoProfiloComponent } from './edit-canali-contatto-profilo/edit-canali-contatto-profilo.component';
import { EditDialog } from './edit-dialog';
import { EditInfoProfiloComponent } from './edit-info-profilo/edit-info-profilo.component';
import { EditPrivacyProfiloComponent } from './edit-privacy-profilo/edit-privacy-profilo.component';

/**
 * Lives outside `open` and gets its answers in one test only; elsewhere the channels come with the
 * dialog's data.
 */
const getCanaliContatto = vi.fn<() => Observable<object[]>>();
/**
 * The order 10, 9, 2 is neither numeric (2, 9, 10) nor alphabetical (10, 2, 9), so a saved list
 * reveals which order a dialog uses.
 */
const canaliContatto = [
  { id: 10, description: 'SMS' },
  { id: 9, description: 'Email' },
  { id: 2, description: 'Posta' },
];

/**
 * Creates a dialog with fresh mocks whose default answer is a successful save. `data` is spread
 * after the default channels, so a test can replace them, even with `undefined`.
 */
function open(dialog: Type<unknown>, data: object) {
  const save = () => vi.fn<(request: object) => Observable<object | null>>(() => of({ updated: true }));
  const [updatePrivacy, updateInfoProfilo] = [save(), save()];
  const close = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: MAT_DIALOG_DATA, useValue: { canaliContatto, ...data } },
      { provide: MatDialogRef, useValue: { close } },
      { provide: UserService, useValue: { updatePrivacy, updateInfoProfilo } },
      { provide: LookupService, useValue: { getCanaliContatto } },
      provideStore({ config: () => ({}), moduli: () => ({}) }),
    ],
  });
  const fixture = TestBed.createComponent(dialog);
  fixture.detectChanges();
  const host: HTMLElement = fixture.nativeElement;
  const press = (text: string) => {
    // Compares the whole trimmed text of a button or checkbox label. If nothing matches, the click
    // throws and the test fails.
    [...host.querySelectorAll<HTMLElement>('button, label')]
      .find(({ textContent }) => textContent?.trim() === text)!
      .click();
    // Answers made with `of` and `throwError` arrive synchronously, so after this the page already
    // shows the outcome.
    fixture.detectChanges();
  };
  return { fixture, updatePrivacy, updateInfoProfilo, close, host, press };
}

const consent = (fieldRef: string, prop: string) => ({ fields: [{ fieldRef, prop, label: '' }] });
const marketing = consent('privacycommerciale', 'privacyCommerciale');
const thirdParties = consent('privacycommercialeterzi', 'privacyCommercialeTerzi');

// Agreeing to marketing also saves channels: all of them if none are stored, otherwise the stored
// ones. Refusing sets them to null. The consent for third parties leaves the channels out of the
// request.
it.each([
  [marketing, {}, 'SÌ', { privacyCommerciale: true, preferenzeCanaliContatto: '10,9,2' }],
  [
    marketing,
    { preferenzeCanaliContatto: '9' },
    'SÌ',
    { privacyCommerciale: true, preferenzeCanaliContatto: '9' },
  ],
  [marketing, { privacyCommerciale: true, preferenzeCanaliContatto: '9' }, 'SÌ', undefined],
  [
    marketing,
    { privacyCommerciale: true, preferenzeCanaliContatto: '9' },
    'NO',
    { privacyCommerciale: false, preferenzeCanaliContatto: null },
  ],
  [thirdParties, { preferenzeCanaliContatto: '9' }, 'NO', { privacyCommercialeTerzi: false }],
])('consent %j, stored data %j: the answer "%s" saves %j', (fields, dataSet, answer, saved) => {
  const { updatePrivacy, close, press } = open(EditPrivacyProfiloComponent, { ...fields, dataSet });
  press(answer);
  expect(updatePrivacy.mock.calls).toEqual(saved ? [[saved]] : []);
  // Without a saved value the expected calls are `[[]]`: one call with no arguments, not zero
  // calls.
  expect(close.mock.calls).toEqual([saved ? [saved] : []]);
});

it('a consent to marketing loads missing channels first, and is not saved when they fail to load', () => {
  // The explicit `undefined` overrides the channels that `open` supplies, which forces the dialog
  // to load them.
  const data = { ...marketing, dataSet: {}, canaliContatto: undefined };
  const { updatePrivacy, host, press } = open(EditPrivacyProfiloComponent, data);
  getCanaliContatto
    .mockReturnValueOnce(throwError(() => ({ status: 0 })))
    .mockReturnValue(of(canaliContatto));
  press('SÌ');
  expect(host.textContent).toContain('Il salvataggio non è andato a buon fine');
  expect(updatePrivacy).not.toHaveBeenCalled();
  // Retrying leads back to the question, so the answer has to be pressed again before anything is
  // saved.
  press('Riprova');
  press('SÌ');
  const request = { privacyCommerciale: true, preferenzeCanaliContatto: '10,9,2' };
  expect(updatePrivacy.mock.calls).toEqual([[request]]);
});

// Null and '' both start with every box ticked. In the last row 10 is ticked from the start and
// the tap adds 9, while 77 is dropped because no such channel is offered.
it.each([
  [null, [], '2,9,10'],
  ['', [], '2,9,10'],
  ['2,9,10', [], undefined],
  ['10,77', ['Email'], '9,10'],
])('stored channels "%s", taps on %j: saves "%s"', (preferenzeCanaliContatto, taps, saved) => {
  const dataSet = { preferenzeCanaliContatto };
  const dialog = open(EditCanaliContattoProfiloComponent, { save: true, dataSet });
  taps.forEach(dialog.press);
  dialog.press('Modifica');
  const request = { preferenzeCanaliContatto: saved };
  expect(dialog.updatePrivacy.mock.calls).toEqual(saved ? [[request]] : []);
  expect(dialog.close.mock.calls).toEqual([saved ? [request] : []]);
});

it('the channels dialog requires one channel, and returns it without a request when `save` is false', () => {
  const dataSet = { preferenzeCanaliContatto: '9' };
  const { press, close, updatePrivacy } = open(EditCanaliContattoProfiloComponent, { save: false, dataSet });
  // Unticks the only stored channel, so the next press of the submit button must do nothing.
  // Ticking 'Posta', id 2, makes the form valid again.
  press('Email');
  press('Modifica');
  expect(close).not.toHaveBeenCalled();
  press('Posta');
  press('Modifica');
  expect(close).toHaveBeenCalledExactlyOnceWith({ preferenzeCanaliContatto: '2' });
  expect(updatePrivacy).not.toHaveBeenCalled();
});

// A lost answer and an empty one leave the outcome unknown; only an explicit `updated: false`
// counts as a failed save.
it.each([
  ['is lost', throwError(() => ({ status: 0 })), 'Non sappiamo se la modifica è stata salvata'],
  ['is empty', of(null), 'Non sappiamo se la modifica è stata salvata'],
  ['is a refusal', of({ updated: false }), 'Il salvataggio non è andato a buon fine'],
])(
  'when the answer %s, the dialog tells the customer and keeps the ticked channels',
  (_what, answer, told) => {
    const dataSet = { preferenzeCanaliContatto: '9' };
    const dialog = open(EditCanaliContattoProfiloComponent, { save: true, dataSet });
    dialog.updatePrivacy.mockReturnValueOnce(answer);
    dialog.press('SMS');
    dialog.press('Modifica');
    expect(dialog.close).not.toHaveBeenCalled();
    expect(dialog.host.textContent).toContain(told);
    // Checks the opposite case as well: a dialog that does not know the outcome must not claim
    // that saving failed.
    expect(dialog.host.textContent?.includes('non è andato')).toBe(told.includes('non è andato'));
    // The bad answer was set for one request only, so the second attempt succeeds. The result
    // '9,10' without another tap on 'SMS' proves that the tick was kept.
    dialog.press('Riprova');
    dialog.press('Modifica');
    expect(dialog.close).toHaveBeenCalledExactlyOnceWith({ preferenzeCanaliContatto: '9,10' });
  },
);

it('after a lost answer the stored consent is sent again, because the server may have the new one', () => {
  const dialog = open(EditPrivacyProfiloComponent, {
    ...thirdParties,
    dataSet: { privacyCommercialeTerzi: false },
  });
  dialog.updatePrivacy.mockReturnValueOnce(throwError(() => ({ status: 500 })));
  dialog.press('SÌ');
  expect(dialog.host.textContent).toContain('Non sappiamo se la tua scelta è stata salvata');
  dialog.press('Riprova');
  dialog.press('NO');
  // The answer equals the stored `false`. Had the dialog trusted the stored data, it would have
  // closed without a value.
  expect(dialog.close).toHaveBeenCalledExactlyOnceWith({ privacyCommercialeTerzi: false });
});

it.each([
  [EditPrivacyProfiloComponent, { ...thirdParties, dataSet: { privacyCommercialeTerzi: false } }, 'NO'],
  [
    EditCanaliContattoProfiloComponent,
    { save: true, dataSet: { preferenzeCanaliContatto: '9' } },
    'Modifica',
  ],
])('unchanged data is sent only when it may be outdated: %o', (dialog, data, answer) => {
  for (const mayBeOutdated of [false, true]) {
    const { fixture, press, updatePrivacy } = open(dialog, data);
    // Can be set after opening because `isStored` reads it when the answer is given.
    (fixture.componentInstance as EditDialog<unknown>).mayBeOutdated = mayBeOutdated;
    press(answer);
    expect(updatePrivacy).toHaveBeenCalledTimes(mayBeOutdated ? 1 : 0);
    // The loop opens two dialogs in one test, and TestBed can't be configured again after a
    // component has been created unless it is reset.
    TestBed.resetTestingModule();
  }
});

describe('the dialog for contacts', () => {
  // Opens the dialog with one field, types as a customer would, leaves the field and submits.
  // `answer` is merged into a successful reply, so a test states only what was sent for
  // confirmation.
  const edit = async (fieldRef: string, value: string, typed: string, answer: object = {}) => {
    const fields = [{ fieldRef, prop: fieldRef, label: 'Contatto' }];
    const dialog = open(EditInfoProfiloComponent, { fields, dataSet: { [fieldRef]: value } });
    dialog.updateInfoProfilo.mockReturnValue(of({ updated: true, ...answer }));
    const input = dialog.host.querySelector('input')!;
    input.value = typed;
    input.dispatchEvent(new Event('input'));
    input.dispatchEvent(new Event('blur'));
    dialog.press('Modifica');
    await dialog.fixture.whenStable();
    return dialog;
  };
  const sent = { sent: true };

  // The result is an empty `request` although the server accepted the change, because the new
  // value does not count until it is confirmed. The dialog stays open until 'Chiudi' is pressed.
  it.each([
    ['email', 'a@b.it', { notifica: sent }, 'una mail che dovrai confermare'],
    ['cellulare', '3475128846', { otp: sent }, 'un SMS al nuovo numero'],
    ['email', 'a@b.it', { notifica: sent, otp: sent }, 'una mail e un SMS'],
  ])(
    'leaves a new %s out of the result until the customer has confirmed it',
    async (fieldRef, typed, answer, text) => {
      const { host, press, close } = await edit(fieldRef, '', typed, answer);
      expect(host.textContent).toContain(text);
      press('Chiudi');
      expect(close).toHaveBeenCalledExactlyOnceWith({ request: {}, hasValidation: true });
    },
  );

  // A number typed without a country code is saved with the Italian one and without spaces. A
  // stored number in the local format, left as it is, must not count as a change.
  it.each([
    ['telefono1', '', '0522 418207', '+390522418207'],
    ['telefono1', '333 1000101', '333 1000101', undefined],
    ['email', 'a@b.it', 'a@b.it', undefined],
  ])('%s was "%s", typed "%s": saves %s', async (fieldRef, value, typed, saved) => {
    const { updateInfoProfilo, close } = await edit(fieldRef, value, typed);
    const request = { [fieldRef]: saved };
    expect(updateInfoProfilo.mock.calls).toEqual(saved ? [[request]] : []);
    expect(close.mock.calls).toEqual([saved ? [{ request, hasValidation: false }] : []]);
  });
});
