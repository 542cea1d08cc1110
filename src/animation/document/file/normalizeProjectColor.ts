/** A colour as projects store it: in lower case, with 6 or 8 hexadecimal digits. */
export function normalizeProjectColor(color: unknown): string {
  if (!isProjectColor(color)) throw new Error('Некорректный цвет в проекте.');
  if (!color.startsWith('#')) return color;
  return color.length > 5 ? color.toLowerCase() : color.toLowerCase().replace(/[^#]/g, '$&$&');
}

/** "#" with 3, 4, 6 or 8 hexadecimal digits, "none" or "transparent". */
export function isProjectColor(value: unknown): value is string {
  return (
    typeof value === 'string' && /^(?:none|transparent|#(?:[\dA-Fa-f]{3,4}|[\dA-Fa-f]{6}|[\dA-Fa-f]{8}))$/.test(value)
  );
}
