/*
 * Puts a number before a noun in the plural form that the current language asks for. The language
 * comes from the preferences at each call, `Intl.PluralRules` turns the count into a category such
 * as `one` or `few`, and that category picks the word from the table at the end. The rules are
 * kept per language between calls.
 */
import { type Language, localeTags } from '../preferences/Preferences';
import { getPreferences } from '../preferences/preferencesStore';

/** How many there are, with the noun in its right form: "1 сохранение", "5 сохранений". */
export function translateCount(count: number, noun: keyof typeof nouns): string {
  const { language } = getPreferences();
  // The wider type lets any plural category be looked up, though no language here lists all of
  // them.
  const forms: Forms = nouns[noun][language];
  // In Russian 21 selects `one` and gives "21 слой", while 11 selects `many` and gives "11 слоёв".
  // The number is written without grouping, so 1234 stays "1234".
  return `${count} ${forms[pluralRules(language).select(count)] ?? ''}`;
}

/** Making them takes longer than all else that a row of a list says. */
function pluralRules(language: Language): Intl.PluralRules {
  const rules = knownRules.get(language) ?? new Intl.PluralRules(localeTags[language]);
  knownRules.set(language, rules);
  return rules;
}

/**
 * Keyed by language, so a change of language picks another entry and nothing has to be cleared.
 */
const knownRules = new Map<Language, Intl.PluralRules>();

/**
 * Partial, because languages use different categories: English needs `one` and `other`, while
 * whole numbers in Russian and Ukrainian fall under `one`, `few` or `many`. A form left out of a
 * row is therefore no type error.
 */
type Forms = Partial<Record<Intl.LDMLPluralRule, string>>;

/**
 * `satisfies` makes the compiler demand all three languages for each noun and still keeps the
 * exact keys, which `translateCount` takes as the allowed nouns. Annotating the table with the
 * `Record` type instead would let any string through as a noun.
 */
const nouns = {
  changes: {
    ru: { one: 'изменение', few: 'изменения', many: 'изменений' },
    en: { one: 'change', other: 'changes' },
    uk: { one: 'зміна', few: 'зміни', many: 'змін' },
  },
  commands: {
    ru: { one: 'команда', few: 'команды', many: 'команд' },
    en: { one: 'command', other: 'commands' },
    uk: { one: 'команда', few: 'команди', many: 'команд' },
  },
  components: {
    ru: { one: 'компонент', few: 'компонента', many: 'компонентов' },
    en: { one: 'component', other: 'components' },
    uk: { one: 'компонент', few: 'компоненти', many: 'компонентів' },
  },
  designs: {
    ru: { one: 'дизайн', few: 'дизайна', many: 'дизайнов' },
    en: { one: 'design', other: 'designs' },
    uk: { one: 'дизайн', few: 'дизайни', many: 'дизайнів' },
  },
  frames: {
    ru: { one: 'кадр', few: 'кадра', many: 'кадров' },
    en: { one: 'frame', other: 'frames' },
    uk: { one: 'кадр', few: 'кадри', many: 'кадрів' },
  },
  keys: {
    ru: { one: 'ключ', few: 'ключа', many: 'ключей' },
    en: { one: 'keyframe', other: 'keyframes' },
    uk: { one: 'ключ', few: 'ключі', many: 'ключів' },
  },
  layers: {
    ru: { one: 'слой', few: 'слоя', many: 'слоёв' },
    en: { one: 'layer', other: 'layers' },
    uk: { one: 'шар', few: 'шари', many: 'шарів' },
  },
  points: {
    ru: { one: 'точка', few: 'точки', many: 'точек' },
    en: { one: 'point', other: 'points' },
    uk: { one: 'точка', few: 'точки', many: 'точок' },
  },
  presets: {
    ru: { one: 'пресет', few: 'пресета', many: 'пресетов' },
    en: { one: 'preset', other: 'presets' },
    uk: { one: 'пресет', few: 'пресети', many: 'пресетів' },
  },
  saves: {
    ru: { one: 'сохранение', few: 'сохранения', many: 'сохранений' },
    en: { one: 'save', other: 'saves' },
    uk: { one: 'збереження', few: 'збереження', many: 'збережень' },
  },
  shapes: {
    ru: { one: 'фигура', few: 'фигуры', many: 'фигур' },
    en: { one: 'shape', other: 'shapes' },
    uk: { one: 'фігура', few: 'фігури', many: 'фігур' },
  },
  accountProjectsOnDevice: {
    ru: {
      one: 'проект аккаунта на устройстве',
      few: 'проекта аккаунта на устройстве',
      many: 'проектов аккаунта на устройстве',
    },
    en: { one: 'account project on this device', other: 'account projects on this device' },
    uk: { one: 'проєкт акаунта на пристрої', few: 'проєкти акаунта на пристрої', many: 'проєктів акаунта на пристрої' },
  },
  projectsOnDevice: {
    ru: { one: 'проект на устройстве', few: 'проекта на устройстве', many: 'проектов на устройстве' },
    en: { one: 'project on this device', other: 'projects on this device' },
    uk: { one: 'проєкт на пристрої', few: 'проєкти на пристрої', many: 'проєктів на пристрої' },
  },
} satisfies Record<string, Record<Language, Forms>>;
