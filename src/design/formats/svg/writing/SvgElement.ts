/** A piece of an SVG document, printed only when all of it is there. */
export interface SvgElement {
  readonly tag: string;
  readonly attrs: SvgAttributes;
  /** Written behind the others. They stay apart because joining them would take longer than writing them. */
  readonly look?: SvgAttributes;
  readonly children: readonly SvgChild[];
}

export type SvgChild = SvgElement | string;

/** In the order in which they are written; without a value they aren't. */
export type SvgAttributes = Readonly<Record<string, string | number | null | undefined>>;

const none: readonly SvgChild[] = [];

export function makeSvgElement(
  tag: string,
  attrs: SvgAttributes,
  ...children: readonly (SvgChild | null | undefined)[]
): SvgElement {
  const given = children.length ? children.filter((child) => child !== null && child !== undefined) : none;
  return { tag, attrs, children: given };
}

/** An element without content, by its outline and how that is painted. */
export function makeSvgShape(tag: string, attrs: SvgAttributes, look: SvgAttributes): SvgElement {
  return { tag, attrs, look, children: none };
}

/** In a text every space counts, so nothing is indented there. */
export function svgNodeToText(element: SvgChild, depth = 0): string {
  if (typeof element === 'string') return escapeText(element);
  const { tag, attrs, look, children } = element;
  const indentation = indentations[depth] ?? '  '.repeat(depth);
  const start = `${indentation}<${tag}${attributesToText(attrs)}${look ? attributesToText(look) : ''}`;
  if (!children.length) return `${start}/>`;
  if (tag === 'text' || tag === 'tspan' || children.some((child) => typeof child === 'string'))
    return `${start}>${children.map((child) => svgNodeToText(child)).join('')}</${tag}>`;
  let text = `${start}>\n`;
  for (const child of children) text += `${svgNodeToText(child, depth + 1)}\n`;
  return `${text}${indentation}</${tag}>`;
}

const indentations = Array.from({ length: 20 }, (_, depth) => '  '.repeat(depth));

function attributesToText(attrs: SvgAttributes): string {
  let text = '';
  for (const name in attrs) {
    const value = attrs[name];
    if (value === null || value === undefined) continue;
    text += ` ${name}="${typeof value === 'number' ? value : escapeAttribute(value)}"`;
  }
  return text;
}

function escapeText(text: string): string {
  return printable(text).replace(/[&<>]/g, (character) => references[character]);
}

function escapeAttribute(text: string): string {
  // Outlines are long, and have only digits, letters and spaces.
  if (!special.test(text)) return text;
  return printable(text).replace(/[&"<]/g, (character) => references[character]);
}

const special = /[^ !#-%'-;=-~]/;

const references: Readonly<Record<string, string>> = { '&': '&amp;', '"': '&quot;', '<': '&lt;', '>': '&gt;' };

/** Without what XML can't hold: control characters and halves of characters. */
function printable(text: string): string {
  return text.replace(unprintable, '');
}

const unprintable = /[^\t\n\r\u0020-\ud7ff\ue000-\ufffd\u{10000}-\u{10ffff}]/gu;
