/** Letters whose plain form the platform does not know: the plain letters, then the code points. */
const FURTHER_LETTERS = `
A 023A 2C6F; AA A732; AE 00C6 01E2 01FC; AO A734; AU A736; AV A738 A73A; AY A73C; B 0181 0182 0243; C 0187 023B A73E; D 0110 0189 018A 018B A779; DZ 01C4 01F1; Dz 01C5 01F2; E 018E 0190; F 0191 A77B; G 0193 01E4 A77D A77E A7A0; H 0126 2C67 2C75 A78D; I 0197; J 0248; K 0198 2C69 A740 A742 A744 A7A2; L 013F 0141 023D 2C60 2C62 A746 A748 A780; LJ 01C7; Lj 01C8; M 019C 2C6E; N 019D 0220 A790 A7A4; NJ 01CA; Nj 01CB; O 00D8 0186 019F 01FE A74A A74C; OI 01A2; OO A74E; OU 0222; P 01A4 2C63 A750 A752 A754; Q 024A A756 A758; R 024C 2C64 A75A A782 A7A6; S 1E9E 2C7E A784 A7A8; T 0166 01AC 01AE 023E A786; TZ A728; U 0244; V 01B2 0245 A75E; VY A760; W 2C72; Y 01B3 024E 1EFE; Z 01B5 0224 2C6B 2C7F A762; a 0250 1E9A 2C65; aa A733; ae 00E6 01E3 01FD; ao A735; au A737; av A739 A73B; ay A73D; b 0180 0183 0253; c 0188 023C 2184 A73F; d 0111 018C 0256 0257 A77A; dz 01C6 01F3; e 01DD 0247 025B; f 0192 A77C; g 01E5 0260 1D79 A77F A7A1; h 0127 0265 2C68 2C76; hv 0195; i 0131 0268; j 0249; k 0199 2C6A A741 A743 A745 A7A3; l 0140 0142 019A 026B 2C61 A747 A749 A781; lj 01C9; m 026F 0271; n 0149 019E 0272 A791 A7A5; nj 01CC; o 00F8 01FF 0254 0275 A74B A74D; oi 01A3; ou 0223; oo A74F; p 01A5 1D7D A751 A753 A755; q 024B A757 A759; r 024D 027D A75B A783 A7A7; s 00DF 017F 023F 1E9B A785 A7A9; t 0167 01AD 0288 2C66 A787; tz A729; u 0289; v 028B 028C A75F; vy A761; w 2C73; y 01B4 024F 1EFF; z 01B6 0225 0240 2C6C A763
`;

/** Latin letters with their marks, circled letters and those of full width. */
const FOLDED_RANGES = [
  [0x0041, 0x007a],
  [0x00c0, 0x024f],
  [0x1e00, 0x1eff],
  [0x24b6, 0x24e9],
  [0xff21, 0xff5a],
];

/** From a letter to its plain form of one or two ASCII letters. */
export const DEFAULT_DIACRITICS_REMOVAL_MAP: ReadonlyMap<string, string> = new Map([
  ...FOLDED_RANGES.flatMap(([first, last]) =>
    Array.from({ length: last - first + 1 }, (_, index) => String.fromCharCode(first + index)),
  ).flatMap((letter): [string, string][] => {
    // NFKD splits a letter into its base and its marks: `é` becomes `e` and U+0301, which gives
    // `e`. Circled and full-width letters become plain ones in the same step. The pattern drops
    // what isn't one ASCII letter with marks, such as the brackets between `Z` and `a` in the
    // first range. Plain letters map to themselves.
    const plain = /^([A-Za-z])[\u0300-\u036f]*$/.exec(letter.normalize('NFKD'))?.[1];
    return plain ? [[letter, plain]] : [];
  }),
  ...FURTHER_LETTERS.split(';').flatMap((entry) => {
    // `A 023A 2C6F` gives two pairs, both to `A`. The trim removes the line breaks and blanks
    // around an entry, which would otherwise end up in the plain letter.
    const [plain, ...codes] = entry.trim().split(' ');
    return codes.map((code): [string, string] => [String.fromCharCode(parseInt(code, 16)), plain]);
  }),
]);

/**
 * Characters without an entry stay as they are, including a combining mark that stands apart from
 * its letter. The text can grow: `Æ` becomes `AE`.
 */
export function removeDiacritics(text: string): string {
  return [...text].map((letter) => DEFAULT_DIACRITICS_REMOVAL_MAP.get(letter) ?? letter).join('');
}
