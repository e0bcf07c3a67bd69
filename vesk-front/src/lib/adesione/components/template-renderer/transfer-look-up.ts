import { Injectable, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { Actions } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, debounceTime, filter, map, switchMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { isTransfer } from '../../helpers/is-transfer';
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

/** So long the fields by which a supply is found have to stand. */
const VOLTURE_PAUSE = 500;

/** By which the server finds a supply. */
const pointOf = ({ EE, GAS }: ContrattoAdesione) => (EE ? EE['Pod'] : GAS?.['Pdr']);

/** Looks up a supply that is taken over, and fills what the server knows of it into the step. */
@Injectable()
export class TransferLookUp extends ReactiveComponent {
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(getStore);
  private form?: QorFormGroup;
  /** What the form began with. The customer may have corrected what was known of that supply. */
  private begun: ContrattoAdesione = {};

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
      map((values) => new RetrieveVoltureData(values)),
    );
    const isTransfer$ = observeAdesioneModelValue(this.store, isTransfer);
    this.subscribe(isTransfer$, (isOne) => (isOne ? this.expectAddress() : this.takeBack(this.known)));
    const ofTransfer = <T>(stream$: Observable<T>) =>
      isTransfer$.pipe(switchMap((isOne) => (isOne ? stream$ : EMPTY)));
    this.subscribe(ofTransfer(values$), ({ pdp }) => this.leave(pdp));
    this.subscribe(ofTransfer(requests$), (request) => this.lookUp(request));
    this.subscribe(ofTransfer(actions.pipe(ofAction(LoadVoltureData))), ({ model }) => this.fillIn(model));
  }

  /** With the form of the next step, which holds the contract. */
  begin(form: QorFormGroup, model: ContrattoAdesione): void {
    this.form = form;
    this.begun = model;
    // A supply that is taken over has an address of its own, unless the customer has said otherwise.
    if (isTransfer(model) && !model.CoincidenzaSedi?.['pdp1']) {
      this.expectAddress();
    }
  }

  /** What the customer has not typed, and how the supply was found. The contract keeps it: pages load anew. */
  private get known(): ContrattoAdesione {
    return (this.state().model['DatiVoltura'] ?? {}) as ContrattoAdesione;
  }

  private note(known: ContrattoAdesione): void {
    this.store.dispatch(new ModelValuePatch({ DatiVoltura: known }));
  }

  /** What was said of the customer's home is about another supply, and may only be what the template begins with. */
  private expectAddress(): void {
    const answer = this.controlOf('CoincidenzaSedi.pdp1');
    const said = answer ? answer.value : this.state().model.CoincidenzaSedi?.['pdp1'];
    if (answer && said !== 'X') {
      answer.setValue('X');
      this.note({ CoincidenzaSedi: { pdp1: 'X' } });
    } else if (!answer && said === 'LEG' && isTransfer(this.form?.value ?? {})) {
      this.store.dispatch(new ModelValuePatch({}, { CoincidenzaSedi: { pdp1: 'deleted' } }));
    }
  }

  private isFindable({ cfisc, piva, idAnagrafica, pdp }: VoltureFormValues): boolean {
    const point = this.controlOf('EE.Pod') ?? this.controlOf('GAS.Pdr');
    const holder = [this.controlOf('Volturato.CFisc'), this.controlOf('Volturato.Piva')];
    return Boolean(pdp && (cfisc || piva || idAnagrafica)) && ![point, ...holder].some(isWrong);
  }

  /** At once: nobody may go on with what was known of another supply, and the server may not know the next one. */
  private leave(pdp: unknown): void {
    const { Punto, EE, GAS, SedeFornitura, SedeLegale } = this.known;
    if (Punto?.['pdp'] !== pdp) {
      this.takeBack({ EE, GAS, SedeFornitura, SedeLegale });
    }
  }

  private lookUp(request: RetrieveVoltureData): void {
    this.note({ Punto: { pdp: request.formValues.pdp } });
    this.store.dispatch(request);
  }

  /** What the customer has typed stays, as long as it can be changed. */
  private fillIn(model: ContrattoAdesione): void {
    const { known } = this;
    this.note(model);
    if (pointOf(this.begun) !== pointOf(this.state().model)) {
      this.begun = {};
    }
    const isOpen = (entity: string, field: string) => {
      const control = this.controlOf(`${entity}.${field}`) as QorFormControl | null;
      const said = this.begun[entity]?.[field] ?? null;
      const isKept = said !== null && said !== known[entity]?.[field] && control?.value === said;
      return !(control?.dirty || isKept) || control.readonly();
    };
    const open = Object.entries(model).map(([entity, values]) => [
      entity,
      Object.fromEntries(Object.entries(values ?? {}).filter(([field]) => isOpen(entity, field))),
    ]);
    this.form?.patchValue(Object.fromEntries(open));
  }

  /** From the contract, wherever it asks for it. What the customer has typed stays. */
  private takeBack(known: ContrattoAdesione): void {
    const { config, model } = this.state();
    const gone: Record<string, Record<string, 'deleted'>> = {};
    const remove = (entity: string, field: string) => ((gone[entity] ??= {})[field] = 'deleted');
    for (const [entity, values] of Object.entries(known)) {
      for (const [field, value] of Object.entries(values ?? {})) {
        const control = this.controlOf(`${entity}.${field}`);
        if (control && control.value === value) {
          control.setValue(config!.template.settings[entity]?.[field]?.defaultValue ?? null);
        } else if (!control && model[entity]?.[field] === value) {
          remove(entity, field);
        }
        remove('DatiVoltura', entity);
      }
    }
    if (Object.keys(gone).length) {
      this.store.dispatch(new ModelValuePatch({}, gone));
    }
  }

  private controlOf(path: string): AbstractControl | null {
    return this.form?.get(path) ?? null;
  }
}
