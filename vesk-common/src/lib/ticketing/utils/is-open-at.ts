import { MotiviReclamoConfig } from '../models/motivi-reclamo';

/** Whether requests of a type can be opened at a moment. */
export function isOpenAt(
  moment: Date,
  { validoDal, validoAl }: Pick<MotiviReclamoConfig, 'validoDal' | 'validoAl'>,
): boolean {
  return !(validoDal && validoDal > moment) && !(validoAl && validoAl < moment);
}
