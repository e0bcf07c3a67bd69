/** The lists that the cadastral lookup gives. */
export enum LookupGroupDatiCatastali {
  TipoImmobile = 0,
  TipoParticella = 1,
  QualificaTitolareUtenza = 2,
  LivelloIscrizioneCatasto = 3,
}
