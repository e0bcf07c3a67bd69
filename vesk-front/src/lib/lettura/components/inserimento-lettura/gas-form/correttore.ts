import { ValidatorFn } from '@angular/forms';
import { ConfigKeys } from '@vesk-common/config/store/config.models';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';

/** Which values the form asks for if the meter has a volume corrector. That of the corrector is always required. */
export enum CorrettoreShowOptions {
  ShowRequired,
  ShowRequiredWithContatore,
  ShowRequiredWithContatoreRequired,
}

export function getCorrettoreShowOption(
  moduli: ModuliKeys | undefined,
  config: ConfigKeys | undefined,
): CorrettoreShowOptions {
  if (moduli?.[MODULES.readingsService]) {
    return CorrettoreShowOptions.ShowRequiredWithContatoreRequired;
  }
  if (!config?.zelLetturaCorrettoreMisuratoreEnabled) {
    return CorrettoreShowOptions.ShowRequired;
  }
  return config.zelLetturaMisuratoreRequired
    ? CorrettoreShowOptions.ShowRequiredWithContatoreRequired
    : CorrettoreShowOptions.ShowRequiredWithContatore;
}

/** Refuses equal values of corrector and meter, because then the customer has read one of them twice. */
export function letturaCorrettoreUnequalsValidator(letturaContatorefieldRef: string): ValidatorFn {
  return ({ parent, value }) => {
    const contatore = parent?.get(letturaContatorefieldRef);
    const passes =
      !parent || value === null || value === undefined || (contatore && contatore.value !== value);
    return passes ? null : { custom: { text: 'Il valore deve essere diverso dalla lettura del contatore' } };
  };
}
