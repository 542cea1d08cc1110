import type { AreaTexts } from '../AreaTexts';

/** The pages of a long list, living pictures, and the way out of the editor. */
export default {
  Страницы: { en: 'Pages', uk: 'Сторінки' },
  Назад: { en: 'Back', uk: 'Назад' },
  'Назад к проектам': { en: 'Back to projects', uk: 'Назад до проєктів' },
  Далее: { en: 'Next', uk: 'Далі' },
  'Приостановить превью': { en: 'Pause preview', uk: 'Призупинити прев’ю' },
  'Воспроизвести превью': { en: 'Play preview', uk: 'Відтворити прев’ю' },
} satisfies AreaTexts;
