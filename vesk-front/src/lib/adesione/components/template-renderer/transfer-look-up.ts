import { Injectable, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { Actions } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, debounceTime, filter, switchMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { isTransfer } from '../../helpers/is-transfer';
import { pointOf } from '../../helpers/voltura-model';
import {
  LoadVoltureData,
  ModelValuePatch,
  RetrieveVoltureData,
  VoltureFormValues,
} from '../../stores/adesione-store/adesione.actions';
import { ContrattoAdesione } from '../../stores/adesione-store/adesione.models';
import { getStore, observeAdesioneModelValue } from '../../stores/adesione-store/adesione.selectors';
import { isWrong } from '../../validators/contract-values';
import { followValues } from './builders/follow-contract';

/** How long the fields by which a supply is found must stay unchanged, in milliseconds. */
const VOLTURE_PAUSE = 500;

/** Looks up a supply that is taken over, and fills what the server knows of it into the step. */
@Injectable()
export class TransferLookUp extends ReactiveComponent {
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(getStore);
  private form?: QorFormGroup;
  /** What the look-up gave. It is taken back when the customer chooses another supply or another operation. */
  private found: ContrattoAdesione = {};

  constructor() {
    super();
    const actions = inject(Actions);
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
    );
    const isTransfer$ = observeAdesioneModelValue(this.store, isTransfer);
    const ofTransfer = <T>(stream$: Observable<T>) =>
      isTransfer$.pipe(switchMap((isOne) => (isOne ? stream$ : EMPTY)));
    this.subscribe(isTransfer$, (isOne) => (isOne ? this.expectAddress() : this.takeBack(this.found)));
    this.subscribe(observeAdesioneModelValue(this.store, pointOf), () => {
      const { CoincidenzaSedi, ...supply } = this.found;
      this.takeBack(supply);
      this.found = { CoincidenzaSedi };
    });
    this.subscribe(ofTransfer(requests$), (values) => this.store.dispatch(new RetrieveVoltureData(values)));
    this.subscribe(ofTransfer(actions.pipe(ofAction(LoadVoltureData))), ({ model }) => this.fillIn(model));
  }

  /** Call it with the form of each step, once it holds the contract. */
  begin(form: QorFormGroup, model: ContrattoAdesione): void {
    this.form = form;
    if (isTransfer(model) && !model.CoincidenzaSedi?.['pdp1']) {
      this.expectAddress();
    }
  }

  /**
   * A supply that is taken over has an address of its own. What was said of the customer's home before is about another
   * supply, and may only be what the template begins with.
   */
  private expectAddress(): void {
    const answer = this.controlOf('CoincidenzaSedi.pdp1');
    const said = answer ? answer.value : this.state().model.CoincidenzaSedi?.['pdp1'];
    if (answer && said !== 'X') {
      answer.setValue('X');
      this.found = { ...this.found, CoincidenzaSedi: { pdp1: 'X' } };
    } else if (!answer && said === 'LEG' && isTransfer(this.form?.value ?? {})) {
      this.store.dispatch(new ModelValuePatch({}, { CoincidenzaSedi: { pdp1: 'deleted' } }));
    }
  }

  private isFindable({ cfisc, piva, idAnagrafica, pdp }: VoltureFormValues): boolean {
    const point = this.controlOf('EE.Pod') ?? this.controlOf('GAS.Pdr');
    const holder = [this.controlOf('Volturato.CFisc'), this.controlOf('Volturato.Piva')];
    return Boolean(pdp && (cfisc || piva || idAnagrafica)) && ![point, ...holder].some(isWrong);
  }

  /** What the customer has typed stays, as long as it can be changed. */
  private fillIn(model: ContrattoAdesione): void {
    const isOpen = (entity: string, field: string) => {
      const control = this.controlOf(`${entity}.${field}`) as QorFormControl | null;
      const untouched = [null, '', this.startOf(entity, field), this.found[entity]?.[field]];
      return control?.readonly() || untouched.includes(control?.value);
    };
    const open = Object.entries(model).map(([entity, values]) => [
      entity,
      Object.fromEntries(Object.entries(values ?? {}).filter(([field]) => isOpen(entity, field))),
    ]);
    this.found = {
      ...this.found,
      ...model,
      ...(model.SedeFornitura && { CoincidenzaSedi: { pdp1: 'X' } }),
    };
    this.form?.patchValue(Object.fromEntries(open));
  }

  /** Also from the steps that aren't on the screen. What the customer has typed stays. */
  private takeBack(found: ContrattoAdesione): void {
    const { model } = this.state();
    const gone: Record<string, Record<string, 'deleted'>> = {};
    this.found = {};
    for (const [entity, values] of Object.entries(found)) {
      for (const [field, value] of Object.entries(values ?? {})) {
        const control = this.controlOf(`${entity}.${field}`);
        if (control && control.value === value) {
          control.setValue(this.startOf(entity, field));
        } else if (!control && model[entity]?.[field] === value) {
          (gone[entity] ??= {})[field] = 'deleted';
        }
      }
    }
    if (Object.keys(gone).length) {
      this.store.dispatch(new ModelValuePatch({}, gone));
    }
  }

  /** What the template begins the field with. */
  private startOf(entity: string, field: string): unknown {
    return this.state().config?.template.settings[entity]?.[field]?.defaultValue ?? null;
  }

  private controlOf(path: string): AbstractControl | null {
    return this.form?.get(path) ?? null;
  }
}
