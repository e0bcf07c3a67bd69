/** In milliseconds. Older answers are loaded again, because the app may run on a phone for days. */
export const MAX_ANSWER_AGE = 10 * 60_000;
