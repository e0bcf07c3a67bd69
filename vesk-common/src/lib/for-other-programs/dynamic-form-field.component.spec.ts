/*
 * Tests the field inside a small page, where the page's control and the field's own control must
 * agree on value, errors and state. The tests change one side, by typing or through the form, run
 * change detection and then look at the other. The two fields share a form group, because the
 * rules of `power` read the value of `kind`.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { VeskCommonModule } from '../vesk-common.module';

/**
 * The rules are expressions over the group's values. A minimum of null means that there is none.
 */
const layout = {
  hint: 'In kW',
  hiddenFn: "formValue.kind == 'none'",
  minFn: "formValue.kind == 'large' ? 10 : null",
};

@Component({
  imports: [VeskCommonModule],
  template: `
    @if (isShown()) {
      <vesk-dynamic-form-field
        fieldName="power"
        placeholder="Potenza"
        dataType="int"
        [formControlRef]="form.controls.power"
        [choices]="false"
        [sortedChoices]="false"
        [customLayout]="layout"
      />
    }
    <vesk-dynamic-form-field
      fieldName="kind"
      placeholder="Tipo"
      [formControlRef]="form.controls.kind"
      [choices]="kinds()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PageComponent {
  readonly isShown = signal(true);
  /**
   * An empty object is still truthy, so the field is built as one with choices before any choice
   * exists.
   */
  readonly kinds = signal<Record<string, string>>({});
  readonly layout = JSON.stringify(layout);
  /**
   * The maximum comes from the page and the minimum from the layout, so the tests can see errors
   * of both sides.
   */
  readonly form = new FormGroup({
    power: new FormControl<number | null>(3, Validators.max(50)),
    kind: new FormControl<string | number | null>(null),
  });
}

it('edits and checks a control of a page as the server describes its field', () => {
  const fixture = TestBed.createComponent(PageComponent);
  const { form, isShown, kinds } = fixture.componentInstance;
  const { power, kind } = form.controls;
  const page: HTMLElement = fixture.nativeElement;
  const input = () => page.querySelector('input')!;
  // The blur marks the control as touched, without which Material draws no error.
  const type = (text: string) => {
    input().value = text;
    input().dispatchEvent(new Event('input'));
    input().dispatchEvent(new Event('blur'));
    fixture.detectChanges();
  };
  fixture.detectChanges();
  expect([input().value, page.querySelector('mat-hint')?.textContent.trim()]).toEqual(['3', 'In kW']);
  // Joining the two controls must not count as an edit.
  expect([form.pristine, form.untouched, form.valid]).toEqual([true, true, true]);

  // The comma is read as a decimal sign. The value reaches the page's control although it breaks
  // the integer rule.
  type('5,5');
  expect([power.value, power.errors, power.dirty, power.touched]).toEqual([
    5.5,
    { notInteger: true },
    true,
    true,
  ]);
  expect(page.querySelector('mat-error')?.textContent).not.toBe('');
  type('60');
  expect(page.querySelectorAll('.mat-form-field-invalid')).toHaveLength(1);
  expect(power.errors).toEqual({ max: { max: 50, actual: 60 } });

  power.setValue(5);
  fixture.detectChanges();
  expect([input().value, form.valid]).toEqual(['5', true]);
  // Only `kind` changes, but `power` is checked again: 5 is below the new minimum of 10.
  kind.setValue('large');
  expect([power.errors, form.valid]).toEqual([{ lessThanMin: { min: 10 } }, false]);
  kinds.set({ large: 'Grande', none: 'Nessuno' });
  fixture.detectChanges();
  expect(page.querySelector('qor-select')?.textContent).toContain('Grande');

  // The control is checked also while the page doesn't show its field.
  isShown.set(false);
  fixture.detectChanges();
  // The minimum is still 10, so 12 passes and 9 fails without a visible field.
  power.setValue(12);
  expect(form.valid).toBe(true);
  power.setValue(9);
  expect(form.valid).toBe(false);
  // A new component takes over the control, stops the former field and starts with the current
  // value.
  isShown.set(true);
  fixture.detectChanges();
  expect(input().value).toBe('9');

  // For 'none' the field is hidden and has no minimum, but its value 9 stays in the form.
  kind.setValue('none');
  fixture.detectChanges();
  expect([page.querySelectorAll('input').length, form.valid, form.value.power]).toEqual([0, true, 9]);
  kind.setValue('large');
  fixture.detectChanges();
  expect([input().value, form.valid]).toEqual(['9', false]);
});

it('shows errors that the page sets on its control', () => {
  const fixture = TestBed.createComponent(PageComponent);
  const { form, kinds } = fixture.componentInstance;
  kinds.set({ large: 'Grande' });
  const { power, kind } = form.controls;
  const page: HTMLElement = fixture.nativeElement;
  // Applies a change and tells whether a field of the page is drawn as invalid.
  const drawn = (change: () => void) => {
    change();
    fixture.detectChanges();
    return page.querySelector('vesk-dynamic-form-field .mat-form-field-invalid') !== null;
  };
  // Touching comes first, so that later errors are drawn. The value 3 breaks no rule yet.
  expect(drawn(() => form.markAllAsTouched())).toBe(false);
  expect(drawn(() => power.setErrors({ wrong: true }))).toBe(true);
  expect(drawn(() => power.setErrors(null))).toBe(false);

  power.addValidators(Validators.min(4));
  // Adding a validator checks nothing by itself. This call does, and 3 is below 4.
  expect(drawn(() => power.updateValueAndValidity())).toBe(true);
  expect(drawn(() => kind.setValue('large'))).toBe(true);
  // The errors of the page's validator and of the layout's rule stand side by side.
  expect(power.errors).toEqual({ min: { min: 4, actual: 3 }, lessThanMin: { min: 10 } });
  expect(drawn(() => power.setValue(12))).toBe(false);
  expect(form.valid).toBe(true);

  // The mark follows validators added later, because the field's description looks them up through
  // a getter.
  const isMarked = () => page.querySelector('input')?.required;
  expect(isMarked()).toBe(false);
  power.addValidators(Validators.required);
  expect(drawn(() => power.setValue(null))).toBe(true);
  expect(isMarked()).toBe(true);
  power.removeValidators(Validators.required);
  // An empty value breaks neither minimum, so no error is left once `required` is gone.
  expect(drawn(() => power.updateValueAndValidity())).toBe(false);
  expect([isMarked(), power.errors]).toEqual([false, null]);
});

it('shows the choice of a stored number, also if the choices come late, and leaves the form clean', async () => {
  const fixture = TestBed.createComponent(PageComponent);
  const { form, kinds } = fixture.componentInstance;
  // Choices reach the field through an observable made from a signal, so the test waits until the
  // page has settled.
  const shown = async () => {
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).querySelector('qor-select')?.textContent;
  };
  // The stored value is the number 0, while the keys of the choices are strings.
  form.patchValue({ kind: 0 });
  await shown();
  kinds.set({ 1: 'Sì', 0: 'No' });
  expect(await shown()).toContain('No');
  form.patchValue({ kind: 1 });
  expect(await shown()).toContain('Sì');
  // The value stays a number. The form stays clean because the field takes values from the page
  // without emitting a change, which would mark the page's control as dirty.
  expect([form.value.kind, form.dirty]).toEqual([1, false]);
});
