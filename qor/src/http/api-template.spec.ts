/*
 * Checks that the template tag escapes inserted values but not the literal text around them, and
 * that `raw` escapes neither.
 */
import { apiTemplateStringFactory } from './api-template';

describe('addresses below a base', () => {
  const $api = apiTemplateStringFactory('https://server/api/');
  // Holds characters that would begin a new segment, query or fragment if left unescaped.
  const value = 'a/b?c=1&d#e f';

  it('keep an inserted value in its own segment, but for a raw one', () => {
    expect($api`user/info`).toBe('https://server/api/user/info');
    expect($api`tokens/${value}/files?id=${7}`).toBe(
      'https://server/api/tokens/a%2Fb%3Fc%3D1%26d%23e%20f/files?id=7',
    );
    expect($api.raw`utils/${value}`).toBe(`https://server/api/utils/${value}`);
  });
});
