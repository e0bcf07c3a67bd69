import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, debounceTime, filter, map, of, pairwise, startWith, switchMap } from 'rxjs';
import { isEmpty } from '@qor/core/is-empty';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { isSame } from '@qor/select/list-item';
import { isTransfer } from '../../helpers/is-transfer';
import { supplyCodeOf, transferDataOf } from '../../helpers/voltura-model';
import {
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

  constructor() {
    super();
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
    // Emits the server's data after each answer, and when the contract gets another supply.
    const data$ = followValues(this.store, {
      electricity: ({ model, transferData }) => transferData[String(model.EE?.Pod)],
      gas: ({ model, transferData }) => transferData[String(model.GAS?.Pdr)],
    }).pipe(map(() => transferDataOf(this.state())));
    const isTransfer$ = observeAdesioneModelValue(this.store, isTransfer);
    const ofTransfer = <T>(stream$: Observable<T>, otherwise$: Observable<T>) =>
      isTransfer$.pipe(switchMap((isTransferring) => (isTransferring ? stream$ : otherwise$)));
    this.subscribe(isTransfer$, (isTransferring) => this.changeOperation(Boolean(isTransferring)));
    this.subscribe(ofTransfer(requests$, EMPTY), (values) =>
      this.store.dispatch(new RetrieveVoltureData(values)),
    );
    this.subscribe(ofTransfer(data$, of({})).pipe(startWith({}), pairwise()), ([before, now]) => {
      this.emptyOutdated(before, now);
      this.fillScreen(now);
    });
  }

  /** Call this with the form of each step. Its fields get the server's data if the contract has no value for them. */
  begin(form: QorFormGroup, model: ContrattoAdesione): void {
    this.form = form;
    if (isTransfer(model)) {
      if (!model.CoincidenzaSedi?.['pdp1']) {
        this.controlOf('CoincidenzaSedi', 'pdp1')?.setValue('X');
      }
      this.fill(transferDataOf(this.state()), (entity, field) => isEmpty(model[entity]?.[field]));
    }
  }

  /** Values that the customer typed stay, except for the address of the supply, which the server knows better. */
  private fillScreen(data: ContrattoAdesione): void {
    this.fill(data, (entity, field, { pristine, value }) => {
      const isDefault = pristine && value === this.defaultOf(entity, field);
      return entity === 'SedeFornitura' || isEmpty(value) || isDefault;
    });
  }

  /**
   * Writes the server's data into the fields for which `isOpen` is true. Sets one field after the other, because
   * `patchValue` would compare the postcode with the list of the previous town.
   */
  private fill(
    data: ContrattoAdesione,
    isOpen: (entity: string, field: string, control: QorFormControl) => boolean,
  ): void {
    for (const [entity, values] of Object.entries(data)) {
      for (const [field, value] of Object.entries(values ?? {})) {
        const control = this.controlOf(entity, field);
        if (control && isOpen(entity, field, control)) {
          control.setValue(control.fromStored(value));
        }
      }
    }
  }

  /** Empties fields with the server's data about a supply that the contract no longer has. Typed values stay. */
  private emptyOutdated(before: ContrattoAdesione, now: ContrattoAdesione): void {
    const { model } = this.state();
    // The customer's own address stays, too.
    for (const [entity, values] of Object.entries({ ...before, SedeLegale: {} })) {
      const outdated = Object.entries(values ?? {}).filter(
        ([field, value]) => isSame(value, model[entity]?.[field]) && !isSame(value, now[entity]?.[field]),
      );
      this.write(entity, Object.fromEntries(outdated.map(([field]) => [field, null])));
    }
  }

  /** Answers "Is the supply at your address?" anew, unless the customer has typed another address. */
  private changeOperation(isTransferring: boolean): void {
    const { CoincidenzaSedi = {}, SedeFornitura = {} } = this.state().model;
    const known = transferDataOf(this.state()).SedeFornitura;
    const hasTypedAddress = Object.entries(SedeFornitura).some(
      ([field, value]) => !isEmpty(value) && !isSame(value, known?.[field]),
    );
    // Before the first step is drawn, the contract may come from a draft that has the customer's answer.
    if (this.form && 'pdp1' in CoincidenzaSedi && !hasTypedAddress) {
      const pdp1 = isTransferring ? 'X' : this.defaultOf('CoincidenzaSedi', 'pdp1');
      this.write('CoincidenzaSedi', { pdp1 });
    }
  }

  /** Writes values into the contract, also those of other steps. An emptied field on the screen gets its default value. */
  private write(entity: string, values: Record<string, unknown>): void {
    if (Object.keys(values).length) {
      this.store.dispatch(new ModelValuePatch({ [entity]: values }));
    }
    for (const [field, value] of Object.entries(values)) {
      this.controlOf(entity, field)?.reset(value ?? this.defaultOf(entity, field));
    }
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
