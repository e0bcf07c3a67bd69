/*
 * Builds the sign-up form: its controls, the rules that link them, and the sections that lay them
 * out. The settings decide which configurable fields appear and which are required. The record in
 * `controlli.anagrafica$`, found through the customer code, shows or hides the holder and company
 * fields and restarts the checks on the other codes. Whoever builds the request body must read the
 * record from the same `ControlliAnagrafica` instance that was passed in here.
 */
import { Validators } from '@angular/forms';
import { Observable, combineLatest, distinctUntilChanged, filter, map, merge } from 'rxjs';
import { DaloValidators } from '@dalo/validators/dalo-validators';
import { ErrorMessages } from '@qor/error-messages/error-messages.service';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { ControlRenderConfig, QorFormControl } from '@qor/forms/form-control';
import { CellSpec, qorRenderResponsiveGroupWithSections } from '@qor/forms/group-layout';
import { followSiblings, observeFormValue } from '@qor/forms/follow-siblings';
import { equalsValidator } from '@vesk-common/validators/equals-validator';
import { fiscalCodeMatchNameSurnameValidator } from '@vesk-common/validators/fiscal-code.validator';
import { passwordPolicyValidator } from '../../services/password-policy.validator';
import { RegistrazioneService } from '../../services/registrazione.service';
import { CanaliConfig, qorRenderCanali } from './canali-field.component';
import { qorRenderConsenso } from './consenso-field.component';
import { AnagraficaRegistrazione, ControlliAnagrafica } from './controlli-anagrafica';
import { Consensi, Consenso } from './consensi';
import { PasswordFieldComponent } from './password-field.component';

/** The fields that the page configures. A field without an entry is hidden. */
export type FieldsConfig = Partial<
  Record<
    'user_sesso' | 'user_email' | 'user_confermaemail' | 'user_cell' | 'user_confermapassword',
    { visible?: boolean; required?: boolean }
  >
>;

/**
 * Replacing these settings later does not alter a form that is already built. What can change
 * during a sign-up comes in through the streams, `isEmailFromOAuth$` and `canali.canali$`.
 */
export interface RegistrazioneSettings {
  fieldsConfig: FieldsConfig;
  consensi: Consensi;
  /** False when users can sign in only through an identity provider. */
  hasCredenziali: boolean;
  /**
   * Makes the username, the password and its confirmation required. Their visibility does not
   * depend on it, so with false they can be shown and left empty.
   */
  requiresCredenziali: boolean;
  /** True when the mail address comes from the identity provider. */
  isEmailFromOAuth$: Observable<boolean>;
  canali: CanaliConfig;
}

/** `different` is for a field that repeats another one. */
const messages = (required: string, wrong?: string, different?: string): ErrorMessages => ({
  // One `wrong` text serves all the format errors and the `wrong` error of the server checks. With
  // only the first argument the result has just the `required` key, because spreading `undefined`
  // adds nothing.
  required: () => required,
  ...(different && { equals: () => different }),
  ...(wrong &&
    Object.fromEntries(
      ['cfisc', 'fiscalCode', 'email', 'minlength', 'maxlength', 'wrong'].map((key) => [key, () => wrong]),
    )),
});

const CFISC_NOT_VALID = 'Il codice fiscale non è valido, per favore ricontrolla';
const EMAIL_NOT_VALID = "L'indirizzo email non è valido";

/**
 * The controls come first, because the layout takes its field names from their keys.
 */
export function registrazioneForm(
  form: QorFormBuilder,
  server: RegistrazioneService,
  controlli: ControlliAnagrafica,
  settings: RegistrazioneSettings,
) {
  const { fieldsConfig, consensi, requiresCredenziali, canali } = settings;
  const isHidden = (name: keyof FieldsConfig) => !fieldsConfig[name]?.visible;
  // A hidden field is never required, whatever its entry says: `{ required: true }` without
  // `visible` gives false. Otherwise a field that nobody can see could block the sign-up.
  const isRequired = (name: keyof FieldsConfig) => !isHidden(name) && Boolean(fieldsConfig[name]?.required);
  const getLabelOpzionale = (name: keyof FieldsConfig) => (isRequired(name) ? '' : ' (opzionale)');

  // Follows one part of the record and stays silent while that part keeps its value.
  const ofAnagrafica = <T>(read: (anagrafica: AnagraficaRegistrazione) => T) =>
    controlli.anagrafica$.pipe(map(read), distinctUntilChanged());
  // Emits for another record, but not when only `intestatario` changes within the same one. The
  // checks that wait for it therefore don't restart on their own findings about the holder.
  const idAnagrafica$ = ofAnagrafica(({ idAnagrafica }) => idAnagrafica);

  // `requiredTrue` reports a refusal under the key `required`, the same as a missing answer, so
  // one message covers both.
  const informativa = form.control(
    null as boolean | null,
    null,
    qorRenderConsenso(consensi.user_privacy, true),
    {
      validators: Validators.requiredTrue,
      errorMessages: messages('Per registrarsi è necessario accettare i termini e le condizioni'),
    },
  );
  // Starts at `null`, which means no answer yet and differs from `false`, a refusal. Only
  // `visible` and `required` steer the control; the rest describes the question to draw.
  const consenso = ({ visible, required, ...question }: Consenso) =>
    form.control(null as boolean | null, null, qorRenderConsenso(question, false), {
      hidden: !visible,
      required,
      errorMessages: messages('Per registrarsi è necessario dare una preferenza'),
    });

  // Validators and followers find their siblings by these keys, written as plain strings such as
  // 'user_nome' or 'user_email'. Renaming a key means changing those strings too.
  const controls = {
    anag_codicecliente: form.code(null, 'Codice cliente', {
      autocomplete: 'off',
      hint: 'Lo trovi in bolletta',
      required: true,
      asyncValidators: controlli.codiceCliente,
      // A part of the code may be the code of another customer.
      updateOn: 'blur',
      errorMessages: messages('Inserisci il tuo codice cliente', 'Il codice cliente non è valido'),
    }),
    user_nome: form.input(null, 'Nome', {
      autocomplete: 'given-name',
      hint: 'Tutti i nomi, come sulla tessera sanitaria',
      required: true,
      maxLength: 110,
      errorMessages: messages('Inserisci il tuo nome'),
    }),
    user_cognome: form.input(null, 'Cognome', {
      autocomplete: 'family-name',
      required: true,
      maxLength: 200,
      errorMessages: messages('Inserisci il tuo cognome'),
    }),
    user_cfisc: form.code(null, 'Codice fiscale', {
      autocomplete: 'off',
      controlClass: 'capitals',
      required: true,
      validators: [
        DaloValidators.fiscalCode,
        fiscalCodeMatchNameSurnameValidator('user_nome', 'user_cognome'),
      ],
      asyncValidators: controlli.codiceFiscale,
      // The result depends on more than the code itself: the names must fit it, and the server
      // compares it with the current record. Someone who types RVICRL80A01H223G before the surname
      // Riva would otherwise keep an error that no longer holds.
      revalidateOn: (control: QorFormControl) =>
        merge(
          idAnagrafica$,
          followSiblings(control, ({ user_nome, user_cognome }) => [user_nome, user_cognome]),
        ),
      errorMessages: messages('Inserisci il tuo codice fiscale', CFISC_NOT_VALID),
    }),
    user_sesso: form.radio(
      null as 'M' | 'F' | null,
      `Sesso${getLabelOpzionale('user_sesso')}`,
      [
        { value: 'M', label: 'Maschio' },
        { value: 'F', label: 'Femmina' },
      ],
      {
        hidden: isHidden('user_sesso'),
        required: isRequired('user_sesso'),
        errorMessages: messages('Specifica il tuo sesso'),
      },
    ),
    anag_cfisc: form.code(null, "Codice fiscale dell'intestatario", {
      autocomplete: 'off',
      controlClass: 'capitals',
      hidden: ofAnagrafica(({ domestico, intestatario }) => !domestico || intestatario),
      required: true,
      validators: DaloValidators.fiscalCode,
      asyncValidators: controlli.codiceFiscaleIntestatario,
      revalidateOn: idAnagrafica$,
      errorMessages: messages(
        "Inserisci il codice fiscale dell'intestatario della fornitura",
        CFISC_NOT_VALID,
      ),
    }),
    anag_piva: form.code(null, 'Partita IVA', {
      autocomplete: 'off',
      hidden: ofAnagrafica(({ business }) => !business),
      required: true,
      asyncValidators: controlli.partitaIva,
      revalidateOn: idAnagrafica$,
      errorMessages: messages("Inserisci la partita Iva dell'azienda"),
    }),
    user_email: form.email(null, `Email${getLabelOpzionale('user_email')}`, {
      hidden: isHidden('user_email'),
      readonly: settings.isEmailFromOAuth$,
      required: isRequired('user_email'),
      errorMessages: messages('Inserisci il tuo indirizzo email', EMAIL_NOT_VALID),
    }),
    user_confermaemail: form.email(null, 'Conferma email', {
      autocomplete: 'off',
      hidden: isHidden('user_confermaemail'),
      readonly: settings.isEmailFromOAuth$,
      validators: equalsValidator('user_email'),
      // An optional address that is left out needs no confirmation.
      dynamicValidators: observeFormValue('user_email', (email) =>
        email || isRequired('user_email') ? Validators.required : null,
      ),
      revalidateOn: observeFormValue('user_email', (email) => email),
      errorMessages: messages(
        'Inserisci nuovamente il tuo indirizzo email',
        EMAIL_NOT_VALID,
        'Gli indirizzi email non corrispondono',
      ),
    }),
    user_cell: form.phoneNumber(null, `Cellulare${getLabelOpzionale('user_cell')}`, {
      hidden: isHidden('user_cell'),
      required: isRequired('user_cell'),
      errorMessages: messages('Inserisci il tuo numero di cellulare'),
    }),
    user_username: form.input(null, 'Username', {
      autocomplete: 'username',
      hidden: !settings.hasCredenziali,
      required: requiresCredenziali,
      maxLength: 200,
      validators: Validators.minLength(3),
      asyncValidators: controlli.username,
      errorMessages: messages('Inserisci un username', "L'username non è valido"),
    }),
    user_password: form.control(null as string | null, 'Password', PASSWORD, {
      hidden: !settings.hasCredenziali,
      required: requiresCredenziali,
      asyncValidators: passwordPolicyValidator(server),
    }),
    user_confermapassword: form.password(null, 'Ripeti password', {
      autocomplete: 'new-password',
      staysHidden: true,
      hidden: !settings.hasCredenziali || isHidden('user_confermapassword'),
      required: requiresCredenziali,
      validators: equalsValidator('user_password'),
      revalidateOn: observeFormValue('user_password', (password) => password),
      errorMessages: messages('Inserisci nuovamente la password', undefined, 'Le password non corrispondono'),
    }),
    user_privacy: informativa,
    user_privacycommerciale: consenso(consensi.user_privacycommerciale),
    preferenzeCanaliContatto: form.control(null as string | null, null, qorRenderCanali(canali), {
      // Shown only if there are channels to choose from and the marketing consent is exactly
      // `true`. With one channel and a consent of `null` or `false`, `!list.length` is false but
      // `!wantsOffers` is true, so the field stays hidden.
      hidden: (control: QorFormControl) =>
        combineLatest([
          canali.canali$,
          followSiblings(control, (siblings) => siblings['user_privacycommerciale'] === true),
        ]).pipe(map(([list, wantsOffers]) => !list.length || !wantsOffers)),
    }),
    user_privacycommercialeterzi: consenso(consensi.user_privacycommercialeterzi),
    user_privacyprofilazioneconsumo: consenso(consensi.user_privacyprofilazioneconsumo),
  };
  // The check skips an empty code, so it can't reset the record.
  controls.anag_codicecliente.valueChanges
    .pipe(filter((codice) => !codice))
    .subscribe(() => controlli.forget());

  // Lets the compiler reject a name in the layout that has no control.
  type Field = keyof typeof controls;
  const fullRow = (name: Field): CellSpec => name;
  /** Takes the full row on a phone. */
  const halfRow = (name: Field): CellSpec => [name, [12, 6]];
  // Places each control exactly once. The compiler notices an unknown name, but not a new control
  // that is missing from these rows. The channels come right below the marketing consent that
  // reveals them.
  const sections = [
    { title: 'Dati cliente', rows: [[halfRow('anag_codicecliente')]] },
    {
      title: 'Dati anagrafici',
      rows: [
        [halfRow('user_nome'), halfRow('user_cognome')],
        [halfRow('user_cfisc'), halfRow('user_sesso')],
      ],
    },
    { title: 'Dati intestatario', rows: [[halfRow('anag_cfisc')]] },
    { title: 'Dati aziendali', rows: [[halfRow('anag_piva')]] },
    {
      title: 'Dati di contatto',
      rows: [[halfRow('user_email'), halfRow('user_confermaemail')], [halfRow('user_cell')]],
    },
    {
      title: 'Credenziali',
      rows: [[halfRow('user_username')], [halfRow('user_password'), halfRow('user_confermapassword')]],
    },
    {
      title: 'Privacy',
      rows: [
        [fullRow('user_privacy')],
        [fullRow('user_privacycommerciale')],
        [fullRow('preferenzeCanaliContatto')],
        [fullRow('user_privacycommercialeterzi')],
        [fullRow('user_privacyprofilazioneconsumo')],
      ],
    },
  ];
  return form.group(controls, qorRenderResponsiveGroupWithSections({ accordionMode: 'static', sections }));
}

/**
 * Derived from the function, so a new or renamed control reaches the users of this type without a
 * second edit.
 */
export type FormRegistrazione = ReturnType<typeof registrazioneForm>;

/**
 * Declared below the function that uses it, which works because the constant is read only when a
 * form is built, after the module has loaded. Editing and read-only mode share one component.
 */
const PASSWORD: ControlRenderConfig = {
  configuration: null,
  controlComponent: PasswordFieldComponent,
  controlReadonlyComponent: PasswordFieldComponent,
};
