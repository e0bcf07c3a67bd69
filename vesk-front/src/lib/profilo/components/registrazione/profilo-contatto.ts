import { enabledValue } from '@qor/forms/form-state';
import { ProfiloContatto } from '../../models/profilo.models';
import { AnagraficaRegistrazione } from './controlli-anagrafica';
import { FormRegistrazione } from './registrazione.form';

type Identity = Pick<ProfiloContatto, 'oAuthIdentity' | 'isEmailFromOAuth' | 'oAuthAccessToken'>;

/** What a sign-up sends. What isn't on the screen goes out empty, whatever was typed there before. */
export function profiloContatto(
  form: FormRegistrazione,
  { idAnagrafica, intestatario }: AnagraficaRegistrazione,
  identity: Identity,
  hasCanali: boolean,
): ProfiloContatto {
  const shown = enabledValue(form) as Partial<ReturnType<FormRegistrazione['getRawValue']>>;
  // The channels are kept also for somebody who wants no offers now.
  const { preferenzeCanaliContatto } = form.getRawValue();
  return {
    cellulare: shown.user_cell ?? null,
    cfiscContatto: shown.user_cfisc ?? null,
    cfiscAnagrafica: (intestatario ? shown.user_cfisc : shown.anag_cfisc) ?? null,
    cognome: shown.user_cognome ?? null,
    email: shown.user_email ?? null,
    idAnagrafica,
    nome: shown.user_nome ?? null,
    password: shown.user_password ?? null,
    pivaAnagrafica: shown.anag_piva ?? null,
    privacyContratto: shown.user_privacy ?? null,
    privacyCommerciale: shown.user_privacycommerciale ?? null,
    privacyCommercialeTerzi: shown.user_privacycommercialeterzi ?? null,
    privacyProfilazioneConsumo: shown.user_privacyprofilazioneconsumo ?? null,
    sesso: shown.user_sesso ?? null,
    username: shown.user_username ?? null,
    ...identity,
    ...(hasCanali && { preferenzeCanaliContatto }),
  };
}
