/*
 * Turns the kind and the JSON parameters of a notification into an address that carries an action
 * for the target page. The settings supply the two base addresses, so configIsValid has to accept
 * them first; it also narrows their type to LinkConfig.
 */
import { NotificaWeb } from '@vesk-common/notifiche/models/notifiche.models';
import { ConfigKeys } from '@vesk-common/config/store/config.models';
import { addLinkActions } from '@vesk-common/page/link-payload';
import { Serializr } from '@vesk-common/page/serializr';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { UseReclamo } from '@vesk-front/requests/store/ticketing.actions';

export type LinkConfig = ConfigKeys &
  Required<Pick<ConfigKeys, 'zelTicketUrl' | 'zelContractUrl' | 'zelNotificationPageSize'>>;

type LinkParameters = Partial<Record<'IDReclamo' | 'IDRigaContratto', number | string>> | null | undefined;

/** True if the settings that notifications need are there. */
export function configIsValid(config: ConfigKeys | undefined): config is LinkConfig {
  // A missing page size counts as 0 and is refused, as are empty addresses.
  return Boolean(config?.zelTicketUrl && config.zelContractUrl && (config.zelNotificationPageSize ?? 0) > 0);
}

/** The link of a notification, which selects its record. Undefined for other kinds. */
export function getNotificationAction(
  { link, linkParametri }: NotificaWeb,
  { zelTicketUrl, zelContractUrl }: LinkConfig,
): string | undefined {
  const parameters = Serializr.fromJson<LinkParameters>(linkParametri);
  // The kind and its own id must both be there; an id of 0 counts as missing.
  if (link === 'Reclami' && parameters?.IDReclamo) {
    return addLinkActions(zelTicketUrl, new UseReclamo(wholeNumber(parameters.IDReclamo), 'local'));
  }
  if (link === 'ContrattiRighe' && parameters?.IDRigaContratto) {
    const idRigaContratto = wholeNumber(parameters.IDRigaContratto);
    return addLinkActions(zelContractUrl, new UseFornitura({ idRigaContratto }, 'local'));
  }
  return undefined;
}

/**
 * Ids come as numbers or as text, and the actions get a number: "42" becomes 42.
 */
const wholeNumber = (id: number | string) => parseInt(String(id), 10);
