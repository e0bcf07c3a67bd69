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

/** A category of notifications in the profile, with the channels on offer. */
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

/** Checkboxes for the channels of a category, set to the customer's choice or else to the retailer's default. */
export function notificationForm(
  builder: QorFormBuilder,
  { idNotificaCategoria, idCanaliNotifica }: NotificationsConfig,
  { canali, defaults, chosen }: NotificationPreferences,
): QorFormGroup {
  const boxes = idCanaliNotifica.map((idCanale) => {
    const name = nameOf({ idNotificaCategoria, idCanaliNotifica: idCanale });
    const hasName = (preference: Parameters<typeof nameOf>[0]) => nameOf(preference) === name;
    const byDefault = defaults.find(hasName);
    const isOn = byDefault?.forza || (chosen.find(hasName)?.attivo ?? byDefault !== undefined);
    const label = canali.find(({ idCanaliNotifica: id }) => id === idCanale)?.descrizione ?? '';
    return [name, builder.checkbox(isOn, label, { disabled: byDefault?.forza })] as const;
  });
  return builder.group(
    Object.fromEntries(boxes),
    qorRenderResponsiveGroup({ rows: [boxes.map(([name]) => [name, [12, 4, 2, 2]])] }),
  );
}

/** The state of all checkboxes that the customer can change, in the server's format. */
export function chosenNotifications(forms: readonly QorFormGroup[]) {
  return forms.flatMap((form) =>
    Object.entries(enabledValue(form)).map(([name, attivo]) => {
      const [, idNotificaCategoria, idCanaliNotifica] = name.split('-');
      return { idNotificaCategoria, idCanaliNotifica, attivo: attivo === true };
    }),
  );
}
