/** The name of a control that shows only a short word: it begins with that word, by which people with voice control call it. */
export function spokenName(shown: string, name: string): string {
  return name.toLowerCase().startsWith(shown.toLowerCase()) ? name : `${shown}: ${name}`;
}
