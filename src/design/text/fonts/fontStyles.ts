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

/** What others call these weights, without spaces. */
const weightWords: Readonly<Record<number, readonly string[]>> = {
  100: ['thin', 'hairline', 'extrathin', 'ultrathin'],
  200: ['extralight', 'ultralight'],
  300: ['light'],
  400: ['regular', 'normal', 'book', 'roman', 'plain'],
  500: ['medium'],
  600: ['semibold', 'demibold'],
  700: ['bold'],
  800: ['extrabold', 'ultrabold'],
  900: ['black', 'heavy'],
};

const weightOfWord = new Map(
  Object.entries(weightWords).flatMap(([weight, words]) => words.map((word) => [word, Number(weight)] as const)),
);

export function fontStyleName(weight: number | undefined, italic: boolean): string {
  const hundreds = Math.round((weight ?? 400) / 100) * 100;
  const name = (FONT_WEIGHT_NAMES[hundreds] ?? 'Regular').replace(' ', '');
  return italic ? `${name} Italic` : name;
}

/** Reads what a font calls its style, however it spells that. Only whole names count: a "Condensed Bold" is no bold of its family. */
export function parseFontStyle(style = ''): FontFace {
  const name = style
    .toLowerCase()
    .replace(/italic|oblique/, '')
    .replace(/[^a-z\d]+/g, '');
  const [number] = /(?<!\d)[1-9]00(?!\d)/.exec(name) ?? [];
  return { weight: number ? Number(number) : (weightOfWord.get(name) ?? 400), italic: /italic|oblique/i.test(style) };
}
