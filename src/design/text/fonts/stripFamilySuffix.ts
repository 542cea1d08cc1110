/** The family that a variable font, or one made for a certain size, belongs to. */
export function stripFamilySuffix(family: string): string {
  return family.replace(/\s+(?:variable|\d+(?:pt|px|em))$/i, '');
}
