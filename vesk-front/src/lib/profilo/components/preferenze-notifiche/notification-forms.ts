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
  before?: QorFormGroup,
): QorFormGroup {
  const boxes = idCanaliNotifica.map((idCanale) => {
    const name = nameOf({ idNotificaCategoria, idCanaliNotifica: idCanale });
    const isThis = (one: Parameters<typeof nameOf>[0]) => nameOf(one) === name;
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

/**
 * What the customer could choose, as the server takes it: all at once. What was not changed here stays as the server has
 * it by now.
 */
export function chosenNotifications(
  forms: readonly QorFormGroup[],
  latest: readonly NotificationContattoPreference[],
) {
  return forms.flatMap((form) =>
    Object.entries(enabledValue(form)).map(([name, shown]) => {
      const [, idNotificaCategoria, idCanaliNotifica] = name.split('-');
      const stored = form.controls[name].dirty ? undefined : latest.find((one) => nameOf(one) === name);
      return { idNotificaCategoria, idCanaliNotifica, attivo: (stored?.attivo ?? shown) === true };
    }),
  );
}
