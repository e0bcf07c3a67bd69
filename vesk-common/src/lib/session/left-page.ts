import { Action } from '@ngrx/store';
import { RestoreSelections, getSelections } from '@dalo/store/selections';
import { isSending } from '@qor/dialog/held-location';
import { Serializr } from '@vesk-common/page/serializr';
import {
  SLICE_PREFIX,
  deviceStorage,
  readStoredSlice,
  tabStorage,
} from '@vesk-common/storage/browser-storage';
import {
  AWAITED,
  CUT_OFF,
  LEFT_PAGE,
  TAB_OWNER,
  WAY_ON,
  clearSessionStorage,
} from '@vesk-common/storage/storage-utils';
import { AuthState, UserInfo } from './auth.models';
import { FK_AuthFeature, getAuth } from './store-keys';

/** Whose session has run out, and the customer record that they acted for. */
interface Awaited {
  idContatto?: number;
  idAnagrafica?: number;
}

/**
 * A page that somebody has to sign in for. That starts the app anew, and then leads back there. One that a link has
 * opened may be for anybody.
 */
export interface LeftPage extends Awaited {
  url: string;
  /** What selects there what was selected. */
  selections: Action[];
}

/** Why somebody who was sending something has lost their page. */
export type CutOff = 'end of session' | 'change of record';

/** Each tab has its own. */
export function keepPage(page: LeftPage): void {
  tabStorage.write(LEFT_PAGE, page);
}

/** For a session that has run out, before the app forgets it. Its customer is awaited in all tabs. */
export function leavePage(state: object, url: string): void {
  const { user, anagrafica } = getAuth(state);
  if (!user) {
    return;
  }
  const awaited: Awaited = { idContatto: user.idContatto, idAnagrafica: anagrafica?.idAnagrafica };
  deviceStorage.write(SLICE_PREFIX + AWAITED, awaited);
  noteCutOff('end of session');
  keepPage({ url, selections: [new RestoreSelections(getSelections(state))], ...awaited });
}

/** For somebody whose session has run out, in whatever tab, and who has not signed out. */
export function findAwaited(user?: UserInfo): Awaited | undefined {
  const awaited = readStoredSlice<Awaited>(AWAITED);
  return awaited?.idContatto === user?.idContatto ? awaited : undefined;
}

/** What was selected there belongs to a customer record. */
export function findLeftPage({
  user,
  anagrafica,
}: Pick<AuthState, 'user' | 'anagrafica'>): LeftPage | undefined {
  const left = Serializr.fromJson<LeftPage | null>(tabStorage.getItem(LEFT_PAGE));
  const isTheirs = left?.idContatto === user?.idContatto && left?.idAnagrafica === anagrafica?.idAnagrafica;
  return left && (left.idContatto === undefined || isTheirs) ? left : undefined;
}

export function forgetLeftPage(): void {
  tabStorage.removeItem(LEFT_PAGE);
}

/** For a page that is about to go. Whoever was sending something there hears of it afterwards, once. */
export function noteCutOff(by: CutOff): void {
  if (isSending()) {
    tabStorage.setItem(CUT_OFF, by);
  }
}

export function takeCutOff(): CutOff | null | undefined {
  return readStoredSlice<AuthState>(FK_AuthFeature)?.user && (take(CUT_OFF) as CutOff | null);
}

/**
 * Who signs in may stay where they are. That page may hold nothing but the form to sign in, which then leads on: to the
 * page that they have left, or where every sign-in leads.
 */
export function keepWayOn(here: string, left?: LeftPage, url?: string | null): void {
  const page = left && left.url !== here ? left : url && { url, selections: [] };
  if (page) {
    tabStorage.write(WAY_ON, page);
  }
}

/** Of the page that came with that sign-in, and of no later one. */
let wayOn: string | null | undefined;

export function takeWayOn(): string | undefined {
  const page = Serializr.fromJson<LeftPage | null>(wayOn);
  wayOn = undefined;
  if (page) {
    keepPage(page);
  }
  return page?.url;
}

function take(key: string): string | null | undefined {
  const kept = tabStorage.getItem(key);
  tabStorage.removeItem(key);
  return kept;
}

/**
 * For the start of each page: who has signed out, in whatever tab, leaves nothing in this one. Only whose session has
 * run out comes back to it.
 */
export function tidyTab(): void {
  wayOn = take(WAY_ON);
  const user = readStoredSlice<AuthState>(FK_AuthFeature)?.user;
  const customer = String((user ?? readStoredSlice<Awaited>(AWAITED))?.idContatto);
  const owner = tabStorage.getItem(TAB_OWNER);
  if (owner && owner !== customer) {
    clearSessionStorage();
  }
  if (user) {
    tabStorage.setItem(TAB_OWNER, customer);
    deviceStorage.removeItem(SLICE_PREFIX + AWAITED);
  }
}
