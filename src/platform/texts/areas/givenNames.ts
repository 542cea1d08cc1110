import type { AreaTexts } from '../TranslationEntry';

/** Names that the studio gives to what people make until they choose their own. */
export const givenNameTexts: AreaTexts = {
  'Импортированный проект': ['Imported project', 'Імпортований проєкт'],
  '· копия': ['· copy', '· копія'],
  'Новая композиция': ['New composition', 'Нова композиція'],
  Группа: ['Group', 'Група'],
};
