import { Action } from '@ngrx/store';
import { readStoredSlice, tabStorage } from '@vesk-common/storage/browser-storage';
import { RETURN_PAGE } from '@vesk-common/storage/storage-utils';
import { AuthState, UserInfo } from './auth.models';
import { FK_AuthFeature } from './session-selectors';

/** The hash of an address may hold actions, which must not run again, and tokens, which must not be stored. */
export const withoutHash = (url: string) => url.split('#', 1)[0];

/** The page where a session ended, or that a link opened without one. The next sign-in leads there. */
interface ReturnPage {
  /** Never with a hash, which may hold tokens. */
  url: string;
  /** Actions that restore the page's selections. */
  selections: Action[];
  /** The user whose session ended. Without one, the page is for the next user who signs in. */
  idContatto?: number;
  /** The customer record that they acted for. */
  idAnagrafica?: number;
}

/** Each tab has its own return page. */
export function keepReturnPage(page: ReturnPage): void {
  tabStorage.write(RETURN_PAGE, page);
}

/** For a page that asks for a sign-in. If its session has just run out, it is kept already, with its selections. */
export function keepOpenedPage(url: string, selections: Action[]): void {
  if (tabStorage.read<ReturnPage>(RETURN_PAGE)?.url !== url) {
    keepReturnPage({ url, selections });
  }
}

export function findReturnPage({ idContatto }: UserInfo): ReturnPage | undefined {
  const page = tabStorage.read<ReturnPage>(RETURN_PAGE);
  return page && (page.idContatto ?? idContatto) === idContatto ? page : undefined;
}

/** Called at the start of each page. The return page is kept until a user is signed in, and is read once. */
export function takeReturnPage(): ReturnPage | undefined {
  const user = readStoredSlice<AuthState>(FK_AuthFeature)?.user;
  const page = user && findReturnPage(user);
  if (user) {
    tabStorage.removeItem(RETURN_PAGE);
  }
  return page;
}
