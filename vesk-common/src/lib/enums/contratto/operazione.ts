/** Kinds of sign-up to an offer. A "voltura" takes over the supply of another customer. */
export enum AdesioneOperazione {
  Switch = 'Switch',
  SwitchInConVoltura = 'SwitchInConVoltura',
  VolturaTitoloIII = 'VolturaTitoloIII',
  VolturaTitoloIV = 'VolturaTitoloIV',
}
