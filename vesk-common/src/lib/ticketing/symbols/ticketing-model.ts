/** Names of the request-type records among the server's resources. */
export const TicketingModel = {
  MotiviReclamoConfigurable: 'motivi-reclamo',
  MotiviReclamoConfigurableFields: 'motivo-reclamo-def',
  MotiviReclamoConfigResource: 'motivi-reclamo-config',
} as const;
