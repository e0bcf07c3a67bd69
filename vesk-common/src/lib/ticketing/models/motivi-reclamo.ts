/** How the request form of one type looks where it is opened. */
export interface MotiviReclamoConfig {
  idMotiviReclamoConfig?: number;
  idMotivoReclamo?: number;
  validoDal?: Date | null;
  validoAl?: Date | null;
}

/** Settings of an automated request's own form; its keys depend on the type. */
export interface MotiviReclamoDynamicConfig {
  /** The request can't be opened by customers whose bills are delivered in one of these ways. */
  disabilitazioneAperturaTicketAnagrafica?: number[] | null;
}

export interface MotiviReclamoConfigResource {
  motiviReclamoConfig: MotiviReclamoConfig;
  motiviReclamoDynamicConfig: MotiviReclamoDynamicConfig | null;
}

export interface MotivoReclamoDefinition {
  idMotivoReclamo: number;
  /** The settings of the type for the application that asked. */
  idMotiviReclamoConfig: number;
}
