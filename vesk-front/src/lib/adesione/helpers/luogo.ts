/** Splits a town of the contract: "nation|province|town". */
export function splitSedeLuogo(value: unknown): {
  IdNazione?: string;
  IdProvincia?: string;
  IdComune?: string;
} {
  // Null leaves `IdNazione` empty and the other two undefined.
  const [IdNazione, IdProvincia, IdComune] = String(value ?? '').split('|');
  return { IdNazione, IdProvincia, IdComune };
}

export function getIdComuneByLuogo(value: unknown): string | null {
  // `||` also turns an empty third part, as in `IT|VR|`, into null.
  return splitSedeLuogo(value).IdComune || null;
}
