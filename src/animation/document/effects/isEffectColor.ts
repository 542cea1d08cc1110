/** "#" and six hexadecimal digits in either case, the only form in which effects hold a colour. */
export function isEffectColor(value: unknown): value is string {
  return typeof value === 'string' && /^#[0-9a-f]{6}$/i.test(value);
}
