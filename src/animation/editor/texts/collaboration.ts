import type { AreaTexts } from '#platform';

/** Shared projects in the editor. */
export default {
  'Сделать совместным': { en: 'Share with others', uk: 'Зробити спільним' },
  'Проект в архиве. Чтобы изменять его, сохраните локальную копию.': {
    en: 'The project is archived. Save a local copy to go on changing it.',
    uk: 'Проєкт в архіві. Щоб змінювати його, збережіть локальну копію.',
  },
  'Вы только смотрите. Разрешить правки может владелец.': {
    en: 'You can only watch. The owner can let you edit.',
    uk: 'Ви лише переглядаєте. Дозволити редагування може власник.',
  },
  'Теперь вы можете изменять проект.': { en: 'You can edit the project now.', uk: 'Тепер ви можете змінювати проєкт.' },
  'Другой участник удалил или закрепил этот слой.': {
    en: 'Someone else has deleted or locked this layer.',
    uk: 'Інший учасник видалив або закріпив цей шар.',
  },
  'Эту композицию удалили. Открыта главная.': {
    en: 'This composition was deleted. The main one is open now.',
    uk: 'Цю композицію видалили. Відкрито головну.',
  },
  'Проект больше не показывает эту композицию. Она осталась в списке композиций.': {
    en: 'The project no longer shows this composition. It is still in the list of compositions.',
    uk: 'Проєкт більше не показує цю композицію. Вона залишилася у списку композицій.',
  },
  Участник: { en: 'Member', uk: 'Учасник' },
  'Изменения варианта': { en: 'Changes of the variant', uk: 'Зміни варіанта' },
  'Сначала сохраните вариант.': { en: 'Save the variant first.', uk: 'Спочатку збережіть варіант.' },
  'Добавление слоёв недоступно для варианта одного слоя.': {
    en: 'A variant of one layer can’t take more layers.',
    uk: 'Додавання шарів недоступне для варіанта одного шару.',
  },
} satisfies AreaTexts;
