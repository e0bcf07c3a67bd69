import { HOST, atRest, expect, test, answerPictures } from './support/test.ts';

test.use({ viewport: { width: 1280, height: 900 } });

test('a customer filters invoices, downloads several at once and reads the movements of one', async ({
  customer,
  page,
}) => {
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-elenco-fatture', exact: true }).click();
  const rows = page.getByRole('row').filter({ hasText: /\d{4}\/00/ });
  const choose = (name: string, choice: string) =>
    page
      .getByRole('combobox', { name, exact: true })
      .press('ArrowDown')
      .then(() => page.getByRole('option', { name: choice, exact: true }).click());

  await page.getByRole('checkbox', { name: 'Seleziona tutto' }).click();
  const bar = page.getByRole('toolbar', { name: 'Fatture selezionate' });
  customer.expectedErrors.push(/Failed to load resource/);
  await customer.server.fail('pdf-bulk-async', { status: 0 });
  await bar.getByRole('button', { name: 'Scarica fatture' }).click();
  await expect(page.getByText('Non sappiamo se la richiesta è arrivata')).toBeVisible();
  await customer.server.heal();
  await bar.getByRole('button', { name: 'Scarica fatture' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Chiudi' }).click();
  await bar.getByRole('checkbox').click();
  await expect(bar).toBeHidden();

  await rows.nth(0).getByRole('checkbox').click();
  await rows.nth(2).getByRole('checkbox').click();
  await customer.expectAccessible();
  const download = page.waitForEvent('download');
  await bar.getByRole('button', { name: 'Scarica dettagli' }).click();
  expect((await download).suggestedFilename()).toBe('Fatture (2).zip');

  await atRest(page);
  const before = await rows.count();
  await page.getByRole('button', { name: 'Filtri' }).click();
  await choose('Emissione dal', 'gennaio');
  await expect(page.getByRole('button', { name: 'Applica filtri' })).toBeDisabled();
  await page.getByRole('combobox', { name: 'Anno Emissione dal' }).press('ArrowDown');
  await page.getByRole('option').first().click();
  // The hand moves a little during the press, which marks a letter.
  const site = page.locator('zel-sedi-picker').getByText(/^IT001/);
  await site.hover({ position: { x: 14, y: 10 } });
  await page.mouse.down();
  await site.hover({ position: { x: 21, y: 10 } });
  expect(await page.evaluate(() => String(getSelection()))).toHaveLength(1);
  await page.mouse.up();
  await expect(page.getByText('Sedi selezionate: 1')).toBeVisible();
  await customer.expectAccessible();
  await page.getByRole('button', { name: 'Applica filtri' }).click();
  await expect(rows).not.toHaveCount(before);
  await expect(rows.first()).toBeInViewport();

  await page.getByRole('link', { name: 'dettaglio movimenti' }).first().click();
  await expect(page.getByText('Incasso carta di credito')).toBeVisible();
});

test('a customer deactivates another user of the same customer record', async ({ customer, page }) => {
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-contatti-table' }).click();
  await page.getByRole('row', { name: 'Anna' }).getByRole('link', { name: 'dettaglio' }).click();
  await expect(page.getByText('anna.bellincioni', { exact: true })).toBeVisible();

  customer.expectedErrors.push(/status of 500/);
  await customer.server.fail('update-user-status', { status: 500, times: 1 });
  await page.getByRole('radio', { name: 'Non Attivo' }).check();
  await page.getByRole('button', { name: 'Salva' }).click();
  await expect(page.getByText('Non sappiamo se lo stato è stato salvato')).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Non Attivo' })).toBeChecked();
  await page.getByRole('button', { name: 'Salva' }).click();
  await expect(page.getByText('Non attivo', { exact: true })).toBeVisible();
});

test('a customer sees the contracts that a credit card pays', async ({ customer, page }) => {
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-creditcard-list' }).click();
  await page.getByRole('row', { name: 'Visa' }).getByRole('link').click();
  await expect(page.getByRole('row', { name: /Garibaldi/ })).toHaveCount(2);
});

test('a widget asks for a sign-in first, and reports unknown inputs and widget names', async ({ page }) => {
  await page.goto(`${HOST}/zel-storico-letture`);
  await page.getByLabel('Username').fill('maria.bellincioni');
  await page.getByLabel('Password').fill('Benvenuto1');
  await page.getByRole('button', { name: 'ACCEDI' }).click();
  await expect(page.locator('zel-storico-letture')).toBeVisible();
  await page.reload();
  await expect(page.locator('zel-storico-letture')).toBeVisible();

  await page.goto(`${HOST}/zel-storico-letture?inputs=${encodeURIComponent('{"riga":1}')}`);
  await expect(page.getByRole('alert')).toContainText('riga');
  await page.goto(`${HOST}/zel-niente`);
  await expect(page.getByRole('alert')).toContainText('zel-niente');
});

test('a link sets no inputs on the page of a retailer', async ({ customer, page }) => {
  customer.expectedErrors.push(/Failed to load resource/);
  const inputs = encodeURIComponent(JSON.stringify({ tokenNotFoundRedirectUrl: 'pagina' }));
  const published = HOST.replace('localhost', 'retailer.localhost');
  await page.goto(`${published}/zelk-adesione?token=x&inputs=${inputs}`);
  await expect(page.getByRole('heading', { name: 'Pagina non trovata' })).toBeVisible();
});

test('the page of a retailer shows the chosen supply, dates and dialogs, but no text of an address', async ({
  customer,
  page,
}) => {
  const published = HOST.replace('localhost', 'retailer.localhost');
  await customer.server.change('letture', {
    gas: [{ idSede: 7003, data: '2026-01-31T00:00:00', lettura: 1234, origineDati: 'Autolettura' }],
  });
  await customer.signIn('maria.bellincioni', `${published}/zel-lista-contratti`);
  await page
    .getByRole('row', { name: 'Piazza Santa Maria Maggiore 7' })
    .getByRole('link', { name: 'storico letture' })
    .click();
  await expect(page.getByRole('cell', { name: '1.234' })).toBeVisible();

  await page.goto(`${published}/zel-consumi-filters`);
  await page.getByRole('button', { name: 'Filtri' }).click();
  await expect(page.getByRole('combobox', { name: 'Da ottobre' })).toBeVisible();

  await page.goto(`${published}/zel-edit-info-profilo`);
  await expect(page.getByRole('dialog', { name: 'Modifica Telefono' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('link', { name: 'zel-edit-info-profilo' })).toBeVisible();

  await page.goto(`${published}/Il tuo contratto è sospeso`);
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(page.getByText('sospeso')).toHaveCount(0);
  await expect(page).toHaveTitle('Widget');
});

test('a page with several widget elements shows a list, the chosen site and the signed-in customer', async ({
  customer,
  page,
}) => {
  await answerPictures(page);
  await customer.signIn('maria.bellincioni', `${HOST}/pagina`);
  await expect(page.getByRole('row', { name: 'BANCA POPOLARE DEI MONTI' })).toBeVisible();
  await page
    .getByRole('row', { name: 'Piazza Santa Maria Maggiore 7' })
    .getByRole('button', { name: 'dettaglio' })
    .click();
  await expect(page.locator('zel-dettaglio-sede')).toContainText('PIAZZA SANTA MARIA MAGGIORE 7');
  await page.locator('zel-user-status-bar').getByRole('button').click();
  await expect(page.getByRole('menuitem', { name: 'Esci' })).toBeVisible();

  // The site that was looked at concerns no other page.
  await page.goto(`${HOST}/zel-inserimento-lettura?inputs=%7B%7D`);
  await expect(page.getByRole('button', { name: 'Inserisci lettura' })).toBeVisible();
});

test('a customer pays from a table on a phone, where each value of a row has a line of its own', async ({
  customer,
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  const tableConfig = {
    oneColumnModeBreakpoint: 'sm',
    columns: ['utilityicon', 'utilitytext', 'totalefattura'].map((fieldRef) => ({ fieldRef, xsmallView: 1 })),
    actions: [{ actionRef: 'onlinepayment', xsmallView: 2 }],
  };
  const inputs = encodeURIComponent(JSON.stringify({ tableConfig, multipleDownload: true }));
  await customer.signIn('maria.bellincioni', `${HOST}/zel-elenco-fatture?inputs=${inputs}`);
  await page.locator('tbody').getByText('Servizio', { exact: true }).first().click();
  await customer.expectAccessible();
  await page.getByRole('button', { name: 'Paga 1-Click' }).click();
  await expect(page.getByRole('heading', { name: '0048001' })).toBeVisible();
});

test('a stored card can’t pay while it is removed, and a lost answer shows as an unknown outcome', async ({
  customer,
  page,
}) => {
  customer.expectedErrors.push(/Failed to load resource/);
  await customer.server.fail('creditcard-disable', { status: 0 });
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-elenco-fatture', exact: true }).click();
  const remove = async () => {
    await page.getByRole('button', { name: 'Opzioni pagamento' }).first().click();
    await page.getByLabel('Rimuovi la carta salvata').check();
    await page.getByRole('button', { name: 'Prosegui' }).click();
  };
  await remove();
  await expect(page.getByText('Non sappiamo se la carta è stata rimossa')).toBeVisible();
  await customer.expectAccessible();

  await customer.server.heal();
  await page.context().route('**/creditcard-disable', async (route) => {
    await route.fetch();
    await route.abort();
  });
  const cutOff = await customer.holdBack('**/creditcard-disable');
  const payWithCard = page.getByRole('button', { name: 'Paga 1-Click' });
  await remove();
  await expect(payWithCard.first()).toBeDisabled();
  await customer.expectAccessible('creditcard-disable');
  cutOff();
  await expect(page.getByRole('button', { name: 'Paga', exact: true }).first()).toBeVisible();
  await expect(payWithCard).toHaveCount(0);
});

test('an invoice whose payment was begun in another tab can still be paid', async ({ customer, page }) => {
  await customer.signIn('maria.bellincioni', HOST);
  await page.getByRole('link', { name: 'zel-elenco-fatture', exact: true }).click();
  const other = await page.context().newPage();
  await other.goto(page.url());
  await other.getByRole('button', { name: 'Paga 1-Click' }).first().click();
  await expect(other).toHaveTitle('Cassa Serena');
  await other.close();
  await page.getByRole('button', { name: 'Paga 1-Click' }).first().click();
  await expect(page).toHaveTitle('Cassa Serena');
});
