import type { AreaTexts } from '#platform';

/** Shared projects in the editor. */
export default {
  'Сделать совместным': { en: 'Share with others', uk: 'Зробити спільним' },
  Участник: { en: 'Member', uk: 'Учасник' },
  'Изменения варианта': { en: 'Changes of the variant', uk: 'Зміни варіанта' },
  'Сначала сохраните вариант.': { en: 'Save the variant first.', uk: 'Спочатку збережіть варіант.' },
  'Добавление слоёв недоступно для варианта одного слоя.': {
    en: 'A variant of one layer can’t take more layers.',
    uk: 'Додавання шарів недоступне для варіанта одного шару.',
  },
} satisfies AreaTexts;
