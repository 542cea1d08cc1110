import texts from '../../texts/figmaPlugin';

/** What the plugin's page says to somebody whose browser speaks `locale`, by the Russian source. All who read neither Russian nor Ukrainian get English. */
export function textsFor(locale: string) {
  const language = (['ru', 'uk'] as const).find((known) => known === locale.split('-')[0]) ?? 'en';
  const shown = Object.entries(texts).map(([source, row]) => [source, { ru: source, ...row }[language]]);
  return { language, texts: Object.fromEntries(shown) as Record<string, string> };
}
