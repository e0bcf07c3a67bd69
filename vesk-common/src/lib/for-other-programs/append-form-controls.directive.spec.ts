import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { AppendFormControls, AppendFormControlsDirective } from './append-form-controls.directive';

@Component({ selector: 'app-guest', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class Guest {
  constructor() {
    inject(AppendFormControls).useFormFactory((initial) => ({
      nome: new FormControl('new'),
      note: new FormControl(JSON.stringify(initial)),
    }));
  }
}

@Component({
  imports: [AppendFormControlsDirective, Guest],
  template: '<div [appendFormControls]="form" [initialValue]="{ nome: \'Maria\' }"><app-guest /></div>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Host {
  readonly nome = new FormControl('Ada');
  readonly form = new FormGroup({ nome: this.nome });
}

it("adds a guest's controls to the form of its host and leaves those that are there", () => {
  const fixture = TestBed.createComponent(Host);
  fixture.detectChanges();
  const { form, nome } = fixture.componentInstance;
  expect(form.value).toEqual({ nome: 'Maria', note: '{"nome":"Maria"}' });
  expect(form.controls.nome).toBe(nome);
});
