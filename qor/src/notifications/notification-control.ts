interface QorNotificationConfig {
  id: string;
  creationDate: Date;
  /** HTML. */
  body: string;
  /** The address that the notification leads to. */
  action: string;
  /** Such as "icon:notifications_active:gray". */
  icon: string;
  isRead: boolean;
  /** The server keeps it. */
  isHistoricized: boolean;
  /** Names the component that draws it. */
  templateType: string;
}

/** Executes the commands of a notification. */
interface Commands {
  markAsRead(id: string, markAsRead: boolean): void;
  remove(id: string): void;
}

/** One notification of the centre. */
export class QorNotificationControl {
  constructor(
    readonly _config: QorNotificationConfig,
    private readonly service: Commands,
  ) {}

  markAsRead(markAsRead: boolean): void {
    this.service.markAsRead(this._config.id, markAsRead);
  }

  remove(): void {
    this.service.remove(this._config.id);
  }
}
