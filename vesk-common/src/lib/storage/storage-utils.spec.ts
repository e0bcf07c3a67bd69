/*
 * Checks which keys of local storage survive clearing, with the default exclusions and with none.
 */
import { clearLocalStorage } from './storage-utils';

it('deletes all keys except those that stay after a sign-out', () => {
  const keys = ['vesk-app-auth', 'loginUrl', 'vesk-playground-x', 'other'];
  keys.forEach((key) => localStorage.setItem(key, '1'));

  clearLocalStorage();
  expect(Object.keys(localStorage).sort()).toEqual(['loginUrl', 'vesk-playground-x']);

  // An empty list excludes nothing, so the two keys that survived the default call go too.
  clearLocalStorage([]);
  expect(localStorage).toHaveLength(0);
});
