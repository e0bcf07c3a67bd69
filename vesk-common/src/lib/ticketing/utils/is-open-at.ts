import { MotiviReclamoConfig } from '../models/motivi-reclamo';

/** True if requests of a type can be made at `moment`. */
export function isOpenAt(
  moment: Date,
  { validoDal, validoAl }: Pick<MotiviReclamoConfig, 'validoDal' | 'validoAl'>,
): boolean {
  return !(validoDal && validoDal > moment) && !(validoAl && validoAl < moment);
}
