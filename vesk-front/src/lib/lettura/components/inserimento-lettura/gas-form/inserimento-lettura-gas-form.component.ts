/*
 * Takes the reading of a gas meter, of its volume corrector, or of both, as a concrete form on top
 * of LetturaForm. Two things decide which fields appear: the modules and configuration, read once
 * into showOption, and the sheet of the supply, which tells whether there is a corrector.
 * readSheet stores the second in signals and returns the rules that fit. The same signal later
 * tells refusalOf which field an unspecific refusal is about.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, map } from 'rxjs';
import { Utility } from '@vesk-common/enums/fornitura';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { createFormControlDependency } from '@vesk-common/validators/create-dependency';
import { SchedaTecnicaGas } from '@vesk-front/sede/models/sede';
import { LetturaGasSaveBody } from '../../../models/lettura-save-body';
import { LetturaForm } from '../lettura-form/lettura-form';
import { LetturaFormFrameComponent } from '../lettura-form/lettura-form-frame.component';
import { RegisterFieldComponent } from '../lettura-form/register-field.component';
import { FieldRefusal, INFERIORE, RegisterRules, maxReading, registerRules } from '../lettura-form/registri';
import {
  CorrettoreShowOptions,
  getCorrettoreShowOption,
  letturaCorrettoreUnequalsValidator,
} from './correttore';

type RegistroGas = 'letturaContatore' | 'letturaCorrettore';

/**
 * Error keys that name their field themselves. The key 'letturaInferiore' is not among them,
 * because its field depends on the meter; refusalOf handles it.
 */
const REFUSALS: Partial<Record<string, FieldRefusal<RegistroGas>>> = {
  letturaInferioreMisuratoreWS: { control: 'letturaContatore', errors: INFERIORE },
  letturaInferioreCorrettoreWS: { control: 'letturaCorrettore', errors: INFERIORE },
  letturaContatoreRequired: { control: 'letturaContatore', errors: { required: true } },
  letturaCorrettoreRequired: { control: 'letturaCorrettore', errors: { required: true } },
  letturaContatoreNotValid: { control: 'letturaContatore', errors: { wrong: true } },
  letturaCorrettoreNotValid: { control: 'letturaCorrettore', errors: { wrong: true } },
};

/** The form for a new reading of a gas meter, its volume corrector, or both. */
@Component({
  selector: 'zel-inserimento-lettura-gas-form, [zel-inserimento-lettura-gas-form]',
  imports: [LetturaFormFrameComponent, RegisterFieldComponent],
  templateUrl: './inserimento-lettura-gas-form.component.html',
  providers: [{ provide: LetturaForm, useExisting: InserimentoLetturaGasFormComponent }],
  host: { '[style.display]': '"contents"' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoLetturaGasFormComponent extends LetturaForm<
  RegistroGas,
  SchedaTecnicaGas,
  LetturaGasSaveBody
> {
  readonly codUtility = Utility.GAS;
  readonly texts = { title: 'Nuova lettura', success: 'Apparirà nello storico fra qualche minuto' };

  protected readonly registri = this.createRegistri(['letturaContatore', 'letturaCorrettore']);

  /**
   * Read once, when the form is created: the inner call takes the current value of the signal, so
   * later changes in the store do not reach this form. It has to stay an initializer or move to
   * the constructor, since inject needs an injection context.
   */
  private readonly showOption = getCorrettoreShowOption(
    inject(Store).selectSignal(getModuli)().moduli,
    this.config,
  );

  protected readonly hasCorrettore = signal(false);
  protected readonly letturaMaxValue = signal(0);
  /**
   * Without a corrector the meter field is shown whatever the option. With one, ShowRequired hides
   * it and the other two options keep it.
   */
  protected readonly showContatore = computed(
    () => !this.hasCorrettore() || this.showOption !== CorrettoreShowOptions.ShowRequired,
  );

  constructor() {
    super();
    const { letturaContatore, letturaCorrettore } = this.registri;
    // The validator of the corrector compares it with the meter value, but Angular reruns the
    // validators of a control only when that control is updated. The link between the two controls
    // covers a change made in the other field.
    this.subscribe(createFormControlDependency(letturaCorrettore, letturaContatore));
  }

  /** Enables the fields at once, so that the customer can type while the data of the meter load. */
  override onFornituraChanged(): void {
    if (this.selected()) {
      this.form.enable();
    }
    super.onFornituraChanged();
  }

  protected loadSheet(idsede: number): Observable<SchedaTecnicaGas | null | undefined> {
    return this.loadSede(idsede, [
      'schedaTecnicaGasToday.correttore',
      'schedaTecnicaGasToday.cifreContatore',
    ]).pipe(map(({ schedaTecnicaGasToday }) => schedaTecnicaGasToday));
  }

  protected readSheet({ correttore, cifreContatore }: SchedaTecnicaGas): RegisterRules<RegistroGas> {
    const max = maxReading(cifreContatore, 9);
    this.letturaMaxValue.set(max);
    // Must be set before showContatore is read below, because that is computed from it. Only the
    // value 1 counts as a corrector; a missing value means none.
    this.hasCorrettore.set(correttore === 1);
    if (!this.hasCorrettore()) {
      return { letturaContatore: registerRules(max, true) };
    }
    const letturaCorrettore = registerRules(max, true);
    // With a corrector and ShowRequired, only letturaCorrettore gets rules, and letturaContatore
    // is left out of the result.
    if (!this.showContatore()) {
      return { letturaCorrettore };
    }
    const isRequired = this.showOption === CorrettoreShowOptions.ShowRequiredWithContatoreRequired;
    // The corrector is required in both remaining cases, the meter only with
    // ShowRequiredWithContatoreRequired. The check for equal values is added only here, where both
    // fields are on show.
    return {
      letturaContatore: registerRules(max, isRequired),
      letturaCorrettore: [...letturaCorrettore, letturaCorrettoreUnequalsValidator('letturaContatore')],
    };
  }

  protected refusalOf(key: string): FieldRefusal<RegistroGas> | undefined {
    // Built on each call, since the answer depends on the sheet read last: with a corrector the
    // message goes to its field, otherwise to that of the meter.
    const letturaInferiore: FieldRefusal<RegistroGas> = {
      control: this.hasCorrettore() ? 'letturaCorrettore' : 'letturaContatore',
      errors: { custom: { text: "Il valore di lettura è inferiore all'ultima lettura eseguita" } },
    };
    return key === 'letturaInferiore' ? letturaInferiore : REFUSALS[key];
  }

  protected readings(): Pick<LetturaGasSaveBody, RegistroGas> {
    // The value of an Angular form group leaves out disabled controls as long as one is enabled,
    // so such a reading is undefined here.
    const { letturaContatore, letturaCorrettore } = this.form.value;
    return { letturaContatore, letturaCorrettore };
  }

  protected save(lettura: LetturaGasSaveBody): Observable<unknown> {
    return this.letture.saveLetturaGas(lettura);
  }
}
