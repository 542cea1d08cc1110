/** A typed number with the signs that programs know: the wide ones of Japanese and Chinese keyboards, commas and signs of calculations mean the same. */
export function plainSigns(text: string): string {
  return text
    .replace(/[\uff01-\uff5e]/g, (wide) => wide.normalize('NFKC'))
    .replace(/[,、。]/g, '.')
    .replace(/[−ー]/g, '-')
    .replaceAll('×', '*')
    .replaceAll('÷', '/');
}
