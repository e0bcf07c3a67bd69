import { HOST, expect, test } from './support/test.ts';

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

test.use({ viewport: { width: 1280, height: 900 } });

test('a web page that the browser translates shows the latest texts', async ({ page, customer }) => {
  await page.addInitScript(translate);
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-fattura-detail', exact: true }).click();
  await expect(page.getByText('Non pagata')).toBeVisible();
  const { all } = (await customer.server.change('fatture', {})) as { all: object[] };
  const paid = { codiceStatoPagamento: 1, statoPagamento: 'Pagata', pagamentoOnlineAbilitato: false };
  await customer.server.change('fatture', { all: all.map((bill) => ({ ...bill, ...paid })) });
  await customer.server.fail('invoice-checkout', { status: 204 });
  await page.getByRole('button', { name: 'Paga 1-Click' }).click();
  await page.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.getByText('Pagata', { exact: true })).toBeVisible();

  await customer.signIn('giulia.conti', HOST);
  await page.getByRole('link', { name: 'zel-elenco-fatture', exact: true }).click();
  await expect(page.getByText('1 - 10 di 1920')).toBeVisible();
  await page.getByRole('button', { name: 'Pagina successiva' }).click();
  await expect(page.getByText('11 - 20 di 1920')).toBeVisible();
});
