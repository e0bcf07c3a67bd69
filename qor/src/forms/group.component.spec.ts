import { TestBed } from '@angular/core/testing';
import { QorFormBuilder } from './form-builder';
import { QorGroup } from './group.component';
import { restoreWritten } from './form-state';
import { qorRenderStackedGroup } from './group-layout';

it('shows in each place of a field what is typed in one of them', async () => {
  const form = new QorFormBuilder();
  const fixture = TestBed.createComponent(QorGroup);
  const name = form.input(null, 'Nome');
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
    expect(shown[place]).toBe(input);
  };
  await type(0, 'An');
  await type(0, 'Anna');
  await type(1, 'Ada');
});

it('shows what was chosen as it was stored, where it is read and no longer offered', async () => {
  const form = new QorFormBuilder();
  const fixture = TestBed.createComponent(QorGroup);
  const codes = form.selectMultiple(['42121', '42100'], 'CAP', [{ value: '42121', label: 'Centro' }], {
    readonly: true,
  });
  fixture.componentRef.setInput('group', form.group({ codes }));
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelector('fieldset span')?.textContent?.trim()).toBe(
    'Centro,42100',
  );
});

it('shows the choice of a locked field, also where it is no longer offered', async () => {
  const form = new QorFormBuilder();
  const fixture = TestBed.createComponent(QorGroup);
  const mode = form.select('9', 'Incasso', [{ value: '1', label: 'Ricorrente' }], { disabled: true });
  fixture.componentRef.setInput('group', form.group({ mode }));
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelector('qor-select')?.textContent).toContain('9');
});

it('checks of a stored telephone number only what the customer has typed', async () => {
  const form = new QorFormBuilder();
  const fixture = TestBed.createComponent(QorGroup);
  const phone = form.phoneNumber(null, 'Telefono', { trustsStored: true });
  const group = form.group({ phone });
  fixture.componentRef.setInput('group', group);
  await fixture.whenStable();
  group.load({ phone: '0522 123456 int. 12' });
  expect(phone.valid).toBe(true);
  // As a page that was loaded anew finds it.
  restoreWritten(group, () => group.load({ phone: '0522 12' }));
  expect(phone.valid).toBe(false);
});
