const letters = (name: string, consonants: (all: string) => string) => {
  const all = name.replace(/[^a-z]/gi, '').toUpperCase();
  const spoken = consonants(all.replace(/[AEIOU]/g, ''));
  return `${spoken}${all.replace(/[^AEIOU]/g, '')}XXX`.slice(0, 3);
};

/** How the tax code of somebody begins. */
export const nameLetters = (nome: string, cognome: string): string =>
  letters(cognome, (all) => all) + letters(nome, (all) => (all.length > 3 ? all[0] + all[2] + all[3] : all));

/** A well-formed tax code of somebody born on 1 January 1980. */
export function taxCode(nome: string, cognome: string): string {
  const start = `${nameLetters(nome, cognome)}80A01H223`;
  const values = [
    1, 0, 5, 7, 9, 13, 15, 17, 19, 21, 2, 4, 18, 20, 11, 3, 6, 8, 12, 14, 16, 10, 22, 25, 24, 23,
  ];
  const sum = [...start].reduce((total, sign, place) => {
    const value = /\d/.test(sign) ? Number(sign) : sign.charCodeAt(0) - 65;
    return total + (place % 2 ? value : values[value]);
  }, 0);
  return start + String.fromCharCode(65 + (sum % 26));
}
