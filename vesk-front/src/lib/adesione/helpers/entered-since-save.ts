import { isSameContent } from '@vesk-common/loading/same-content';
import { AdesioneState, ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** The fields that changed since the last save, or all before the first one. Removed fields are undefined. */
export function enteredSinceSave({
  model,
  saved,
}: Pick<AdesioneState, 'model' | 'saved'>): ContrattoAdesione {
  if (!saved) {
    return model;
  }
  const entered: ContrattoAdesione = {};
  for (const entity of Object.keys({ ...saved, ...model })) {
    const [before, now] = [saved[entity] ?? {}, model[entity] ?? {}];
    const changes = Object.keys({ ...before, ...now })
      .map((field) => [field, now[field]] as const)
      .filter(([field, value]) => !isSameContent(before[field] ?? null, value ?? null));
    if (changes.length) {
      entered[entity] = Object.fromEntries(changes);
    }
  }
  return entered;
}
