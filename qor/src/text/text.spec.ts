import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { QorTextDirective } from './text.directive';

@Component({
  imports: [MatFormFieldModule, QorTextDirective, ReactiveFormsModule],
  template: `
    <mat-form-field appearance="outline">
      <mat-label>Username</mat-label>
      <input qorText [formControl]="control" />
      <mat-error>Inserisci un username</mat-error>
    </mat-form-field>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Host {
  readonly control = new FormControl('', Validators.required);
}

it('moves its label above a text, and shows no error before something was typed', async () => {
  const fixture = TestBed.createComponent(Host);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  const input = page.querySelector('input')!;
  const after = async (event?: Event) => {
    input.dispatchEvent(event ?? new Event('input'));
    await fixture.whenStable();
    return page.querySelector('.mdc-floating-label--float-above') !== null;
  };
  expect(page.querySelector('label')?.htmlFor).toBe(input.id);

  expect(await after(new Event('focus'))).toBe(true);
  expect(page.querySelector('mat-error')).toBeNull();
  expect(await after(new Event('blur'))).toBe(false);
  expect(page.querySelector('mat-error')).toBeNull();
  // Something was typed, and taken away again.
  await after();
  expect(input.getAttribute('aria-invalid')).toBe('true');
  expect(input.getAttribute('aria-describedby')).toBe(page.querySelector('mat-error')?.id);

  // What a password manager fills in is hidden at first.
  const autofill = Object.assign(new Event('animationstart'), {
    animationName: 'cdk-text-field-autofill-start',
  });
  expect(await after(autofill)).toBe(true);
  await after(Object.assign(new Event('animationstart'), { animationName: 'cdk-text-field-autofill-end' }));
  fixture.componentInstance.control.setValue('maria');
  await fixture.whenStable();
  expect(await after()).toBe(true);
  expect(page.querySelector('mat-error')).toBeNull();
});
