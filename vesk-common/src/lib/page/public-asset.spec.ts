/*
 * Checks that an asset's address starts from the path that the page sets on `window`, and
 * otherwise from the public path of the deployment.
 */
import { publicAsset } from './public-asset';

afterEach(() => delete window.__vesk_public_path);

it.each([
  [
    'where the page keeps them',
    'https://sito.example/widget/',
    'https://sito.example/widget/assets/logo.svg',
  ],
  ['on a site of the retailer', undefined, 'https://www.zanfor.example/widget/assets/logo.svg'],
])('finds pictures %s', (_, path, address) => {
  window.__vesk_public_path = path;
  expect(publicAsset('logo.svg')).toBe(address);
});
