import { type Feature, Refusal, envelope } from '../feature.ts';
import { people } from '../people.ts';
import { issueTokens, personWith } from '../session.ts';

/** The code in each SMS. */
export const SMS_CODE = '481516';

const POLICY = { minLength: 8, minDigits: 1, minLower: 1, minUpper: 1 };
const MAX_LENGTH = 64;

/** The rules for passwords if this one breaks any, else undefined. */
export function brokenPolicy(password: string) {
  if (password.length > MAX_LENGTH) {
    return { ...POLICY, maxLength: MAX_LENGTH };
  }
  const isGood =
    password.length >= POLICY.minLength &&
    [/\d/, /[a-z]/, /[A-Z]/].every((pattern) => pattern.test(password));
  return isGood ? undefined : POLICY;
}

export const feature: Feature = {
  routes: {
    'POST api/registrazione/password/policy': ({ body }) => envelope(brokenPolicy(body.password)),

    /** A customer who is signed in sends no user name. */
    'POST api/change-password': (call) => {
      const { world, body } = call;
      const person = personWith(world, { ...body, username: body.username ?? call.person.username });
      if (brokenPolicy(body.password_new)) {
        throw new Refusal({ passwordValidatorErrors: brokenPolicy(body.password_new) });
      }
      if (body.password_new === person.password) {
        throw new Refusal({ lastDistinctPasswordNumber: 3 });
      }
      Object.assign(person, { password: body.password_new, credential: undefined });
      return envelope(issueTokens(world, person, body.fingerprint));
    },

    'POST api/user/recovery-password/send': ({ world, body }) => {
      const person = Object.values(people(world)).find(({ username }) => username === body.username);
      if (!person) {
        throw new Refusal({ userNotValid: true });
      }
      if (!body.email) {
        throw new Refusal({ emailRequired: true });
      }
      if (body.email !== person.email) {
        throw new Refusal({ emailNotValid: true });
      }
      return envelope({});
    },

    'POST api/user/recovery-username/send': ({ world, body }) => {
      const known = Object.values(people(world)).some(
        ({ email, anagrafiche }) =>
          email === body.email && String(anagrafiche[0].idAnagrafica) === body.codicecliente,
      );
      if (!known) {
        throw new Refusal({ usersNotFound: true });
      }
      return envelope({ sent: true });
    },

    'POST api/user/resend-confirmation-email': ({ world, body }) => {
      const person = personWith(world, body);
      const email = body.email ?? person.email;
      if (!email) {
        throw new Refusal({ emailRequired: true });
      }
      person.email = email;
      return envelope({ email });
    },

    /** A new number has to be verified again. */
    'POST api/user/cellulare': ({ world, body }) => {
      const person = personWith(world, body);
      person.cellulare = body.cellulare;
      person.credential = { phoneNotVerified: body.cellulare };
      return envelope({});
    },

    'POST api/otp/login/send': ({ world, body }) => {
      if (personWith(world, body).cellulare !== body.phoneNumber) {
        throw new Refusal();
      }
      return envelope({});
    },

    'POST api/otp/login/verify': ({ world, body }) => {
      const person = personWith(world, body);
      const succeed = body.otp === SMS_CODE;
      person.credential = succeed ? undefined : person.credential;
      return envelope({ succeed });
    },
  },
};
