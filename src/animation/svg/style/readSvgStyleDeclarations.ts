/*
 * Splits a style attribute at its semicolons into a map of trimmed names and values.
 */
import { rememberByElement } from '../rememberByElement';

/** What the element's style attribute declares, by name. */
export const readSvgStyleDeclarations = rememberByElement(({ attrs }): ReadonlyMap<string, string> => {
  const declarations = new Map<string, string>();
  for (const declaration of (attrs.style ?? '').split(';')) {
    if (!declaration.trim()) continue;
    const colon = declaration.indexOf(':');
    // Refuses both a missing colon (-1) and an empty name (0).
    if (colon < 1) throw new Error('Invalid SVG style declaration.');
    // A name declared twice keeps its last value.
    declarations.set(declaration.slice(0, colon).trim(), declaration.slice(colon + 1).trim());
  }
  return declarations;
});
