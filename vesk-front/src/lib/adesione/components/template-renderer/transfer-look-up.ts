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
import { supplyCodeOf } from '../../helpers/voltura-model';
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

/** How long the values that identify a supply must stay unchanged before the look-up, in milliseconds. */
const VOLTURE_PAUSE = 500;

/** Looks up a supply that the customer takes over, and fills the server's data into the step. */
@Injectable()
export class TransferLookUp extends ReactiveComponent {
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(getStore);
  private form?: QorFormGroup;
  /** The values from the look-up. They are removed when the customer chooses another supply or another operation. */
  private found: ContrattoAdesione = {};

  constructor() {
    super();
    const actions = inject(Actions);
    const values$ = followValues(this.store, {
      cfisc: ({ model }) => model.Volturato?.CFisc,
      piva: ({ model }) => model.Volturato?.Piva,
      idAnagrafica: ({ model }) => model.Volturato?.IdAnagrafica,
      pdp: ({ model }) => supplyCodeOf(model),
      coincidenzaSedi: ({ model }) => model.CoincidenzaSedi?.pdp1,
    }) as Observable<VoltureFormValues>;
    const requests$ = values$.pipe(
      debounceTime(VOLTURE_PAUSE),
      filter((values) => this.isFindable(values)),
    );
    const isTransfer$ = observeAdesioneModelValue(this.store, isTransfer);
    const ofTransfer = <T>(stream$: Observable<T>) =>
      isTransfer$.pipe(switchMap((isTransferring) => (isTransferring ? stream$ : EMPTY)));
    this.subscribe(isTransfer$, (isTransferring) =>
      isTransferring ? this.requireAddress() : this.removeFound(this.found),
    );
    this.subscribe(observeAdesioneModelValue(this.store, supplyCodeOf), () => {
      const { CoincidenzaSedi, ...supply } = this.found;
      this.removeFound(supply);
      this.found = { CoincidenzaSedi };
    });
    this.subscribe(ofTransfer(requests$), (values) => this.store.dispatch(new RetrieveVoltureData(values)));
    this.subscribe(ofTransfer(actions.pipe(ofAction(LoadVoltureData))), ({ model }) => this.fillIn(model));
  }

  /** Call this with the form of each step, after the contract was filled into it. */
  begin(form: QorFormGroup, model: ContrattoAdesione): void {
    this.form = form;
    if (isTransfer(model) && !model.CoincidenzaSedi?.['pdp1']) {
      this.requireAddress();
    }
  }

  /** Answers "Is the supply at your address?" with no, because the earlier answer was about another supply. */
  private requireAddress(): void {
    const control = this.controlOf('CoincidenzaSedi.pdp1');
    const value = control ? control.value : this.state().model.CoincidenzaSedi?.['pdp1'];
    if (control && value !== 'X') {
      control.setValue('X');
      this.found = { ...this.found, CoincidenzaSedi: { pdp1: 'X' } };
    } else if (!control && value === 'LEG' && isTransfer(this.form?.value ?? {})) {
      this.store.dispatch(new ModelValuePatch({}, { CoincidenzaSedi: { pdp1: 'deleted' } }));
    }
  }

  private isFindable({ cfisc, piva, idAnagrafica, pdp }: VoltureFormValues): boolean {
    const point = this.controlOf('EE.Pod') ?? this.controlOf('GAS.Pdr');
    const holder = [this.controlOf('Volturato.CFisc'), this.controlOf('Volturato.Piva')];
    return Boolean(pdp && (cfisc || piva || idAnagrafica)) && ![point, ...holder].some(isWrong);
  }

  /** Values that the customer typed stay, unless the field is read-only. */
  private fillIn(model: ContrattoAdesione): void {
    const canReplace = (entity: string, field: string) => {
      const control = this.controlOf(`${entity}.${field}`) as QorFormControl | null;
      const untouched = [null, '', this.defaultOf(entity, field), this.found[entity]?.[field]];
      return control?.readonly() || untouched.includes(control?.value);
    };
    const open = Object.entries(model).map(([entity, values]) => [
      entity,
      Object.fromEntries(Object.entries(values ?? {}).filter(([field]) => canReplace(entity, field))),
    ]);
    this.found = {
      ...this.found,
      ...model,
      ...(model.SedeFornitura && { CoincidenzaSedi: { pdp1: 'X' } }),
    };
    this.form?.patchValue(Object.fromEntries(open));
  }

  /** Removes the values from all steps. Values that the customer typed stay. */
  private removeFound(found: ContrattoAdesione): void {
    const { model } = this.state();
    const deleted: Record<string, Record<string, 'deleted'>> = {};
    this.found = {};
    for (const [entity, values] of Object.entries(found)) {
      for (const [field, value] of Object.entries(values ?? {})) {
        const control = this.controlOf(`${entity}.${field}`);
        if (control && control.value === value) {
          control.setValue(this.defaultOf(entity, field));
        } else if (!control && model[entity]?.[field] === value) {
          (deleted[entity] ??= {})[field] = 'deleted';
        }
      }
    }
    if (Object.keys(deleted).length) {
      this.store.dispatch(new ModelValuePatch({}, deleted));
    }
  }

  private defaultOf(entity: string, field: string): unknown {
    return this.state().config?.template.settings[entity]?.[field]?.defaultValue ?? null;
  }

  private controlOf(path: string): AbstractControl | null {
    return this.form?.get(path) ?? null;
  }
}
