import type {
  AdesioneConfig,
  AdesioneSaveModel,
  StageAuth,
} from '../vesk-common/src/lib/adesione/models/adesione.ts';
import { expect, test } from './support/test.ts';

const MAIN = `http://localhost:${process.env.STAND_IN_PORT}`;
const ENROLLMENT = `http://localhost:${process.env.ENROLLMENT_PORT}/api/v1`;

test('the stand-in server lets a customer begin a contract, leave it, continue by a mailed link and sign it', async ({
  customer,
}) => {
  let authority = '';
  const send = (method: string, url: string, body?: object | null) =>
    fetch(url, {
      method,
      headers: {
        'x-env': customer.server.world,
        Authorization: authority,
        ...(!(body instanceof FormData) && { 'Content-Type': 'application/json' }),
      },
      body: body instanceof FormData ? body : body && JSON.stringify(body),
    });
  const get = async (url: string) => (await send('GET', url)).json();
  const post = async (url: string, body: object | null = null) => (await send('POST', url, body)).json();

  // The offer and its twin name each other.
  const { adesione, template } = (await get(
    `${MAIN}/api/contracts/tokens/casa-prezzo-fisso`,
  )) as AdesioneConfig;
  const { idAdesione, token, twinToken } = adesione;
  const twin = (await get(`${MAIN}/api/contracts/tokens/${twinToken}`)) as AdesioneConfig;
  expect(twin.adesione.twinToken).toBe(token);

  // The first step. The server creates the stage before the first save, because a user name is reserved for it.
  const { IdStage, Token } = (await post(
    `${ENROLLMENT}/retailer/idstage-generate/${idAdesione}`,
  )) as StageAuth;
  const contract = `${ENROLLMENT}/retailer/contratto/${IdStage}`;
  const Contratto = {
    IdAdesione: idAdesione,
    ContattoLegale: { Email: 'anna.serra@example.it', Cellulare: '+39 333 1002001' },
  };
  const saved = (await post(`${contract}?IdStage=${IdStage}&token=${Token}`, Contratto)) as AdesioneSaveModel;
  expect(saved).toMatchObject({ IdStage, Token, Contratto: { ...Contratto, SedeFornitura: null } });
  expect((await send('POST', `${contract}?IdStage=${IdStage}&token=other`, Contratto)).status).toBe(403);

  // The customer confirms the phone number with a code.
  authority = `Retailer ${Token}`;
  const validation = `${MAIN}/api/contracts-validation/${IdStage}`;
  const confirmations = () => get(`${validation}/actions?idAdesione=${idAdesione}`);
  const codiceOtp = '481516';
  const checkNumber = () => post(`${validation}/otp/phone/check-phone-verification-code`, { codiceOtp });
  expect((await confirmations()).toContinue.confirmPhone).toBe(true);
  expect(await checkNumber()).toEqual({ isValid: false });
  await post(`${validation}/otp/phone/send-phone-verification-code`);
  expect(await checkNumber()).toEqual({ isValid: true });
  expect((await confirmations()).toContinue.confirmPhone).toBe(false);
  await post(`${contract}/state?token=${Token}`, { step: '1' });

  // The customer leaves, and opens the contract from the mail on a page that doesn't know its token.
  const recovery = `${MAIN}/api/contracts-recovery/${IdStage}/email`;
  await post(`${recovery}/send-email-contract-recovery-token?idAdesione=${idAdesione}`, {
    returnUrl: 'http://host/zelk-adesione',
    emailAddress: 'anna.serra@example.it',
  });
  authority = '';
  const [link] = await customer.server.mailedLinks();
  const [page, payload] = link.split('#vskdo=');
  expect(page).toBe('http://host/zelk-adesione');
  const [action] = JSON.parse(atob(decodeURIComponent(payload)));
  const recover = () => post(`${recovery}/check-email-recovery-contract-token`, action);
  const found = await recover();
  expect(found).toEqual({ isCompleted: false, newAuthToken: Token, adesioneToken: token, recoveryStep: 1 });
  expect(await get(`${contract}?token=${found.newAuthToken}`)).toMatchObject({ IdStage, Contratto });

  // The documents of the last step: one to read, one to upload.
  const [[download, { label }]] = Object.entries(template.downloads ?? {});
  const { access_token } = await post(`${MAIN}/api/authorization/zelk-auth-operation-token`, {
    clientId: 'browser',
    fingerprint: '1',
    operationType: 'zelk-attachment-download',
    operationData: `${token}:${download}`,
  });
  const file = await send(
    'GET',
    `${MAIN}/api/contracts/tokens/${token}/attachments/${download}?token=${access_token}`,
  );
  expect(file.headers.get('content-disposition')).toContain(label);
  const [slot] = Object.keys(template.uploads ?? {});
  const documents = `${ENROLLMENT}/retailer/${token}/upload-zelk/${slot}`;
  const form = new FormData();
  form.append('file', new Blob(['%PDF']), 'carta.pdf');
  const document = await post(`${documents}/send?token=${Token}`, form);
  expect((await get(`${documents}?token=${Token}`)).files).toEqual([document]);
  await post(
    `${ENROLLMENT}/retailer/${token}/uploadlog/${document.idUploadLog}?action=delete&token=${Token}`,
  );
  expect((await get(`${documents}?token=${Token}`)).files).toEqual([]);

  // A contract is complete only after its signature.
  authority = `Retailer ${Token}`;
  await post(`${contract}/state?token=${Token}`, { step: '2' });
  const complete = async () => (await send('POST', `${contract}/complete-import?token=${Token}`)).status;
  expect((await confirmations()).toComplete.confirmViaPhone).toBe(true);
  expect(await complete()).toBe(400);
  await post(`${validation}/otp/phone/send-contract-confirmation-code`);
  await post(`${validation}/otp/phone/check-contract-confirmation-code`, { codiceOtp });
  expect(await complete()).toBe(200);
  expect((await recover()).isCompleted).toBe(true);
});

test('the stand-in server registers or refuses a card, and tells the page that embeds it', async ({
  customer: { page, server },
}) => {
  const back = `${MAIN}/message-to-parent.html`;
  const { data } = (await server.call('POST', 'api/payment/register-credit-card', {
    SuccessUrl: `${back}?esitoPagamento=1`,
    FailureUrl: `${back}?esitoPagamento=0`,
  })) as { data: { creditCardRegistrationUrl: string; postData: Record<string, string> } };
  const fields = new URLSearchParams({ actionUrl: data.creditCardRegistrationUrl, ...data.postData });
  for (const [button, esitoPagamento, esito] of [
    ['Registra', '1', 'OK'],
    ['Carta rifiutata', '0', 'KO'],
  ]) {
    await page.setContent(`<iframe src="${MAIN}/get-to-post-redirect.html?${fields}"></iframe>`);
    const told = page.evaluate(
      () => new Promise((resolve) => window.addEventListener('message', ({ data }) => resolve(data))),
    );
    await page.frameLocator('iframe').getByRole('button', { name: button, exact: true }).click();
    expect(await told).toEqual({ codTrans: data.postData.codTrans, esitoPagamento, esito });
  }
});
