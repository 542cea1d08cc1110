import { translate } from '#platform';

/** Where texts come from, for whoever searches for them here. */
export function textAdvice(query: string): string | undefined {
  return wordsForTexts.test(query)
    ? translate('Тексты набирают в дизайне. Оттуда они приходят сюда кнопкой «Анимировать».')
    : undefined;
}

/** In the languages of the studio. */
const wordsForTexts = /(?<!\p{L})(?:текст|надпис|букв|шрифт|заголов|напис|літер|text|letter|font|title|caption)/iu;
