import { Injectable, inject } from '@angular/core';
import { Actions } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, debounceTime, filter, switchMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { isTransfer } from '../../helpers/is-transfer';
import { isEmpty, isFromTransfer, supplyCodeOf } from '../../helpers/voltura-model';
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

const ADDRESSES = ['SedeFornitura', 'SedeLegale'];

/** Looks up a supply that the customer takes over, and fills the server's data into the step. */
@Injectable()
export class TransferLookUp extends ReactiveComponent {
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(getStore);
  private form?: QorFormGroup;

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
    const pod$ = observeAdesioneModelValue(this.store, ({ EE }) => EE?.['Pod']);
    const pdr$ = observeAdesioneModelValue(this.store, ({ GAS }) => GAS?.['Pdr']);
    this.subscribe(isTransfer$, (isTransferring) => this.changeOperation(Boolean(isTransferring)));
    // A contract has one address for both supplies: the address stays while the other code is there.
    this.subscribe(pod$, () => this.forget('EE', ...(this.state().model.GAS?.['Pdr'] ? [] : ADDRESSES)));
    this.subscribe(pdr$, () => this.forget('GAS', ...(this.state().model.EE?.['Pod'] ? [] : ADDRESSES)));
    this.subscribe(ofTransfer(requests$), (values) => this.store.dispatch(new RetrieveVoltureData(values)));
    this.subscribe(ofTransfer(actions.pipe(ofAction(LoadVoltureData))), () => this.fillScreen());
  }

  /** Call this with the form of each step. Its fields get the server's data if the contract has no value for them. */
  begin(form: QorFormGroup, model: ContrattoAdesione): void {
    this.form = form;
    if (isTransfer(model)) {
      if (!model.CoincidenzaSedi?.['pdp1']) {
        this.controlOf('CoincidenzaSedi', 'pdp1')?.setValue('X');
      }
      this.fill((entity, field) => isEmpty(model[entity]?.[field]));
    }
  }

  /** Values that the customer typed stay, except for the address of the supply, which the server knows better. */
  private fillScreen(): void {
    this.fill((entity, field, { pristine, value }) => {
      const isDefault = pristine && value === this.defaultOf(entity, field);
      return entity === 'SedeFornitura' || isEmpty(value) || isDefault;
    });
  }

  /** Sets one field after the other: `patchValue` would compare the postcode with the list of the town before. */
  private fill(isOpen: (entity: string, field: string, control: QorFormControl) => boolean): void {
    for (const [entity, values] of Object.entries(this.state().transferData)) {
      for (const [field, value] of Object.entries(values ?? {})) {
        const control = this.controlOf(entity, field);
        if (control && !isEmpty(value) && isOpen(entity, field, control)) {
          control.setValue(control.fromStored(value));
        }
      }
    }
  }

  /** "Is the supply at your address?" is answered anew, unless the customer has typed another address. */
  private changeOperation(isTransferring: boolean): void {
    const state = this.state();
    const hasTypedAddress = Object.entries(state.model.SedeFornitura ?? {}).some(
      ([field, value]) => !isEmpty(value) && !isFromTransfer(state, 'SedeFornitura', field),
    );
    // Without a form, the contract is a restored one, which has the customer's answer.
    if (this.form && !hasTypedAddress) {
      this.remove('CoincidenzaSedi', ['pdp1']);
    }
    if (isTransferring) {
      this.controlOf('CoincidenzaSedi', 'pdp1')?.setValue('X');
    } else {
      this.forget('EE', 'GAS', ...ADDRESSES);
    }
  }

  /** Removes the server's data about a supply. Values that the customer typed stay. */
  private forget(...entities: string[]): void {
    const state = this.state();
    const data = Object.entries(state.transferData);
    const kept = data.filter(([entity]) => !entities.includes(entity));
    if (kept.length < data.length) {
      this.store.dispatch(new LoadVoltureData(Object.fromEntries(kept)));
      entities.forEach((entity) => {
        const fields = Object.keys(state.transferData[entity] ?? {});
        const unchanged = fields.filter((field) => isFromTransfer(state, entity, field));
        this.remove(entity, unchanged);
      });
    }
  }

  /** Removes fields from the contract. Those on the screen get their default value. */
  private remove(entity: string, fields: string[]): void {
    const deleted = Object.fromEntries(fields.map((field) => [field, 'deleted' as const]));
    this.store.dispatch(new ModelValuePatch({}, { [entity]: deleted }));
    fields.forEach((field) => this.controlOf(entity, field)?.reset(this.defaultOf(entity, field)));
  }

  private isFindable({ cfisc, piva, idAnagrafica, pdp }: VoltureFormValues): boolean {
    const codes = [this.controlOf('EE', 'Pod'), this.controlOf('GAS', 'Pdr')];
    const holder = [this.controlOf('Volturato', 'CFisc'), this.controlOf('Volturato', 'Piva')];
    const used = [...codes.filter((control) => control?.value === pdp), ...holder];
    return Boolean(pdp && (cfisc || piva || idAnagrafica)) && !used.some(isWrong);
  }

  private defaultOf(entity: string, field: string): unknown {
    return this.state().config?.template.settings[entity]?.[field]?.defaultValue ?? null;
  }

  private controlOf(entity: string, field: string): QorFormControl | null {
    return (this.form?.get([entity, field]) ?? null) as QorFormControl | null;
  }
}
