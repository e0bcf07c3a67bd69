export interface CanaliNotifica {
  idCanaliNotifica: number;
  descrizione: string;
}

export interface NotificaCategoria {
  idNotificaCategoria: number;
  descrizione: string;
  /** Whom the category is for. */
  target?: string | null;
  descrizioneEstesa: string;
}

/** What the retailer sends unless the customer says otherwise. */
export interface NotificationDefaultPreferenceConfig {
  idNotificaCategoria: number;
  idCanaliNotifica: number;
  /** The customer cannot switch it off. */
  forza: boolean;
}

export interface NotificationContattoPreference {
  idNotificaCategoria: number;
  idCanaliNotifica: number;
  attivo: boolean;
}

/** The channels that the profile offers for a category. */
export interface NotificationWidgetConfig {
  idNotificaCategoria: number;
  idCanaliNotifica: number[];
}

export interface NotificaWeb {
  idNotificaMessage: number;
  dataSchedulazione: Date;
  /** HTML. */
  contenuto: string;
  letta: boolean;
  link: 'Reclami' | 'ContrattiRighe';
  /** JSON text that holds `IDReclamo` or `IDRigaContratto`. */
  linkParametri: string;
}
