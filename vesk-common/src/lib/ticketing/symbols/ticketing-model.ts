/** The server's names for the records of request types. */
export const TicketingModel = {
  MotiviReclamoConfigurable: 'motivi-reclamo',
  MotiviReclamoConfigurableFields: 'motivo-reclamo-def',
  MotiviReclamoConfigResource: 'motivi-reclamo-config',
} as const;
