/** What the control holds for a choice of a field, which the server names by a text. */
export function choiceValue(dataType: string | null | undefined, key: string): string | number {
  switch (dataType) {
    case 'int':
      return parseInt(key, 10);
    case 'decimal':
    case 'real':
    case 'float':
      return parseFloat(key);
    default:
      return key;
  }
}
