/*
 * Renders InfoProfiloComponent with stubbed services and checks the rows the customer sees. A
 * shared helper sets up the store state, the modules and the inputs, waits for the page to settle
 * and reduces the two detail cards to label and value pairs. The first test covers contacts and
 * pending confirmations, the table after it covers which consents appear, with which label and
 * value.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { of } from 'rxjs';
import { UserInfo } from '@vesk-common/auth/auth.models';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PrivacyConfig } from '../../models/privacy-config';
import { UserService } from '../../services/user.service';
import { ValidazioneService } from '../../services/validazione.service';
import { InfoProfiloComponent } from './info-profilo.component';

/**
 * Gives A the id 1, B the id 2 and C the id 3, so a stored choice of '3,1' has to read 'C, A'.
 */
const canali = ['A', 'B', 'C'].map((description, index) => ({ id: index + 1, description }));

async function open(user: Partial<UserInfo>, moduli: string[], inputs: object) {
  TestBed.configureTestingModule({
    providers: [
      provideStore({
        // These reducers ignore their actions, so the state keeps the given user whatever the
        // component dispatches.
        auth: () => ({ user }),
        config: () => ({ config: {} }),
        // Turns ['fen-x-06'] into { 'fen-x-06': true }.
        moduli: () => ({ moduli: Object.fromEntries(moduli.map((code) => [code, true])) }),
      }),
      { provide: APP_CONFIG, useValue: { isMobileApp: false } },
      { provide: LookupService, useValue: { getCanaliContatto: () => of(canali) } },
      { provide: UserService, useValue: { getUserInfo: () => of({ userInfo: user }) } },
      {
        provide: ValidazioneService,
        useValue: { getPendingValidation: () => of({ email: null, phone: '+39 347' }) },
      },
    ],
  });
  const fixture = TestBed.createComponent(InfoProfiloComponent);
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  // Relies on the order in the template: the first card holds the personal data, the second the
  // consents. Only the first child node of each part is read, so further nodes inside it do not
  // disturb the comparison.
  const [info, privacy] = [...page.querySelectorAll('vesk-detail')].map((card) =>
    [...card.querySelectorAll('.dalo-detail-card-item')].map((row) =>
      ['label', 'value'].map((part) =>
        row.querySelector(`.dalo-detail-card-item__${part}`)?.firstChild?.textContent?.trim(),
      ),
    ),
  );
  return { page, info, privacy };
}

it('shows the configured contacts, with a hint where a confirmation is pending', async () => {
  // The null entry must not produce a row, and the other two must keep the order of this object.
  const fieldsConfig = { cellulare: { visible: true }, email: { visible: true }, fax: null };
  const { page, info } = await open({ nome: 'Maria' }, [], { fieldsConfig });
  expect(info.map(([label]) => label)).toEqual(['Nome', 'Cognome', 'Codice fiscale', 'Cellulare', 'Email']);
  // Hidden hints are left out. Only the phone has a pending confirmation in the stub, so one hint
  // remains.
  const hints = [...page.querySelectorAll<HTMLElement>('.dalo-detail-card-item__hint:not([hidden])')];
  expect(hints.map(({ textContent }) => textContent)).toEqual([
    'Hai una validazione in sospeso per il numero +39 347',
  ]);
});

const CONTRACT = 'Autorizzo al trattamento dei miei dati ai sensi del Regolamento (UE) 2016/679';
const MARKETING = 'Autorizzo al trattamento dei miei dati con finalità di marketing';
const CHANNELS = 'Preferenze canali di contatto';
/**
 * Only the marketing consent has a document here, so no other optional consent may appear with it.
 */
const links = { linkPrivacyCommerciale: '/privacy' };
const agreed = { privacyCommerciale: true };

// Columns: name, user, active modules, privacy configuration, expected rows. The contract row is
// expected in each case, even with visible: false, and reads 'Sì' although no user here carries a
// value for it. In the last case the retailer's own settings take over, so the marketing link
// alone no longer brings up a row.
it.each<[string, Partial<UserInfo>, string[], PrivacyConfig, string[][]]>([
  ['without documents', agreed, [], {}, [[CONTRACT, 'Sì']]],
  [
    'with channels in the order of the choice',
    { ...agreed, preferenzeCanaliContatto: '3,1' },
    ['fen-x-06'],
    links,
    [
      [CONTRACT, 'Sì'],
      [MARKETING, 'Sì'],
      [CHANNELS, 'C, A'],
    ],
  ],
  [
    'with an unknown channel',
    { ...agreed, preferenzeCanaliContatto: '4' },
    ['fen-x-06'],
    {},
    [
      [CONTRACT, 'Sì'],
      [CHANNELS, '-'],
    ],
  ],
  [
    'without channels when the customer refuses marketing',
    { privacyCommerciale: false },
    ['fen-x-06'],
    links,
    [
      [CONTRACT, 'Sì'],
      [MARKETING, 'No'],
    ],
  ],
  [
    "with the retailer's own labels",
    {},
    ['fen-hvx-x-00a'],
    {
      ...links,
      informativa: { label: 'Contratto', visible: false },
      profilazioneConsumo: { label: 'Profilo', visible: true },
    },
    [
      ['Contratto', 'Sì'],
      ['Profilo', 'Non specificato'],
    ],
  ],
])('shows the consents %s', async (_, user, moduli, privacyConfig, rows) => {
  const { privacy } = await open(user, moduli, { privacyConfig });
  expect(privacy).toEqual(rows);
});
