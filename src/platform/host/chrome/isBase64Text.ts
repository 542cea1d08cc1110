/** Whether a text is Base64 just as an encoder writes it, of at most 8,000,000 bytes. */
export function isBase64Text(text: unknown): text is string {
  if (typeof text !== 'string' || text.length % 4 !== 0) return false;
  const padding = text.endsWith('==') ? 2 : Number(text.endsWith('='));
  if ((text.length / 4) * 3 - padding > 8_000_000) return false;
  return !/[^A-Za-z\d+/]/.test(text.slice(0, -4)) && lastFour.test(text.slice(-4));
}

/** Before "=" stand only characters whose spare bits, which belong to no byte, are zero. */
const lastFour = /^(?:[A-Za-z\d+/]{4}|[A-Za-z\d+/]{2}[AEIMQUYcgkosw048]=|[A-Za-z\d+/][AQgw]==)$/;
