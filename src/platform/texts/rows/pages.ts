import type { AreaTexts } from '../AreaTexts';

/** The pages of a long list. */
export default {
  Страницы: { en: 'Pages', uk: 'Сторінки' },
  Назад: { en: 'Back', uk: 'Назад' },
  Далее: { en: 'Next', uk: 'Далі' },
} satisfies AreaTexts;
