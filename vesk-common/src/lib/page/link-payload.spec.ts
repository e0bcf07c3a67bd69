/*
 * Checks that `addLinkActions` keeps the other parameters after "#" and puts new actions behind
 * those already packed there, and that `readLinkPayload` finds the new one last.
 */
import { addLinkActions, readLinkPayload } from './link-payload';
import { Serializr } from './serializr';

const pack = (...actions: unknown[]) => Serializr.toJson(actions, { b64: true, uri: true });

const added = { token: 'abc', type: '[auth] SharedLogin' };
// Its Base64 text holds all three signs that an address escapes.
const own = { idBanca: '>>>???~~', type: '[Banche] Use' };
const alone = `vskdo=${pack(added)}`;
const both = `vskdo=${pack(own, added)}`;

describe('actions added to an address', () => {
  // "%%%" doesn't fit the payload pattern, so the list starts empty and the parameter is replaced.
  // In "my_vskdo" the underscore is a word character, so `\b` finds no start there. Splitting at
  // "#" gives a third piece, "b=2", which is dropped.
  it.each([
    ['no hash', '', alone],
    ['an empty hash', '#', alone],
    ['other parameters', '#a=1&b=2', `a=1&b=2&${alone}`],
    ['actions of its own between others', `#a=1&vskdo=${pack(own)}&b=2`, `a=1&${both}&b=2`],
    ['actions after an escaped "="', `#vskdo%3D${pack(own)}`, both],
    ['actions after a path', `#/page?vskdo=${pack(own)}`, `/page?${both}`],
    ['unreadable actions', '#vskdo=%%%&b=2', `${alone}&b=2`],
    ['a parameter of a similar name', '#my_vskdo=1', `my_vskdo=1&${alone}`],
    ['a second "#"', '#a=1#b=2', `a=1&${alone}`],
  ])('follow what is there: %s', (_what, hash, expected) => {
    const address = addLinkActions(`https://example.test/page?c=3${hash}`, added);
    expect(address).toBe(`https://example.test/page?c=3#${expected}`);
    expect(readLinkPayload(address).at(-1)).toEqual(added);
  });
});
