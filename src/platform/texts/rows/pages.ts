import type { AreaTexts } from '../AreaTexts';

/** The pages of a long list, and the way out of the editor. */
export default {
  Страницы: { en: 'Pages', uk: 'Сторінки' },
  Назад: { en: 'Back', uk: 'Назад' },
  'Назад к проектам': { en: 'Back to projects', uk: 'Назад до проєктів' },
  Далее: { en: 'Next', uk: 'Далі' },
} satisfies AreaTexts;
