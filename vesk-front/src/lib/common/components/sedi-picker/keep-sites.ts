/** What was applied, without sites that are gone since; the same record where all are there, or none are known yet. */
export function keepSites<F extends { idSedi: readonly number[] }>(
  applied: F | undefined,
  offered: readonly number[] | undefined,
): F | undefined {
  if (!applied || !offered) {
    return applied;
  }
  const present = new Set(offered);
  const idSedi = applied.idSedi.filter((id) => present.has(id));
  return idSedi.length === applied.idSedi.length ? applied : { ...applied, idSedi };
}
