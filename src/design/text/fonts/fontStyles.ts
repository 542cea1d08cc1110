/** One font of a family. */
export interface FontFace {
  /** 100 to 900 in hundreds. */
  readonly weight: number;
  readonly italic: boolean;
}

export const FONT_WEIGHT_NAMES: Readonly<Record<number, string>> = {
  100: 'Thin',
  200: 'Extra Light',
  300: 'Light',
  400: 'Regular',
  500: 'Medium',
  600: 'Semi Bold',
  700: 'Bold',
  800: 'Extra Bold',
  900: 'Black',
};

/** What others call these weights, without spaces. Japanese fonts number them, and some makers write them short. */
const weightWords: Readonly<Record<number, readonly string[]>> = {
  100: ['thin', 'hairline', 'extrathin', 'ultrathin', 'w1', 'th'],
  200: ['extralight', 'ultralight', 'w2', 'exlt', 'xlt', 'ultlt', 'ult'],
  300: ['light', 'w3', 'lt'],
  400: ['regular', 'normal', 'book', 'roman', 'plain', 'w4', 'rg', 'reg', 'bk', 'rm'],
  500: ['medium', 'w5', 'md', 'med'],
  600: ['semibold', 'demibold', 'demi', 'w6', 'sb', 'sbd', 'smbd', 'semibd', 'dmbd', 'demibd'],
  700: ['bold', 'w7', 'bd'],
  800: ['extrabold', 'ultrabold', 'w8', 'exbd', 'xbd', 'extrabd', 'ultbd'],
  900: ['black', 'heavy', 'w9', 'blk', 'bl', 'hv', 'hvy'],
};

const weightOfWord = new Map(
  Object.entries(weightWords).flatMap(([weight, words]) => words.map((word) => [word, Number(weight)] as const)),
);

export function fontStyleName(weight: number | undefined, italic: boolean): string {
  const hundreds = Math.round((weight ?? 400) / 100) * 100;
  const name = (FONT_WEIGHT_NAMES[hundreds] ?? 'Regular').replace(' ', '');
  return italic ? `${name} Italic` : name;
}

/** Reads what a font calls its style, however it spells that. What has no weight of its family counts as regular. */
export function parseFontStyle(style = ''): FontFace {
  return plainFace(style) ?? { weight: 400, italic: isSlanted(style) };
}

/** The same for a font that is nothing else than heavier or slanted than others of its family; null for a "Condensed Bold" and the like. */
export function plainFace(style: string): FontFace | null {
  const name = style
    .replace(slant, '')
    .toLowerCase()
    .replace(/[^a-z\d]+/g, '')
    // Some makers number the widths and weights of a family, as in "45 Light".
    .replace(/^[1-9]\d(?=[a-z])/, '');
  const [number] = /(?<!\d)[1-9]00(?!\d)/.exec(name) ?? [];
  const weight = number ? Number(number) : name ? weightOfWord.get(name) : 400;
  return weight ? { weight, italic: isSlanted(style) } : null;
}

function isSlanted(style: string): boolean {
  return slant.test(style);
}

const slant = /[Ii]talic|ITALIC|[Oo]blique|OBLIQUE|(?:(?<=[a-z])|\b)(?:It|Obl?)\b/;
