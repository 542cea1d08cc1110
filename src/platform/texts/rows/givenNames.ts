import type { AreaTexts } from '../AreaTexts';

/** Names that the studio gives to what people make until they choose their own. */
export default {
  'Импортированный проект': { en: 'Imported project', uk: 'Імпортований проєкт' },
  '· копия': { en: '· copy', uk: '· копія' },
  'Новая композиция': { en: 'New composition', uk: 'Нова композиція' },
  Группа: { en: 'Group', uk: 'Група' },
} satisfies AreaTexts;
