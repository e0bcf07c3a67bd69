/*
 * Renders the plain and the yes-or-no editable item and checks the shown text, the pencil button
 * and the hint. `draw` creates either component with a field whose getter returns the given value,
 * and hands back the elements that the tests inspect.
 */
import { TestBed } from '@angular/core/testing';
import { DetailSourceField } from '../../models/detail-config';
import { VeskDetailBoolEditableItemComponent } from './vesk-detail-bool-editable-item.component';
import { VeskDetailEditableItemComponent } from './vesk-detail-editable-item.component';

function draw(
  type: typeof VeskDetailEditableItemComponent,
  value: unknown,
  more?: Partial<DetailSourceField>,
) {
  const fixture = TestBed.createComponent(type);
  const field = {
    fieldRef: 'email',
    prop: 'email',
    groupId: '',
    label: '<em>Email</em>',
    // Takes no account of the data set, which can therefore be an empty object.
    getterValue: () => value,
  };
  fixture.componentRef.setInput('field', { ...field, ...more });
  fixture.componentRef.setInput('dataSet', {});
  fixture.componentRef.setInput('hint', 'Da verificare');
  // The inputs must be set before this first run, because `ngOnInit` logs an error when `field` or
  // `dataSet` is missing.
  fixture.detectChanges();
  const host: HTMLElement = fixture.nativeElement;
  return {
    fixture,
    value: host.querySelector('.dalo-detail-card-item__value')!.firstChild!.textContent!.trim(),
    pencil: host.querySelector('button')!,
    hint: host.querySelector<HTMLElement>('.dalo-detail-card-item__hint')!,
  };
}

// The text is picked by `Number(value)`: ' ' becomes 0 and gives 'No', while 'true' becomes NaN
// and 2 has no entry, so both show nothing.
it.each([
  [true, 'Sì'],
  ['1', 'Sì'],
  [0, 'No'],
  [' ', 'No'],
  [null, 'Non specificato'],
  [undefined, 'Non specificato'],
  ['true', ''],
  [2, ''],
])('shows the value %j of a yes-or-no field as "%s"', (value, text) => {
  expect(draw(VeskDetailBoolEditableItemComponent, value).value).toBe(text);
});

it('runs `editFn` for editable fields only', () => {
  const editFn = vi.fn();
  const { pencil, value, hint, fixture } = draw(VeskDetailEditableItemComponent, 0, {
    editable: true,
    editFn,
  });
  expect(value).toBe('-');
  // The label contains `<em>` tags, which must not reach the accessible name.
  expect(pencil.getAttribute('aria-label')).toBe('Modifica Email');
  expect(hint.hidden).toBe(true);
  fixture.componentRef.setInput('hintHidden', false);
  fixture.detectChanges();
  expect(hint.hidden).toBe(false);

  pencil.click();
  // This field has an `editFn` but no `editable`, so its click must not add a second call.
  draw(VeskDetailEditableItemComponent, 0, { editFn }).pencil.click();
  expect(editFn).toHaveBeenCalledOnce();
});
