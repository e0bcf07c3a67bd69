import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormGroup } from '@qor/forms/form-group';
import { enabledValue } from '@qor/forms/form-state';
import { qorRenderResponsiveGroup } from '@qor/forms/group-layout';
import {
  CanaliNotifica,
  NotificationContattoPreference,
  NotificationDefaultPreferenceConfig,
  NotificationWidgetConfig,
} from '@vesk-common/notifiche/models/notifiche.models';

/** A category as the profile shows it, with the channels that it offers. */
export interface NotificationsConfig extends NotificationWidgetConfig {
  description: string;
}

export interface NotificationPreferences {
  canali: readonly CanaliNotifica[];
  defaults: readonly NotificationDefaultPreferenceConfig[];
  chosen: readonly NotificationContattoPreference[];
}

/** A box for each channel of a category: as the customer chose, else as the retailer sends by itself. */
export function notificationForm(
  builder: QorFormBuilder,
  { idNotificaCategoria, idCanaliNotifica }: NotificationsConfig,
  { canali, defaults, chosen }: NotificationPreferences,
  before?: QorFormGroup,
): QorFormGroup {
  const boxes = idCanaliNotifica.map((idCanale) => {
    const isThis = (one: Pick<NotificationContattoPreference, 'idNotificaCategoria' | 'idCanaliNotifica'>) =>
      one.idNotificaCategoria === idNotificaCategoria && one.idCanaliNotifica === idCanale;
    const name = `cat-${idNotificaCategoria}-${idCanale}`;
    const byDefault = defaults.find(isThis);
    const unsaved = before?.controls[name]?.dirty ? before.controls[name] : undefined;
    const isOn =
      byDefault?.forza || (unsaved?.value ?? chosen.find(isThis)?.attivo ?? byDefault !== undefined);
    const label = canali.find(({ idCanaliNotifica: id }) => id === idCanale)?.descrizione ?? '';
    const box = builder.checkbox(isOn, label, { disabled: byDefault?.forza });
    if (unsaved) {
      box.markAsDirty();
    }
    return [name, box] as const;
  });
  return builder.group(
    Object.fromEntries(boxes),
    qorRenderResponsiveGroup({ rows: [boxes.map(([name]) => [name, [12, 4, 2, 2]])] }),
  );
}

/** What the customer could choose, as the server takes it. */
export function chosenNotifications(forms: readonly QorFormGroup[]) {
  return forms.flatMap((form) =>
    Object.entries(enabledValue(form)).map(([name, attivo]) => {
      const [, idNotificaCategoria, idCanaliNotifica] = name.split('-');
      return { idNotificaCategoria, idCanaliNotifica, attivo: attivo === true };
    }),
  );
}
