import { enabledValue } from '@qor/forms/form-state';
import { ProfiloContatto } from '../../models/profilo.models';
import { AnagraficaRegistrazione } from './controlli-anagrafica';
import { FormRegistrazione } from './registrazione.form';

type Identity = Pick<ProfiloContatto, 'oAuthIdentity' | 'isEmailFromOAuth' | 'oAuthAccessToken'>;

/** The request of a sign-up. */
export function profiloContatto(
  form: FormRegistrazione,
  { idAnagrafica, intestatario }: AnagraficaRegistrazione,
  identity: Identity,
  hasCanali: boolean,
): ProfiloContatto {
  // Includes hidden fields: the provider's mail address, and the channels of customers who refuse marketing.
  const { preferenzeCanaliContatto, ...typed } = form.getRawValue();
  // Excludes hidden codes, because the customer typed them for another record.
  const { anag_cfisc, anag_piva } = enabledValue(form) as Partial<typeof typed>;
  return {
    cellulare: typed.user_cell,
    cfiscContatto: typed.user_cfisc,
    cfiscAnagrafica: (intestatario ? typed.user_cfisc : anag_cfisc) ?? null,
    cognome: typed.user_cognome,
    email: typed.user_email,
    idAnagrafica,
    nome: typed.user_nome,
    password: typed.user_password,
    pivaAnagrafica: anag_piva ?? null,
    privacyContratto: typed.user_privacy,
    privacyCommerciale: typed.user_privacycommerciale,
    privacyCommercialeTerzi: typed.user_privacycommercialeterzi,
    privacyProfilazioneConsumo: typed.user_privacyprofilazioneconsumo,
    sesso: typed.user_sesso,
    username: typed.user_username,
    ...identity,
    ...(hasCanali && { preferenzeCanaliContatto }),
  };
}
