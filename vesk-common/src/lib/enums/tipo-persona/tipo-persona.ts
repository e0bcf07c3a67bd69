/** Whether a customer record is a person or a company. */
export enum TipoPersona {
  Fisica = 'F',
  Giuridica = 'G',
}
