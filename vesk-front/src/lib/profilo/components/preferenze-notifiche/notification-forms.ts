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

const nameOf = ({
  idNotificaCategoria,
  idCanaliNotifica,
}: Pick<NotificationContattoPreference, 'idNotificaCategoria' | 'idCanaliNotifica'>) =>
  `cat-${idNotificaCategoria}-${idCanaliNotifica}`;

/** A box for each channel of a category: as the customer chose, else as the retailer sends by itself. */
export function notificationForm(
  builder: QorFormBuilder,
  { idNotificaCategoria, idCanaliNotifica }: NotificationsConfig,
  { canali, defaults, chosen }: NotificationPreferences,
): QorFormGroup {
  const boxes = idCanaliNotifica.map((idCanale) => {
    const name = nameOf({ idNotificaCategoria, idCanaliNotifica: idCanale });
    const isThis = (one: Parameters<typeof nameOf>[0]) => nameOf(one) === name;
    const byDefault = defaults.find(isThis);
    const isOn = byDefault?.forza || (chosen.find(isThis)?.attivo ?? byDefault !== undefined);
    const label = canali.find(({ idCanaliNotifica: id }) => id === idCanale)?.descrizione ?? '';
    return [name, builder.checkbox(isOn, label, { disabled: byDefault?.forza })] as const;
  });
  return builder.group(
    Object.fromEntries(boxes),
    qorRenderResponsiveGroup({ rows: [boxes.map(([name]) => [name, [12, 4, 2, 2]])] }),
  );
}

/** What the customer could choose, as the server takes it: all at once. */
export function chosenNotifications(forms: readonly QorFormGroup[]) {
  return forms.flatMap((form) =>
    Object.entries(enabledValue(form)).map(([name, attivo]) => {
      const [, idNotificaCategoria, idCanaliNotifica] = name.split('-');
      return { idNotificaCategoria, idCanaliNotifica, attivo: attivo === true };
    }),
  );
}
