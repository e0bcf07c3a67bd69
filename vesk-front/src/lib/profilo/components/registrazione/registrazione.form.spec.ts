/*
 * Runs the sign-up form against a fake server: entries go in through `patchValue` or `setValue`,
 * and the specs read back errors, visibility and the body that `profiloContatto` makes. `create`
 * gives each spec its own form and `ControlliAnagrafica`, while the `server` object is shared and
 * its customer code lookup is reset before each spec. The record found by that lookup lives in
 * `controlli.anagrafica$` and decides whether the holder and company fields appear. Timers are
 * fake, so a spec has to advance them wherever a check waits.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { BehaviorSubject, Observable, Subject, of, throwError } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { LookupBase } from '@vesk-common/lookup';
import { PrivacyConfig } from '../../models/privacy-config';
import { AnagraficaTrovata } from '../../models/profilo.models';
import { RegistrazioneService } from '../../services/registrazione.service';
import { customConsensi, standardConsensi } from './consensi';
import { ControlliAnagrafica } from './controlli-anagrafica';
import { profiloContatto } from './profilo-contatto';
import { RegistrazioneSettings, registrazioneForm } from './registrazione.form';

/**
 * The fiscal codes have to fit the names typed with them, or the name check of `user_cfisc` fails.
 * `SRRNNA` fits Serra Anna, and `RVICRL` below fits Riva Carlo.
 */
const ANNA = 'SRRNNA80A01H223H';
const CARLO = 'RVICRL80A01H223G';
/**
 * Mask '0' carries no tag, so this record is refused as soon as a spec requires tag '4'. The cast
 * to `never` lets a plain letter pass for the declared type.
 */
const FLAT: AnagraficaTrovata = { idAnagrafica: 1, tipoPersona: 'F' as never, stickersBitMask: '0' };
/**
 * Mask '4' satisfies a required tag '4', and this type of person makes the VAT field appear.
 */
const COMPANY: AnagraficaTrovata = { idAnagrafica: 2, tipoPersona: 'G' as never, stickersBitMask: '4' };

/** Anna is the holder of the flat. No user has an account yet. */
const server = {
  getAnagraficaInfoByCodiceCliente: vi.fn<(codice: string) => Observable<AnagraficaTrovata | null>>(),
  alreadyExistsUserInAnagrafica: () => of({ exists: false }),
  // Either code is enough for a match, and the record id is ignored. Anna's code therefore matches
  // both records, while Carlo's matches none, which makes him a user who is not the holder.
  existsMatchAnagrafica: (_: number, cfisc?: string | null, piva?: string | null) =>
    of({ exists: cfisc === ANNA || piva === '02002560357' }),
  existsUsername: () => of({ exists: false }),
  // An empty answer means that the password meets the policy.
  checkPasswordPolicy: () => of({}),
};

/**
 * `settings` replaces whole entries of the defaults, so a spec that passes `canali` must give both
 * its list and its `edit`. `stickersIncluded` goes to the checks, not to the form.
 */
const create = (settings: Partial<RegistrazioneSettings> = {}, stickersIncluded?: string[]) => {
  const service = server as unknown as RegistrazioneService;
  const controlli = new ControlliAnagrafica(service, { stickersIncluded });
  const form = registrazioneForm(new QorFormBuilder(), service, controlli, {
    fieldsConfig: {},
    consensi: standardConsensi({}),
    hasCredenziali: true,
    requiresCredenziali: true,
    isEmailFromOAuth$: of(false),
    canali: { canali$: new BehaviorSubject<readonly LookupBase[]>([]), edit: () => {} },
    ...settings,
  });
  // Reads the form and the record at the moment of the call, so it belongs after the checks have
  // settled.
  const body = (hasCanali = false) => profiloContatto(form, controlli.anagrafica$.value, {}, hasCanali);
  return { form, controlli, body };
};

/**
 * Enough for a valid form: code '1' finds the flat, and Anna's own fiscal code makes her its
 * holder, so no further code is asked.
 */
const anna = {
  anag_codicecliente: '1',
  user_nome: 'Anna',
  user_cognome: 'Serra',
  user_cfisc: ANNA,
  user_username: 'anna',
  user_password: 'Benvenuto1',
  user_privacy: true,
};

// The reset also drops answers that an earlier spec queued. Code '1' then finds the flat, '2' the
// company, and other codes get an empty object, which counts as no record.
beforeEach(() => {
  vi.useFakeTimers();
  server.getAnagraficaInfoByCodiceCliente
    .mockReset()
    .mockImplementation((codice) => of(codice === '1' ? FLAT : codice === '2' ? COMPANY : {}));
});
afterEach(() => vi.useRealTimers());

describe('the form of a sign-up', () => {
  // Each row holds a title, the entries laid over `anna`, and the part of the body to compare. In
  // the last row the VAT number and Carlo's code sit in fields that stay hidden for a holder, so
  // neither may reach the body.
  it.each([
    ['the holder', {}, { idAnagrafica: 1, cfiscAnagrafica: ANNA, pivaAnagrafica: null }],
    [
      'a user who is not the holder',
      { user_nome: 'Carlo', user_cognome: 'Riva', user_cfisc: CARLO, anag_cfisc: ANNA },
      { idAnagrafica: 1, cfiscContatto: CARLO, cfiscAnagrafica: ANNA },
    ],
    [
      'a company',
      { anag_codicecliente: '2', anag_piva: '02002560357' },
      { idAnagrafica: 2, cfiscAnagrafica: ANNA, pivaAnagrafica: '02002560357' },
    ],
    [
      'the holder, without codes typed for another record',
      { anag_piva: '1', anag_cfisc: CARLO },
      { cfiscAnagrafica: ANNA, pivaAnagrafica: null },
    ],
  ])('sends the codes of %s', (_, entries, sent) => {
    const { form, body } = create();
    form.patchValue({ ...anna, ...entries });
    vi.runAllTimers();
    expect(form.valid).toBe(true);
    expect(body()).toMatchObject(sent);
  });

  it('ignores a late answer about an earlier customer code', () => {
    // Subjects let the spec choose the order of the answers. They don't replay, so each lookup
    // must already be subscribed when `setValue` returns.
    const answers = { '1': new Subject<AnagraficaTrovata>(), '2': new Subject<AnagraficaTrovata>() };
    server.getAnagraficaInfoByCodiceCliente.mockImplementation((codice) => answers[codice as '1']);
    const { form, controlli } = create();
    const code = form.controls.anag_codicecliente;
    code.setValue('2');
    code.setValue('1');
    answers['1'].next(FLAT);
    answers['2'].next(COMPANY);
    // The company's answer comes last but belongs to the code that was replaced, so the flat stays
    // and the VAT field remains hidden.
    expect([controlli.anagrafica$.value.idAnagrafica, form.controls.anag_piva.hidden()]).toEqual([1, true]);

    code.setValue('2');
    // The old record goes as soon as the code changes, before the new answer arrives. Otherwise
    // the flat's id could be sent with the company's code.
    expect(controlli.anagrafica$.value.idAnagrafica).toBeUndefined();
    answers['2'].next(COMPANY);
    expect(form.controls.anag_piva.hidden()).toBe(false);
    code.setValue('');
    expect(form.controls.anag_piva.hidden()).toBe(true);
  });

  it('asks again about the same customer code only after a failure, and keeps the holder', () => {
    const { form, controlli } = create();
    form.patchValue({ ...anna, user_nome: 'Carlo', user_cognome: 'Riva', user_cfisc: CARLO });
    vi.runAllTimers();
    const code = form.controls.anag_codicecliente;
    // Validates again with an unchanged code. A second lookup here could replace the record and
    // lose the finding that Carlo is not the holder.
    code.updateValueAndValidity();
    expect(controlli.anagrafica$.value.intestatario).toBe(false);

    // Only the next call fails. The one after it falls back to the shared implementation, so id 2
    // proves that the same code was asked about twice.
    server.getAnagraficaInfoByCodiceCliente.mockReturnValueOnce(throwError(() => 'offline'));
    code.setValue('2');
    code.updateValueAndValidity();
    expect(controlli.anagrafica$.value.idAnagrafica).toBe(2);
  });

  // A missing record, a missing tag and a refusal with status 400 all make the code `wrong`.
  // Status 0 means that no answer came, so the code is only `unchecked` and may still turn out to
  // be good.
  it.each([
    ['has no record', of({}), { wrong: true }],
    ['has a record without the required tag', of(FLAT), { wrong: true }],
    ['is refused', throwError(() => new HttpErrorResponse({ status: 400 })), { wrong: true }],
    ['could not be checked', throwError(() => new HttpErrorResponse({ status: 0 })), { unchecked: true }],
    ['passes', of(COMPANY), null],
  ])('validates a customer code that %s', (_, answer, errors) => {
    server.getAnagraficaInfoByCodiceCliente.mockReturnValue(answer);
    const { form } = create({}, ['4']);
    form.patchValue({ anag_codicecliente: '7' });
    vi.runAllTimers();
    expect(form.controls.anag_codicecliente.errors).toEqual(errors);
  });

  // Each row names a field, the server call that fails for it, and the entries that bring the
  // field into view: Carlo's data for the holder's code, customer code '2' for the VAT number.
  it.each([
    ['user_cfisc', 'alreadyExistsUserInAnagrafica', {}],
    ['user_cfisc', 'existsMatchAnagrafica', {}],
    ['anag_cfisc', 'existsMatchAnagrafica', { user_nome: 'Carlo', user_cognome: 'Riva', user_cfisc: CARLO }],
    ['anag_piva', 'existsMatchAnagrafica', { anag_codicecliente: '2' }],
  ] as const)(
    'does not send a %s that could not be checked, and checks it again at the next try',
    async (name, call, entries) => {
      const { form } = create();
      const sent: boolean[] = [];
      // Runs one attempt to send and returns the errors left on the field. `sent` keeps the
      // results of all attempts, so the second expectation sees both.
      const send = async () => {
        form.check().subscribe((valid) => sent.push(valid));
        // Not `runAllTimers`: `check` also repeats failed calls that earlier specs left behind, and that may never end.
        vi.advanceTimersByTime(1000);
        await Promise.resolve();
        return form.get(name)?.errors;
      };
      form.patchValue({ ...anna, ...entries });
      vi.runAllTimers();
      // Fails only from here on, after the other entries have been checked, so that the error can
      // come from this field alone.
      const answer = vi
        .spyOn(server, call)
        .mockReturnValue(throwError(() => new HttpErrorResponse({ status: 0 })));
      form.patchValue({ [name]: name === 'anag_piva' ? '02002560357' : ANNA });
      expect([await send(), sent]).toEqual([{ unchecked: true }, [false]]);
      // Brings back the working call. Nothing is typed in between, so it is `check` itself that
      // must repeat the failed validation.
      answer.mockRestore();
      expect([await send(), sent]).toEqual([null, [false, true]]);
    },
  );

  it('shows the error of a field that appears while the form is checked', async () => {
    // Holds the lookup open until the check has started. The company's answer then reveals an
    // empty VAT field, which must be marked as touched for its error to show.
    const answer = new Subject<AnagraficaTrovata>();
    server.getAnagraficaInfoByCodiceCliente.mockReturnValue(answer);
    const { form } = create();
    form.patchValue({ ...anna, anag_codicecliente: '2' });
    form.check().subscribe();
    answer.next(COMPANY);
    answer.complete();
    vi.runAllTimers();
    await Promise.resolve();
    expect(form.controls.anag_piva).toMatchObject({ invalid: true, touched: true });
  });

  it('shows and requires the fields that the page configures', () => {
    const { form } = create({
      fieldsConfig: {
        user_sesso: { visible: true },
        user_email: { visible: true, required: true },
        user_confermaemail: { visible: true },
        user_cell: { required: true },
      },
      requiresCredenziali: false,
    });
    form.patchValue({ user_email: 'anna@example.it', user_confermaemail: 'anna@example.it' });
    // Changes only the first address, so the confirmation has to notice a change in its sibling.
    form.patchValue({ user_email: 'anna.serra@example.it' });
    expect(form.controls.user_confermaemail.errors).toEqual({ equals: true });
    form.patchValue({ user_email: '', user_confermaemail: '' });
    // `user_cell` is configured as required but not visible, so it must not block the form. The
    // holder's code is missing from the list as well, because no record has been found.
    const missing = Object.entries(form.controls).filter(([, control]) => control.enabled && control.invalid);
    expect(missing.map(([name]) => name)).toEqual([
      'anag_codicecliente',
      'user_nome',
      'user_cognome',
      'user_cfisc',
      'user_email',
      'user_confermaemail',
      'user_privacy',
    ]);
    expect([form.controls.user_sesso.label, form.controls.user_email.label]).toEqual([
      'Sesso (opzionale)',
      'Email',
    ]);
  });

  it('asks to repeat an optional mail address only if there is one', () => {
    const visible = { visible: true };
    const { form } = create({ fieldsConfig: { user_email: visible, user_confermaemail: visible } });
    const { user_email, user_confermaemail } = form.controls;
    expect(user_confermaemail.valid).toBe(true);
    user_email.setValue('anna@example.it');
    expect(user_confermaemail.errors).toEqual({ required: true });
    user_email.setValue('');
    expect(user_confermaemail.valid).toBe(true);
  });

  it("asks for the retailer's own consents, or for the standard ones that have a document", () => {
    const config: PrivacyConfig = {
      linkInformativa: '/privacy',
      linkPrivacyCommerciale: '/marketing',
      informativa: { label: '<b>Accetto</b>' },
      privacyCommercialeTerzi: { label: 'Terzi', visible: true, required: true },
      profilazioneConsumo: { label: 'Profilo', required: true },
    };
    // Shortens each visible consent to the end of its name, with `!` if it is required:
    // `user_privacycommercialeterzi` becomes `commercialeterzi!`.
    const asked = (consensi: object) =>
      Object.entries(consensi).flatMap(([name, { visible, required }]) =>
        visible ? `${name.replace('user_privacy', '')}${required ? '!' : ''}` : [],
      );
    expect(asked(standardConsensi(config))).toEqual(['!', 'commerciale']);
    // `profilazioneConsumo` is required but lacks `visible`, so it is not asked.
    expect(asked(customConsensi(config))).toEqual(['!', 'commercialeterzi!']);
  });

  it('shows the channels only after a consent to marketing, and always sends them', () => {
    const { form, body } = create({
      consensi: standardConsensi({ linkPrivacyCommerciale: '/marketing' }),
      canali: {
        canali$: new BehaviorSubject<readonly LookupBase[]>([{ id: 1, description: 'Email' }]),
        edit: () => {},
      },
    });
    // Id 2 is not in the list of channels, yet the choice must come through unchanged as '1,2'.
    form.patchValue({ preferenzeCanaliContatto: '1,2', user_privacycommerciale: true });
    expect(form.controls.preferenzeCanaliContatto.hidden()).toBe(false);
    form.patchValue({ user_privacycommerciale: false });
    expect(form.controls.preferenzeCanaliContatto.hidden()).toBe(true);
    expect(body(true).preferenzeCanaliContatto).toBe('1,2');
    // Tests for the key itself, since a key with an undefined value would pass a plain comparison.
    expect('preferenzeCanaliContatto' in body()).toBe(false);
  });
});
