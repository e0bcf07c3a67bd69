export interface CanaliNotifica {
  idCanaliNotifica: number;
  descrizione: string;
}

export interface NotificaCategoria {
  idNotificaCategoria: number;
  descrizione: string;
  /** The customers for whom the category is. */
  target?: string | null;
  descrizioneEstesa: string;
}

/** The channels that the retailer uses until the customer chooses others. */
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
  /** The kind of record that the notification is about: "Reclami", "ContrattiRighe" or another one. */
  link: string;
  /** JSON text with `IDReclamo` for "Reclami" or `IDRigaContratto` for "ContrattiRighe". */
  linkParametri: string;
}
