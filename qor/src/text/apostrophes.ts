/** iPhones write ’ for an apostrophe, but the server knows towns only with a straight one. */
export const withStraightApostrophes = (text: string | null | undefined) => text && text.replaceAll('’', "'");
