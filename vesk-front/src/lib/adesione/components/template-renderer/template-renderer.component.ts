import { ChangeDetectionStrategy, Component, Injector, inject, input, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, filter, map, merge, of, switchMap } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { WindowRef } from '@qor/core/window-ref';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormActions } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { patchFrom } from '../../helpers/form-patch';
import { RenderStepError, RenderStepSuccess } from '../../stores/adesione-store/adesione.actions';
import { getStore, selectStateFn } from '../../stores/adesione-store/adesione.selectors';
import { buildAdesioneForm } from './builders/step-form';
import { TransferLookUp } from './transfer-look-up';

/** The function on `window` that shows developers a button to fill in the step. */
const MOCK_HOOK = '__zelk_enable_mock_buttons__';

/** The index of the step that must be built, or null. */
const selectStepToBuild = selectStateFn(({ config, ui }) =>
  config && ui.isInitializingForm ? ui.currentStepIdx : null,
);

/** Draws the current step of an enrollment, and copies each change of its form into the contract in the store. */
@Component({
  selector: 'zelk-template-renderer, [zelk-template-renderer]',
  imports: [MatButton, QorFormComponentDirective],
  providers: [TransferLookUp],
  template: `
    @if (hasMockButtons()) {
      <button matButton="filled" type="button" (click)="patchFormWithMock()">patchFormWithMock</button>
    }
    @if (form(); as form) {
      <div [qorFormComponent]="form" [qorFormComponentActions]="formActions()"></div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 24px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AdesioneTemplateRendererComponent extends ReactiveComponent {
  /** The actions of the buttons around the form. */
  readonly formActions = input<FormActions>({});

  readonly form = signal<QorFormGroup | null>(null);
  protected readonly hasMockButtons = signal(false);

  private readonly fb = inject(QorFormBuilder);
  private readonly injector = inject(Injector);
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(getStore);
  private readonly transfer = inject(TransferLookUp);

  constructor() {
    super();
    const changes$ = this.store.select(selectStepToBuild).pipe(
      filter((step) => step !== null),
      switchMap((step) => this.build(step)),
    );
    this.subscribe(changes$, (form) => {
      // While a form is locked, the contract in the store may already be that of another step.
      if (!form.locked()) {
        this.store.dispatch(patchFrom(form));
      }
    });
    const window = inject(WindowRef).nativeWindow;
    if (!Object.hasOwn(window, MOCK_HOOK)) {
      Object.assign(window, { [MOCK_HOOK]: () => this.hasMockButtons.set(true) });
    }
  }

  async patchFormWithMock(): Promise<void> {
    const { fillContrattoAdesioneForm } = await import('../../services/mock/fill-contratto-adesione-form');
    const idsOf = (group: string) =>
      Object.keys((this.form()?.get(group) as QorFormGroup | null)?.controls ?? {});
    this.form()?.patchValue(fillContrattoAdesioneForm(idsOf('downloads'), idsOf('downloadConfirms')));
  }

  /** Emits the form at once, because of its default values, and after each change. */
  private build(step: number): Observable<QorFormGroup> {
    const { config, model } = this.state();
    try {
      const form = buildAdesioneForm(config!, model, step, this.fb, this.injector);
      this.form.set(form);
      this.transfer.begin(form, model);
      this.store.dispatch(new RenderStepSuccess());
      return merge(form.valueChanges, of(null)).pipe(map(() => form));
    } catch (error) {
      console.error('There was an error during adesione form build');
      this.store.dispatch(new RenderStepError(error));
      return EMPTY;
    }
  }
}
