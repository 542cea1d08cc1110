/** Text made safe for markup, inside an element and inside a quoted attribute. */
export function escapeMarkup(value: unknown): string {
  return String(value).replace(/[&<>"']/g, (character) => entities[character]);
}

/** A number as the shortest text that reads back the same; 0 for whatever is no finite number, so that nothing else gets into markup. */
export function numberText(value: unknown): string {
  return typeof value === 'number' && Number.isFinite(value) ? String(value === 0 ? 0 : value) : '0';
}

/** The colour itself when it is one that paints, otherwise "none". */
export function safePaintColor(value: unknown): string {
  return typeof value === 'string' && paintColor.test(value) ? value : 'none';
}

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&apos;' };

const paintColor = /^(?:#[\da-f]{3,8}|(?:rgb|hsl)a?\([\d.,%\s]+\)|[a-z]+)$/i;
