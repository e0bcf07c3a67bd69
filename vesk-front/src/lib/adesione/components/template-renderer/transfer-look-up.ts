import { Injectable, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { Actions } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { Observable, debounceTime, filter, map, switchMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { isTransfer } from '../../helpers/is-transfer';
import {
  LoadVoltureData,
  RetrieveVoltureData,
  VoltureFormValues,
} from '../../stores/adesione-store/adesione.actions';
import { ContrattoAdesione } from '../../stores/adesione-store/adesione.models';
import { getStore, observeAdesioneModelValue } from '../../stores/adesione-store/adesione.selectors';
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
  /** What the server has said of the supply that was looked up last. */
  private readonly filledIn: ContrattoAdesione[] = [];
  private lookedUp?: string | null;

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
    const transfer$ = observeAdesioneModelValue(this.store, isTransfer).pipe(filter(Boolean));
    this.subscribe(transfer$, () => this.controlOf('CoincidenzaSedi.pdp1')?.setValue('X'));
    this.subscribe(transfer$.pipe(switchMap(() => requests$)), (request) => this.lookUp(request));
    this.subscribe(transfer$.pipe(switchMap(() => actions.pipe(ofAction(LoadVoltureData)))), ({ model }) =>
      this.fillIn(model),
    );
  }

  /** With the form of the next step, which holds the contract. */
  begin(form: QorFormGroup, model: ContrattoAdesione): void {
    this.form = form;
    this.begun = model;
    // A supply that is taken over has an address of its own, unless the customer has said otherwise.
    if (isTransfer(model) && !model.CoincidenzaSedi?.['pdp1']) {
      this.controlOf('CoincidenzaSedi.pdp1')?.setValue('X');
    }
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

  /** The server may not know the next supply. */
  private lookUp(request: RetrieveVoltureData): void {
    const { pdp } = request.formValues;
    if (pdp !== this.lookedUp) {
      this.lookedUp = pdp;
      this.filledIn.splice(0).forEach((known) => this.takeBack(known));
    }
    this.store.dispatch(request);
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
    this.form?.patchValue(known);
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

  private controlOf(path: string): AbstractControl | null {
    return this.form?.get(path) ?? null;
  }
}
