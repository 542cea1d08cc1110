/** The parts of a font that a text needs, as the services name them. Those of Latin, Cyrillic and Greek always come along. */
export function subsetsForText(text: string): string[] {
  const needed = scripts.filter(([script]) => script.test(text)).flatMap(([, subsets]) => subsets);
  return [...new Set([...baseSubsets, ...needed])];
}

const baseSubsets = ['latin', 'latin-ext', 'vietnamese', 'cyrillic', 'cyrillic-ext', 'greek', 'greek-ext'];

const scripts: readonly [RegExp, readonly string[]][] = [
  [/\p{Script=Arabic}/u, ['arabic']],
  [/\p{Script=Hangul}/u, ['korean']],
  [/[\p{Script=Hiragana}\p{Script=Katakana}]/u, ['japanese']],
  [/\p{Script=Han}/u, ['chinese-simplified', 'chinese-traditional', 'japanese']],
];
