import { StageAuth } from '@vesk-common/adesione/models/adesione';
import { howLoaded } from '@vesk-common/page/page-restored';
import { Serializr } from '@vesk-common/page/serializr';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { AdesioneStorageKey } from '../models/storage-keys';
import { AdesioneState, ContrattoAdesione } from '../stores/adesione-store/adesione.models';

const KEY = AdesioneStorageKey.OpenContract;
/** Each user finds their own, whoever begins another one meanwhile. */
const keyOf = (userId = '') => KEY + userId;
const CHOSEN_TWIN_KEY = 'zelk-chosen-twin';

/** Where somebody stands who has begun a contract and not finished it. */
export interface OpenContract {
  /** Who began it, where somebody was signed in. */
  userId?: string;
  stage?: StageAuth;
  adesioneToken: string;
  /** The offer that this one can be changed for. */
  twinToken?: string;
  /** What else the page's address said. */
  address: string;
  /** None before the first save. */
  step?: number;
  /** What stands on the screen, but for passwords. */
  model: ContrattoAdesione;
  /** Something was typed: the model also has what the form begins with. */
  isBegun: boolean;
  /** Nobody has said yet that it goes on, or it did not come back. */
  isDoubtful?: boolean;
}

/** Phones end pages whose owner reads a code elsewhere, and load them anew. */
export function keepOpenContract(
  { config, extraModel, model, ui }: AdesioneState,
  address: string,
  isBegun: boolean,
  userId: string | undefined,
): void {
  const { token, twinToken } = config!.adesione;
  const { IdStage, Token, isSaved, savedPassword } = extraModel;
  const { Utente } = model;
  // What was saved is not to come back in place of a new one: it is asked for again.
  const isNewPassword = Utente && Utente['Password'] !== savedPassword;
  store({
    userId,
    stage: IdStage ? { IdStage, Token } : undefined,
    adesioneToken: token,
    twinToken: twinToken ?? undefined,
    address,
    step: isSaved ? ui.currentStepIdx! : undefined,
    model: isNewPassword ? { ...model, Utente: { ...Utente, Password: null, RipetiPassword: null } } : model,
    isBegun,
  });
}

/** Nothing is open any more. */
export function forgetOpenContract(userId: string | undefined): void {
  [KEY, keyOf(userId)].forEach((key) => tabStorage.removeItem(key));
}

export function doubtOpenContract(contract: OpenContract, isDoubtful = true): void {
  store({ ...contract, isDoubtful });
}

/** Takes the contract along to the twin of its offer, whose page loads next. */
export function takeToTwin(twinToken: string): void {
  tabStorage.setItem(CHOSEN_TWIN_KEY, twinToken);
}

/**
 * What is open in this tab of the offer in the page's address, or of its twin, unless another user began it. `isSure`:
 * whoever loads a page again, or changes the offer, has begun it. Behind a new link to it there may be somebody else, and
 * so there may where somebody has signed in or out since.
 */
export function findOpenContract(
  token: string | null,
  userId: string | undefined,
): { left: OpenContract | null; isSure: boolean } {
  const isChosen = token !== null && tabStorage.getItem(CHOSEN_TWIN_KEY) === token;
  tabStorage.removeItem(CHOSEN_TWIN_KEY);
  const isSameVisit = isChosen || howLoaded() !== 'navigate';
  const kept = Serializr.fromJson<OpenContract>(tabStorage.getItem(keyOf(userId)) ?? tabStorage.getItem(KEY));
  const isMeant = token === null ? isSameVisit : [kept?.adesioneToken, kept?.twinToken].includes(token);
  return {
    left: (isMeant && kept) || null,
    isSure: isSameVisit && !kept?.isDoubtful && kept?.userId === userId,
  };
}

function store(contract: OpenContract): void {
  const text = JSON.stringify(contract, (name, value) =>
    /password/i.test(name) && value !== null ? undefined : value,
  );
  tabStorage.setItem(keyOf(contract.userId), text);
}
