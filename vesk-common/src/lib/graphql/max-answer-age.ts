/** A phone keeps the app running for days: after ten minutes the answers are asked for anew. */
export const MAX_ANSWER_AGE = 10 * 60_000;
