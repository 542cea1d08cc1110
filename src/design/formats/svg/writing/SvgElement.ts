/** A piece of an SVG document, printed only when all of it is there. */
export interface SvgElement {
  readonly tag: string;
  readonly attrs: SvgAttributes;
  readonly children: readonly SvgChild[];
}

export type SvgChild = SvgElement | string;

/** In the order in which they are written; without a value they aren't. */
export type SvgAttributes = Readonly<Record<string, string | number | null | undefined>>;

export function makeSvgElement(
  tag: string,
  attrs: SvgAttributes,
  ...children: readonly (SvgChild | null | undefined)[]
): SvgElement {
  return { tag, attrs, children: children.filter((child) => child !== null && child !== undefined) };
}

/** In a text every space counts, so nothing is indented there. */
export function svgNodeToText(element: SvgChild, depth = 0): string {
  if (typeof element === 'string') return escapeText(element);
  const { tag, attrs, children } = element;
  const indentation = '  '.repeat(depth);
  const start = `${indentation}<${tag}${attributesToText(attrs)}`;
  if (!children.length) return `${start}/>`;
  const isText = tag === 'text' || children.some((child) => typeof child === 'string');
  if (isText) return `${start}>${children.map((child) => svgNodeToText(child)).join('')}</${tag}>`;
  const lines = children.map((child) => svgNodeToText(child, depth + 1));
  return [`${start}>`, ...lines, `${indentation}</${tag}>`].join('\n');
}

function attributesToText(attrs: SvgAttributes): string {
  return Object.entries(attrs)
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => ` ${name}="${escapeAttribute(String(value))}"`)
    .join('');
}

function escapeText(text: string): string {
  return printable(text).replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
}

function escapeAttribute(text: string): string {
  return printable(text).replaceAll('&', '&amp;').replaceAll('"', '&quot;').replaceAll('<', '&lt;');
}

/** Without what XML can't hold: control characters and halves of characters. */
function printable(text: string): string {
  return Array.from(text)
    .filter((character) => {
      const code = character.codePointAt(0) ?? 0;
      return code >= 0x20
        ? code < 0xd800 || (code > 0xdfff && code !== 0xfffe && code !== 0xffff)
        : /\s/.test(character) && code !== 0xb && code !== 0xc;
    })
    .join('');
}
