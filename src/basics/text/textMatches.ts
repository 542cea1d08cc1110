/** Whether the text holds what somebody looks for, in letters of either case. Keyboards of phones put a space behind each word. */
export function textMatches(text: string, query: string): boolean {
  return searchForm(text).includes(searchForm(query));
}

/**
 * The form in which texts are compared with what somebody looks for. File names of some systems have "й" or "é" as two characters,
 * and "i" has no dot, or another one, where Turkish words were written in the other case. Few people type "ё" or a curved apostrophe.
 * Servers have stored texts in this form: whoever changes it has all publications renewed (`createRenewal`).
 */
export function searchForm(text: string): string {
  return text
    .trim()
    .normalize('NFKC')
    .toLowerCase()
    .replace(/i\u0307|ı/g, 'i')
    .replace(/ё/g, (letter) => letter.normalize('NFD')[0])
    .replace(/[\u2018\u2019\u02bc]/g, "'");
}
