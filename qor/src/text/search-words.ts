/** As texts are compared: in small letters, without accents. */
export function toComparable(text: string): string {
  return text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
}

/** Tells whether a text holds every word typed, whatever its accents and capitals. */
export function wordSearch(typed: string): (text: string) => boolean {
  const words = toComparable(typed).split(/\s+/).filter(Boolean);
  return (text) => {
    const searched = toComparable(text);
    return words.every((word) => searched.includes(word));
  };
}
