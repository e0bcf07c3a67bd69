/*
 * Draws groups and single controls in the test bed and checks what the customer sees, focuses and
 * types. Fields come from `QorFormBuilder`, and the group goes to the component through
 * `setInput`. Drawing is asynchronous, so a test awaits `whenStable` before it reads or uses the
 * elements, and again after a change that alters them.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { BehaviorSubject, of } from 'rxjs';
import { QorControlRenderer } from './control-renderer';
import { goToFirstError } from './first-error';
import { QorFormBuilder } from './form-builder';
import { ControlOptions, OptionSource } from './form-control';
import { QorGroup } from './group.component';
import { restoreWritten } from './form-state';
import { qorRenderStackedGroup } from './group-layout';

it('shows a typed value in both places of a field', async () => {
  const form = new QorFormBuilder();
  const fixture = TestBed.createComponent(QorGroup);
  const name = form.input(null, 'Nome');
  // The layout names the control twice, so two inputs share one value.
  fixture.componentRef.setInput('group', form.group({ name }, qorRenderStackedGroup(['name', 'name'])));
  const inputs = async () => {
    await fixture.whenStable();
    return [...(fixture.nativeElement as HTMLElement).querySelectorAll('input')];
  };
  const type = async (place: number, text: string) => {
    const input = (await inputs())[place];
    input.focus();
    input.value = text;
    input.dispatchEvent(new Event('input'));
    const shown = await inputs();
    expect(shown.map(({ value }) => value)).toEqual([text, text]);
    expect(shown[place]).toBe(document.activeElement);
    // It must still be the same element: replacing the input while someone types would lose the
    // focus and the position of the caret.
    expect(shown[place]).toBe(input);
  };
  await type(0, 'An');
  await type(0, 'Anna');
  await type(1, 'Ada');
});

/**
 * The list knows just one of the two codes that the test below holds, so 42100 is the one without
 * a label.
 */
const CENTRE = [{ value: '42121', label: 'Centro' }];

it.each<[string, OptionSource, ControlOptions, string[]]>([
  ['that is read-only, as they were stored', CENTRE, { readonly: true }, ['Centro,42100']],
  ['that is disabled, as they were stored', CENTRE, { disabled: true }, ['Centro, 42100']],
  ['whose list lacks one, and says so', CENTRE, {}, ['Centro', 'Alcune scelte di prima non sono più']],
  ['whose list is loading', of(null), {}, ['Caricamento in corso…']],
  ['whose list failed', of(undefined), {}, ['Non siamo riusciti a caricare l’elenco, riprova']],
])('shows the choices of a field %s', async (_what, list, options, texts) => {
  const form = new QorFormBuilder();
  const fixture = TestBed.createComponent(QorGroup);
  // Read-only and disabled fields show the unknown code as it is stored, while an editable one
  // drops it and says so. A list of `null` counts as loading, and `undefined` as failed.
  const codes = form.selectMultiple(['42121', '42100'], 'CAP', list, options);
  fixture.componentRef.setInput('group', form.group({ codes }));
  await fixture.whenStable();
  for (const text of texts) {
    expect((fixture.nativeElement as HTMLElement).textContent).toContain(text);
  }
});

// The '--' empties the field, so it is offered only if the field is optional and `canBeEmptied` is
// not false.
it.each([
  [{}, ['--', 'Sì', 'No']],
  [{ required: true }, ['Sì', 'No']],
  [{ canBeEmptied: false }, ['Sì', 'No']],
])('offers in a select with the options %o: %o', async (options, offered) => {
  const form = new QorFormBuilder();
  const fixture = TestBed.createComponent(QorGroup);
  const items = ['Sì', 'No'].map((label) => ({ value: label, label }));
  fixture.componentRef.setInput(
    'group',
    form.group({ answer: form.select('Sì', 'Titolare', items, options) }),
  );
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  await fixture.whenStable();
  // The options open in an overlay outside the element of the fixture, so they are looked up in
  // the whole document.
  const shown = [...document.querySelectorAll('mat-option')].map(({ textContent }) => textContent?.trim());
  expect(shown).toEqual(offered);
});

it('focuses the number of a missing telephone number, not its prefix', async () => {
  const form = new QorFormBuilder();
  const fixture = TestBed.createComponent(QorGroup);
  const phone = form.phoneNumber(null, 'Cellulare', { required: true });
  fixture.componentRef.setInput('group', form.group({ phone }));
  phone.markAsTouched();
  await fixture.whenStable();
  goToFirstError(fixture.nativeElement, TestBed.inject(Injector));
  // Lets work that waits for the next render run before the focus is read. The type 'tel' tells
  // the number input from its prefix.
  TestBed.tick();
  expect(document.activeElement).toMatchObject({ type: 'tel' });
});

it('checks a telephone number that the customer has typed, but no stored one', async () => {
  const form = new QorFormBuilder();
  const fixture = TestBed.createComponent(QorGroup);
  const phone = form.phoneNumber(null, 'Telefono', { trustsStored: true });
  const group = form.group({ phone });
  fixture.componentRef.setInput('group', group);
  await fixture.whenStable();
  group.load({ phone: '0522 123456 int. 12' });
  expect(phone.valid).toBe(true);
  // After a reload the form gets its values back, and some come from the server.
  const isValidAfterReload = (number: string) => {
    // `restoreWritten` marks a field as dirty only if its value changes. The three numbers differ,
    // so each is checked like a typed one, although `load` alone would let it pass as stored.
    restoreWritten(group, () => group.load({ phone: number }));
    return phone.valid;
  };
  expect(['0522 123456/7', '+3905221', '+00'].map(isValidAfterReload)).toEqual([true, false, false]);
});

it('changes a telephone number only after the customer has typed', async () => {
  const form = new QorFormBuilder();
  const fixture = TestBed.createComponent(QorGroup);
  const phone = form.phoneNumber('0522 123456/7', 'Telefono');
  fixture.componentRef.setInput('group', form.group({ phone }));
  await fixture.whenStable();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  // Visiting the field without typing may mark it as touched but must not reformat the stored
  // number, whose '/7' would be at risk.
  input.focus();
  input.blur();
  expect([phone.value, phone.touched]).toEqual(['0522 123456/7', true]);
  // A typed prefix moves out of the input: the control gets the whole number without spaces, and
  // the input keeps the part after +44.
  input.value = '+44 7911 123456';
  input.dispatchEvent(new Event('input'));
  input.dispatchEvent(new Event('change'));
  expect([phone.value, input.value]).toEqual(['+447911123456', '7911123456']);
});

it('a field in a plain form group has its choices and its hint while it is drawn', async () => {
  const form = new QorFormBuilder();
  const choices = new BehaviorSubject(CENTRE);
  const code = form.radio('42121', 'CAP', () => choices, { hint: 'Il codice postale' });
  // A plain `FormGroup` knows nothing of the rules of its fields, so here the renderers have to
  // start and stop them.
  new FormGroup({ code });
  const [other, fixture] = [1, 2].map(() => TestBed.createComponent(QorControlRenderer));
  for (const { componentRef } of [other, fixture]) {
    componentRef.setInput('fieldControl', code);
  }
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent).toMatch(/Centro.*Il codice postale/s);
  code.setGroupReadonly(true);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent).toMatch(/CAP.*Centro/s);
  // Two renderers share the control. The first one to go must not end the subscription that the
  // other still needs, and the last one has to end it.
  other.destroy();
  expect(choices.observed).toBe(true);
  fixture.destroy();
  expect(choices.observed).toBe(false);
});
