/*
 * Checks that a widget inside a form's element can add its own controls to that form through the
 * injected `AppendFormControls`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { AppendFormControls, AppendFormControlsDirective } from './append-form-controls.directive';

@Component({ selector: 'app-inner', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class InnerWidget {
  constructor() {
    // The factory receives the host's initial values; `note` stores them as text so that the test
    // can see them.
    inject(AppendFormControls).useFormFactory((initial) => ({
      nome: new FormControl('new'),
      note: new FormControl(JSON.stringify(initial)),
    }));
  }
}

@Component({
  imports: [AppendFormControlsDirective, InnerWidget],
  template: '<div [appendFormControls]="form" [initialValue]="{ nome: \'Maria\' }"><app-inner /></div>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Host {
  readonly nome = new FormControl('Ada');
  readonly form = new FormGroup({ nome: this.nome });
}

it('adds the controls of an inner widget to the form of its host, and keeps existing ones', () => {
  const fixture = TestBed.createComponent(Host);
  fixture.detectChanges();
  const { form, nome } = fixture.componentInstance;
  // The initial 'Maria' replaces the host's 'Ada', and the widget's 'new' is not used.
  expect(form.value).toEqual({ nome: 'Maria', note: '{"nome":"Maria"}' });
  // The host's control has to stay the same object, not just keep its name.
  expect(form.controls.nome).toBe(nome);
});
