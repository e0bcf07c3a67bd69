import { randomUUID } from 'node:crypto';
import { type Call, type Feature, Refusal } from '../feature.ts';
import { mailLink, mailWith } from '../mails.ts';
import { type Stage, stageOf, stages } from '../stages.ts';
import { type World, perWorld } from '../world.ts';
import { SMS_CODE } from './account.ts';
import { moduli } from './config.ts';
import { offerWith } from './enrollment-offers.ts';

/** The confirmations that the retailer requires for a contract. */
const confirmations = perWorld('enrollment confirmations', () => ({
  confirmPhone: true,
  confirmEmail: false,
  signByPhone: true,
  signByEmail: false,
  /** After each step, the retailer offers to mail a link with which the customer can continue later. */
  offerRecovery: false,
}));

const isOnLastStep = ({ Contratto, step }: Stage) =>
  Number(step) === offerWith(Contratto.IdAdesione).template.header.numeroStep - 1;

function pendingConfirmations(world: World, stage: Stage) {
  const { confirmPhone, confirmEmail, signByPhone, signByEmail } = confirmations(world);
  const { confirmed, signatures } = stage;
  const { Email, Cellulare } = stage.Contratto.ContattoLegale ?? {};
  const isOpen = (contact?: string) => Boolean(contact) && !confirmed.has(contact);
  const isEmailOpen = confirmEmail && isOpen(Email);
  return {
    toContinue: {
      confirmPhone: confirmPhone && isOpen(Cellulare),
      confirmEmail: isEmailOpen,
      sendEmail: isEmailOpen,
    },
    toComplete: {
      confirmViaPhone: isOnLastStep(stage) && signByPhone && !signatures.has('phone'),
      confirmViaEmail: isOnLastStep(stage) && signByEmail && !signatures.has('email'),
    },
  };
}

/** True on the last step when all signatures are there, or when the retailer has switched their check off. */
export function isSigned(world: World, stage: Stage): boolean {
  const { confirmViaPhone, confirmViaEmail } = pendingConfirmations(world, stage).toComplete;
  const isChecked = moduli(world)['fen-hvc-x-002'];
  return stage.isImported || (isOnLastStep(stage) && !(isChecked && (confirmViaPhone || confirmViaEmail)));
}

function isCodeRight(call: Call, purpose: 'phone' | 'signature'): boolean {
  return stageOf(call).codes.has(purpose) && call.body.codiceOtp === SMS_CODE;
}

const VALID_EMAIL = '[ZELK] Valid Email';
const CONFIRM_CONTRACT = '[ZELK] Confirm Contract';
const CONTRACT_RECOVERY = '[ZELK] Contract Recovery Request';

/** Mails a link to the address in the contract. */
function mailCustomer(call: Call, type: string): { sent: boolean } {
  const { Contratto, IdStage, Token } = stageOf(call);
  const to = Contratto.ContattoLegale?.Email;
  if (to) {
    mailLink(call.world, { to, returnUrl: call.body.returnUrl, type, id: IdStage, authToken: Token });
  }
  return { sent: Boolean(to) };
}

/** The contract that a mailed link is about. The call has only the link's token, not that of the contract. */
function linkedStage({ world, params, body }: Call, type: string) {
  const mail = mailWith(world, type, body.token);
  const stage = stages(world).all.find(({ IdStage }) => String(IdStage) === params.stage);
  if (!stage || !body.token.endsWith(`|${params.stage}`)) {
    throw new Refusal({ invalidToken: true });
  }
  return { mail, stage };
}

const VALIDATION = 'api/contracts-validation/:stage';
const RECOVERY = 'api/contracts-recovery/:stage';

export const feature: Feature = {
  routes: {
    [`GET ${VALIDATION}/actions`]: (call) => pendingConfirmations(call.world, stageOf(call)),

    [`POST ${VALIDATION}/otp/phone/send-phone-verification-code`]: (call) => {
      stageOf(call).codes.add('phone');
      return {};
    },
    [`POST ${VALIDATION}/otp/phone/check-phone-verification-code`]: (call) => {
      const { confirmed, Contratto } = stageOf(call);
      const isValid = isCodeRight(call, 'phone');
      if (isValid) {
        confirmed.add(Contratto.ContattoLegale?.Cellulare);
      }
      return { isValid };
    },
    [`POST ${VALIDATION}/otp/phone/send-contract-confirmation-code`]: (call) => {
      stageOf(call).codes.add('signature');
      return {};
    },
    /** A wrong code is refused here. For a phone number, the reply is `isValid: false`. */
    [`POST ${VALIDATION}/otp/phone/check-contract-confirmation-code`]: (call) => {
      if (!isCodeRight(call, 'signature')) {
        throw new Refusal({ invalidOtp: true });
      }
      stageOf(call).signatures.add('phone');
      return { isValid: true };
    },

    [`POST ${VALIDATION}/email/send-email-verification-token`]: (call) => mailCustomer(call, VALID_EMAIL),
    [`POST ${VALIDATION}/email/check-email-verification-token`]: (call) => {
      const { mail, stage } = linkedStage(call, VALID_EMAIL);
      stage.confirmed.add(mail.to);
      return {};
    },
    [`POST ${VALIDATION}/email/send-contract-confirmation-token`]: (call) =>
      mailCustomer(call, CONFIRM_CONTRACT),
    [`POST ${VALIDATION}/email/check-contract-confirmation-token`]: (call) => {
      linkedStage(call, CONFIRM_CONTRACT).stage.signatures.add('email');
      return {};
    },

    [`GET ${RECOVERY}/actions`]: (call) => {
      stageOf(call);
      return { sendEmail: confirmations(call.world).offerRecovery };
    },
    [`POST ${RECOVERY}/email/send-email-contract-recovery-token`]: (call) => {
      const { emailAddress: to, returnUrl } = call.body;
      const { IdStage } = stageOf(call);
      if (!to) {
        throw new Refusal({ emailRequired: true });
      }
      mailLink(call.world, { to, returnUrl, type: CONTRACT_RECOVERY, id: IdStage, authToken: randomUUID() });
      return { sent: true };
    },
    /** Exchanges the token of the link for that of the contract. */
    [`POST ${RECOVERY}/email/check-email-recovery-contract-token`]: (call) => {
      const { mail, stage } = linkedStage(call, CONTRACT_RECOVERY);
      if (mail.action.authToken !== call.body.authToken) {
        throw new Refusal({ invalidToken: true });
      }
      return {
        isCompleted: stage.isImported,
        newAuthToken: stage.Token,
        adesioneToken: offerWith(stage.Contratto.IdAdesione).adesione.token,
        recoveryStep: Number(stage.step),
      };
    },
  },
};
