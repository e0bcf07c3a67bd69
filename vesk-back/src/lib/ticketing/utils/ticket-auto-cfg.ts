interface AutomatedTicket {
  /** True if operators configure the type in a form made for it. */
  hasAdminFields: boolean;
}

/** Request types that the retailer's system handles automatically. Each has a form made for it. */
export const TicketGuid = {
  ModalitaInvioFattura: '40103D95-A888-4A53-84CD-F45C08DC242B',
  ContiCorrenti: 'EE0172F8-18B3-4D15-BE49-3C09FFA5B4FF',
  IndirizzoFatturazione: 'DA91972C-5AC2-4381-8D18-1A1F74AD0CE5',
  Residenza: '8F8705C7-8E09-4C34-A3D8-A759831EEAB2',
  CanoneMensile: '3C899F22-E32D-49C2-8A73-96DBB2B4B226',
} as const;

/** Keys are ids of request types, in upper case. */
export const TicketAutoCfg: Readonly<Partial<Record<string, AutomatedTicket>>> = {
  [TicketGuid.ModalitaInvioFattura]: { hasAdminFields: true },
  [TicketGuid.ContiCorrenti]: { hasAdminFields: true },
  [TicketGuid.IndirizzoFatturazione]: { hasAdminFields: false },
  [TicketGuid.Residenza]: { hasAdminFields: false },
  [TicketGuid.CanoneMensile]: { hasAdminFields: false },
};

export function isTicketAutomatizzato(motivoGuid?: string | null): boolean {
  return findAutomatedTicket(motivoGuid) !== undefined;
}

export function isTicketAutomatizzatoWithAdminFields(motivoGuid?: string | null): boolean {
  return findAutomatedTicket(motivoGuid)?.hasAdminFields ?? false;
}

function findAutomatedTicket(motivoGuid: unknown): AutomatedTicket | undefined {
  const guid = typeof motivoGuid === 'string' ? motivoGuid.toUpperCase() : '';
  return Object.hasOwn(TicketAutoCfg, guid) ? TicketAutoCfg[guid] : undefined;
}
