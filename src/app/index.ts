export { type Language, localeTags, type Preferences, type Theme, uiLanguages } from './preferences/Preferences';
export {
  getPreferences,
  initPreferences,
  subscribePreferences,
  updatePreferences,
} from './preferences/preferencesStore';
export type { AreaTexts } from './texts/TranslationEntry';
export { fillPlaceholders, type TextValues, translate } from './texts/translate';
export { addTexts } from './texts/translationTable';
