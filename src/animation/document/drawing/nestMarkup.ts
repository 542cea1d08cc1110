/** Markup that goes around other markup, with the definitions that it uses. */
export interface Wrapping {
  defs?: string;
  before?: string;
  after?: string;
}

/** Puts wrappings around each other, the first innermost. */
export function nestMarkup(wrappings: Wrapping[]): Required<Wrapping> {
  const nested = { defs: '', before: '', after: '' };
  for (const { defs = '', before = '', after = '' } of wrappings) {
    nested.defs += defs;
    nested.before = before + nested.before;
    nested.after += after;
  }
  return nested;
}

/** Cuts what it wraps to the shapes, which are in the layer's own coordinates. */
export function clippedBy(id: string, shapes: string): Wrapping {
  return {
    defs: `<clipPath id="${id}" clipPathUnits="userSpaceOnUse">${shapes}</clipPath>`,
    before: `<g clip-path="url(#${id})">`,
    after: '</g>',
  };
}
