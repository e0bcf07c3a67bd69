type Missing = null | undefined;

/** Names and addresses that the server keeps in capitals, as people write them: "Dell'Acqua", "Alà". */
export function toCapitalCase<T extends string | Missing>(text: T): string | Extract<T, Missing> {
  return text
    ? text
        .toLowerCase()
        .replace(/[\p{L}\p{M}\p{N}_]+/gu, (word) => word.charAt(0).toUpperCase() + word.slice(1))
    : (text as Extract<T, Missing>);
}
