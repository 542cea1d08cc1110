import { translate } from '#platform';

/** Whether somebody searches for texts here. */
export function isForTexts(query: string): boolean {
  return wordsForTexts.test(query);
}

/** The editor has no texts of its own, and whoever begins here looks for them. */
export function wayOfTexts(): string {
  return translate(
    'Тексты набирают в дизайне. «Анимировать» делает там новую анимацию, а её слои можно скопировать и вставить сюда.',
  );
}

/** Whether somebody searches for sounds, which films don't have. */
export function isForSounds(query: string): boolean {
  return wordsForSounds.test(query);
}

/** In the languages of the studio. */
const wordsForTexts = /(?<!\p{L})(?:текст|надпис|букв|шрифт|заголов|напис|літер|text|letter|font|title|caption)/iu;
const wordsForSounds = /(?<!\p{L})(?:звук|музык|музик|голос|аудио|аудіо|песн|пісн|sound|music|voice|audio|song)/iu;
