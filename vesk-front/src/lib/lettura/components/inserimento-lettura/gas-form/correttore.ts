import { ValidatorFn } from '@angular/forms';
import { ConfigKeys } from '@vesk-common/config/store/config.models';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';

/** What is asked of a meter with a volume corrector; the corrector's value always is. */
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

/** A corrector never shows what its meter shows: the customer has read one of them twice. */
export function letturaCorrettoreUnequalsValidator(letturaContatorefieldRef: string): ValidatorFn {
  return ({ parent, value }) => {
    const contatore = parent?.get(letturaContatorefieldRef);
    const passes =
      !parent || value === null || value === undefined || (contatore && contatore.value !== value);
    return passes ? null : { custom: { text: 'Il valore deve essere diverso dalla lettura del contatore' } };
  };
}
