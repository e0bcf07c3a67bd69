/** What somebody signs up for. The two transfers take over a supply from its holder. */
export enum AdesioneOperazione {
  Switch = 'Switch',
  SwitchInConVoltura = 'SwitchInConVoltura',
  VolturaTitoloIII = 'VolturaTitoloIII',
  VolturaTitoloIV = 'VolturaTitoloIV',
}
