const letters = (name: string, chooseConsonants: (all: string) => string) => {
  const all = name.replace(/[^a-z]/gi, '').toUpperCase();
  const consonants = chooseConsonants(all.replace(/[AEIOU]/g, ''));
  return `${consonants}${all.replace(/[^AEIOU]/g, '')}XXX`.slice(0, 3);
};

/** The first six letters of a tax code: three of the surname and three of the name. */
export const nameLetters = (nome: string, cognome: string): string =>
  letters(cognome, (all) => all) + letters(nome, (all) => (all.length > 3 ? all[0] + all[2] + all[3] : all));

/** A well-formed tax code for a person born on 1 January 1980. */
export function taxCode(nome: string, cognome: string): string {
  // The code adds 40 to the days of women. The men among the sample customers are Luca and those whose names end in "o".
  const day = /(o|luca)$/i.test(nome) ? '01' : '41';
  const start = `${nameLetters(nome, cognome)}80A${day}H223`;
  const values = [
    1, 0, 5, 7, 9, 13, 15, 17, 19, 21, 2, 4, 18, 20, 11, 3, 6, 8, 12, 14, 16, 10, 22, 25, 24, 23,
  ];
  const sum = [...start].reduce((total, character, index) => {
    const value = /\d/.test(character) ? Number(character) : character.charCodeAt(0) - 65;
    return total + (index % 2 ? value : values[value]);
  }, 0);
  return start + String.fromCharCode(65 + (sum % 26));
}

/** A VAT number of the province of Reggio Emilia, with its check digit. */
export function vatNumber(idAnagrafica: number): string {
  const start = `0${idAnagrafica}56035`;
  const sum = [...start].reduce((total, digit, index) => {
    const value = Number(digit) * (1 + (index % 2));
    return total + (value > 9 ? value - 9 : value);
  }, 0);
  return `${start}${(10 - (sum % 10)) % 10}`;
}
