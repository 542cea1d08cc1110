/** Whether the text holds what somebody looks for, in letters of either case. Keyboards of phones put a space behind each word. */
export function textMatches(text: string, query: string): boolean {
  return plain(text).includes(plain(query.trim()));
}

function plain(text: string): string {
  return text.normalize('NFKC').toLowerCase();
}
