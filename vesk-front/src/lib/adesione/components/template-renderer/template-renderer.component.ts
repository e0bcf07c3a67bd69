import { ChangeDetectionStrategy, Component, Injector, inject, input, signal } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Actions } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, debounceTime, filter, map, merge, of, switchMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { WindowRef } from '@qor/core/window-ref';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormActions } from '@qor/forms/form-context';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { patchFrom } from '../../helpers/form-patch';
import { isTransfer } from '../../helpers/is-transfer';
import {
  LoadVoltureData,
  RenderStepError,
  RenderStepSuccess,
  RetrieveVoltureData,
  VoltureFormValues,
} from '../../stores/adesione-store/adesione.actions';
import { ContrattoAdesione } from '../../stores/adesione-store/adesione.models';
import {
  getStore,
  observeAdesioneModelValue,
  selectStateFn,
} from '../../stores/adesione-store/adesione.selectors';
import { followValues } from './builders/follow-contract';
import { buildAdesioneForm } from './builders/step-form';

/** So long the fields by which a supply is found have to stand. */
const VOLTURE_PAUSE = 500;
/** On the window, for developers: offers to fill the step in. */
const MOCK_HOOK = '__zelk_enable_mock_buttons__';

/** By which the server finds a supply. */
const pointOf = ({ EE, GAS }: ContrattoAdesione) => (EE ? EE['Pod'] : GAS?.['Pdr']);

/** Null while none waits to be built. */
const selectStepToBuild = selectStateFn(({ config, ui }) =>
  config && ui.isInitializingForm ? ui.currentStepIdx : null,
);

/** Draws the current step of an enrollment. The contract in the store holds at any time what the form holds. */
@Component({
  selector: 'zelk-template-renderer, [zelk-template-renderer]',
  imports: [MatButton, QorFormComponentDirective],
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
  /** What the buttons around the form do with it. */
  readonly formActions = input<FormActions>({});

  readonly form = signal<QorFormGroup | null>(null);
  protected readonly hasMockButtons = signal(false);

  private readonly actions = inject(Actions);
  private readonly fb = inject(QorFormBuilder);
  private readonly injector = inject(Injector);
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(getStore);
  /** What the form began with. The customer may have corrected what was known of that supply. */
  private begun: ContrattoAdesione = {};
  /** What the server has said of the supply that was looked up last. */
  private readonly filledIn: ContrattoAdesione[] = [];
  private lookedUp?: string | null;

  constructor() {
    super();
    const changes$ = this.store.select(selectStepToBuild).pipe(
      filter((step) => step !== null),
      switchMap((step) => this.build(step)),
    );
    this.subscribe(changes$, (form) => {
      // While the customer is on the way to another step, the contract is no longer that of this form.
      if (!form.locked()) {
        this.store.dispatch(patchFrom(form));
      }
    });
    this.followTransfer();
    const window = inject(WindowRef).nativeWindow;
    if (!Object.hasOwn(window, MOCK_HOOK)) {
      Object.assign(window, { [MOCK_HOOK]: () => this.hasMockButtons.set(true) });
    }
  }

  async patchFormWithMock(): Promise<void> {
    const { fillContrattoAdesioneForm } = await import('../../services/mock/fill-contratto-adesione-form');
    const idsOf = (group: string) =>
      Object.keys((this.form()?.get(group) as QorFormGroup | null)?.controls ?? {});
    this.patch(fillContrattoAdesioneForm(idsOf('downloads'), idsOf('downloadConfirms')));
  }

  /** Tells the form at once, for what it begins with, and whenever it changes. */
  private build(step: number): Observable<QorFormGroup> {
    const { config, model } = this.state();
    try {
      const form = buildAdesioneForm(config!, step, this.fb, this.injector);
      this.form.set(form);
      this.begun = model;
      this.patch(model);
      // A supply that is taken over has an address of its own, unless the customer has said otherwise.
      if (isTransfer(model) && !model.CoincidenzaSedi?.['pdp1']) {
        this.controlOf('CoincidenzaSedi.pdp1')?.setValue('X');
      }
      this.store.dispatch(new RenderStepSuccess());
      return merge(form.valueChanges, of(null)).pipe(map(() => form));
    } catch (error) {
      console.error('There was an error during adesione form build');
      this.store.dispatch(new RenderStepError(error));
      return EMPTY;
    }
  }

  private patch(model: ContrattoAdesione): void {
    this.form()?.patchValue(model);
  }

  /** What the customer has typed stays, as long as it can be changed. */
  private fillIn(model: ContrattoAdesione): void {
    if (pointOf(this.begun) !== pointOf(this.state().model)) {
      this.begun = {};
    }
    const isOpen = (entity: string, field: string) => {
      const control = this.controlOf(`${entity}.${field}`) as QorFormControl | null;
      const said = this.begun[entity]?.[field] ?? null;
      const isKept = said !== null && control?.value === said;
      return !(control?.dirty || isKept) || control.readonly();
    };
    const open = Object.entries(model).map(([entity, values]) => [
      entity,
      Object.fromEntries(Object.entries(values ?? {}).filter(([field]) => isOpen(entity, field))),
    ]);
    const known = Object.fromEntries(open);
    this.filledIn.push(known);
    this.patch(known);
  }

  /** The server may not know the next supply. */
  private lookUp(request: RetrieveVoltureData): void {
    const { pdp } = request.formValues;
    if (pdp !== this.lookedUp) {
      this.lookedUp = pdp;
      this.filledIn.splice(0).forEach((known) => this.takeBack(known));
    }
    this.store.dispatch(request);
  }

  private takeBack(known: ContrattoAdesione): void {
    const { settings } = this.state().config!.template;
    for (const [entity, values] of Object.entries(known)) {
      for (const [field, value] of Object.entries(values ?? {})) {
        const control = this.controlOf(`${entity}.${field}`);
        if (control && control.value === value) {
          control.setValue(settings[entity]?.[field]?.defaultValue ?? null);
        }
      }
    }
  }

  /** What the server knows of a supply that is taken over is filled in. */
  private followTransfer(): void {
    const values$ = followValues(this.store, {
      cfisc: ({ model }) => model.Volturato?.CFisc,
      piva: ({ model }) => model.Volturato?.Piva,
      idAnagrafica: ({ model }) => model.Volturato?.IdAnagrafica,
      pdp: ({ model }) => pointOf(model),
      coincidenzaSedi: ({ model }) => model.CoincidenzaSedi?.pdp1,
    }) as Observable<VoltureFormValues>;
    const requests$ = values$.pipe(
      debounceTime(VOLTURE_PAUSE),
      filter((values) => this.isFindable(values)),
      map((values) => new RetrieveVoltureData(values)),
    );
    const transfer$ = observeAdesioneModelValue(this.store, isTransfer).pipe(filter(Boolean));
    this.subscribe(transfer$, () => this.controlOf('CoincidenzaSedi.pdp1')?.setValue('X'));
    this.subscribe(transfer$.pipe(switchMap(() => requests$)), (request) => this.lookUp(request));
    this.subscribe(
      transfer$.pipe(switchMap(() => this.actions.pipe(ofAction(LoadVoltureData)))),
      ({ model }) => this.fillIn(model),
    );
  }

  private isFindable({ cfisc, piva, idAnagrafica, pdp }: VoltureFormValues): boolean {
    const point = this.controlOf('EE.Pod') ?? this.controlOf('GAS.Pdr');
    const holder = [this.controlOf('Volturato.CFisc'), this.controlOf('Volturato.Piva')];
    return (
      Boolean(pdp && (cfisc || piva || idAnagrafica)) &&
      !point?.invalid &&
      !holder.some((control) => control?.value && control.invalid)
    );
  }

  private controlOf(path: string): AbstractControl | null {
    return this.form()?.get(path) ?? null;
  }
}
