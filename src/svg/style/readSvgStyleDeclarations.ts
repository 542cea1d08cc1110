import { rememberByElement } from '../rememberByElement';

/** What the element's style attribute declares, by name. */
export const readSvgStyleDeclarations = rememberByElement(({ attrs }): ReadonlyMap<string, string> => {
  const declarations = splitSvgStyle(attrs.style);
  if (declarations.some(([name]) => !name)) throw new Error('Invalid SVG style declaration.');
  return new Map(declarations);
});

/** The declarations of a style attribute, all of which count alike. One that isn't any has no name. */
export function splitSvgStyle(style = ''): (readonly [name: string, value: string])[] {
  return style
    .split(';')
    .filter((declaration) => declaration.trim())
    .map((declaration) => {
      const colon = Math.max(0, declaration.indexOf(':'));
      const value = declaration.slice(colon + 1).replace(/!\s*important\s*$/i, '');
      return [declaration.slice(0, colon).trim(), value.trim()];
    });
}
