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
  /** What it speaks of: "Reclami", "ContrattiRighe" or anything else. */
  link: string;
  /** JSON text that holds `IDReclamo` or `IDRigaContratto` for the first two. */
  linkParametri: string;
}
