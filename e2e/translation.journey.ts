import { expect, test } from './support/test.ts';

/**
 * Puts a `font` element in place of each text, as a browser does when it translates a page. The words stay the same, so
 * that the journey finds them.
 */
function translate(): void {
  const isSkipped = ({ data, parentElement }: Text) =>
    !data.trim() || parentElement?.closest('font, .notranslate, head, script, style');
  const replaceAll = () => {
    const walker = document.createTreeWalker(document, NodeFilter.SHOW_TEXT);
    const texts: Text[] = [];
    while (walker.nextNode()) {
      texts.push(walker.currentNode as Text);
    }
    for (const text of texts.filter((one) => !isSkipped(one))) {
      const translation = document.createElement('font');
      translation.append(text.data);
      text.replaceWith(translation);
    }
  };
  new MutationObserver(replaceAll).observe(document, { childList: true, characterData: true, subtree: true });
}

test('a page that the browser translates shows the latest texts', async ({ page, customer }) => {
  await page.addInitScript(translate);
  await customer.signIn('maria.bellincioni', '/18?idfattura=48001');
  await expect(page.getByText('Non pagata')).toBeVisible();
  const { all } = (await customer.server.change('fatture', {})) as { all: object[] };
  const paid = { codiceStatoPagamento: 1, statoPagamento: 'Pagata', pagamentoOnlineAbilitato: false };
  await customer.server.change('fatture', { all: all.map((bill) => ({ ...bill, ...paid })) });
  await customer.server.fail('invoice-checkout', { status: 204 });
  await page.getByRole('button', { name: 'Paga 1-Click' }).click();
  await page.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();

  await customer.signIn('giulia.conti', '/20');
  const list = page.getByRole('list');
  await expect(list.getByText('Via Dei Mille 1', { exact: true }).first()).toBeVisible();
  await list.evaluate((element) => element.scrollBy({ top: 8000, behavior: 'instant' }));
  await list.getByRole('button', { name: 'IT001E48271706' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Dettaglio Fornitura' })).toBeVisible();
  await expect(page.getByText('IT001E48271706')).toBeVisible();
});
