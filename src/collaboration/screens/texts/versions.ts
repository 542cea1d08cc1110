import type { AreaTexts } from '#platform';

/** The history of a shared project, its checkpoints, and variants of its layers. */
export default {
  Автор: { en: 'By', uk: 'Автор' },
  'Все участники': { en: 'All members', uk: 'Усі учасники' },
  'Тип действия': { en: 'Kind of action', uk: 'Тип дії' },
  'Все действия': { en: 'All actions', uk: 'Усі дії' },
  Редактирование: { en: 'Edits', uk: 'Редагування' },
  'Отмена действий': { en: 'Undone actions', uk: 'Скасування дій' },
  'Undo: ': { ru: 'Отмена: ', uk: 'Скасування: ' },
  'Redo: ': { ru: 'Повтор: ', uk: 'Повторення: ' },
  Отменено: { en: 'Undone', uk: 'Скасовано' },
  'История пуста для выбранного фильтра.': {
    en: 'There is no history for this filter.',
    uk: 'Для вибраного фільтра історія порожня.',
  },
  'Загрузить предыдущие действия': { en: 'Load earlier actions', uk: 'Завантажити попередні дії' },

  'Контрольные версии': { en: 'Checkpoints', uk: 'Контрольні версії' },
  'Контрольные версии ещё не созданы.': { en: 'No checkpoints yet.', uk: 'Контрольних версій ще немає.' },
  'Название контрольной версии': { en: 'Checkpoint name', uk: 'Назва контрольної версії' },
  'Сохранить версию': { en: 'Save checkpoint', uk: 'Зберегти версію' },
  Предпросмотр: { en: 'Preview', uk: 'Попередній перегляд' },
  'Предпросмотр не изменяет совместный проект.': {
    en: 'The preview doesn’t change the shared project.',
    uk: 'Попередній перегляд не змінює спільний проєкт.',
  },
  'Сначала откройте предпросмотр версии': { en: 'Open the preview first', uk: 'Спочатку відкрийте перегляд версії' },
  'Сначала откройте предпросмотр версии.': { en: 'Open the preview first.', uk: 'Спочатку відкрийте перегляд версії.' },
  'Восстановить версию': { en: 'Restore checkpoint', uk: 'Відновити версію' },
  'Заменить общий проект этой версией? Прежний останется среди контрольных версий.': {
    en: 'Replace the shared project with this checkpoint? The project as it is now stays among the checkpoints.',
    uk: 'Замінити спільний проєкт цією версією? Попередній залишиться серед контрольних версій.',
  },
  'Удалить контрольную версию': { en: 'Delete checkpoint', uk: 'Видалити контрольну версію' },
  'Удалить сохранённый вариант или контрольную версию? Текущий проект не изменится.': {
    en: 'Delete this saved variant or checkpoint? The current project stays as it is.',
    uk: 'Видалити збережений варіант або контрольну версію? Поточний проєкт не зміниться.',
  },

  'Сохраните альтернативу слоя или свойства. Предпросмотр не изменяет общий проект.': {
    en: 'Keep an alternative of a layer or property. A preview doesn’t change the shared project.',
    uk: 'Збережіть альтернативу шару або властивості. Попередній перегляд не змінює спільний проєкт.',
  },
  'Название варианта': { en: 'Variant name', uk: 'Назва варіанта' },
  'Область варианта': { en: 'What to keep', uk: 'Область варіанта' },
  'Выбранное свойство': { en: 'Selected property', uk: 'Вибрана властивість' },
  'Сохранить вариант': { en: 'Save variant', uk: 'Зберегти варіант' },
  'Выберите слой в редакторе, чтобы сохранить вариант.': {
    en: 'Select a layer in the editor to save a variant.',
    uk: 'Виберіть шар у редакторі, щоб зберегти варіант.',
  },
  'Альтернативных вариантов пока нет.': { en: 'No variants yet.', uk: 'Альтернативних варіантів поки що немає.' },
  Свойство: { en: 'Property', uk: 'Властивість' },
  Слой: { en: 'Layer', uk: 'Шар' },
  'Слой удалён. Вариант сохранён в истории.': {
    en: 'The layer was deleted. The variant is still in the history.',
    uk: 'Шар видалено. Варіант збережено в історії.',
  },
  'Сначала откройте предпросмотр варианта': {
    en: 'Open the preview first',
    uk: 'Спочатку відкрийте перегляд варіанта',
  },
  'Сначала откройте предпросмотр варианта.': {
    en: 'Open the preview first.',
    uk: 'Спочатку відкрийте перегляд варіанта.',
  },
  'Применить вариант': { en: 'Apply variant', uk: 'Застосувати варіант' },
  'Применить вариант к общему проекту? Это увидят все участники.': {
    en: 'Apply the variant to the shared project? Everybody will see it.',
    uk: 'Застосувати варіант до спільного проєкту? Це побачать усі учасники.',
  },
  'Редактировать вариант': { en: 'Edit variant', uk: 'Редагувати варіант' },
  'Удалить вариант': { en: 'Delete variant', uk: 'Видалити варіант' },
  'Редактирование варианта': { en: 'Editing a variant', uk: 'Редагування варіанта' },
  'Закрыть вариант': { en: 'Close variant', uk: 'Закрити варіант' },
  'Закрыть вариант без сохранения новых изменений?': {
    en: 'Close the variant without saving your new changes?',
    uk: 'Закрити варіант без збереження нових змін?',
  },
  'Этот вариант сохраняет только выбранный слой. Настройки композиции останутся прежними.': {
    en: 'This variant keeps only the selected layer. The composition’s settings stay the same.',
    uk: 'Цей варіант зберігає лише вибраний шар. Налаштування композиції залишаться незмінними.',
  },
  'Этот вариант сохраняет только свойство {property} и его ключи.': {
    en: 'This variant keeps only {property} and its keyframes.',
    uk: 'Цей варіант зберігає лише властивість {property} та її ключі.',
  },
  'В варианте редактируйте выбранный слой. Структуру композиций изменяйте в основном проекте.': {
    en: 'Edit only the selected layer here. Change the structure of compositions in the main project.',
    uk: 'У варіанті редагуйте вибраний шар. Структуру композицій змінюйте в основному проєкті.',
  },
  'В этом варианте сохраняется только свойство {property}. Отмените изменения других свойств перед сохранением.': {
    en: 'This variant keeps only {property}. Undo changes of other properties before you save.',
    uk: 'У цьому варіанті зберігається лише властивість {property}. Скасуйте зміни інших властивостей перед збереженням.',
  },
  'Отменить это нельзя. Прежний проект — в контрольных версиях.': {
    en: 'You can’t undo this. The project as it was is among the checkpoints.',
    uk: 'Скасувати це не можна. Попередній проєкт — у контрольних версіях.',
  },
  'Восстановление контрольной версии': { en: 'Restored a checkpoint', uk: 'Відновлення контрольної версії' },
  'Применение варианта': { en: 'Applied a variant', uk: 'Застосування варіанта' },
} satisfies AreaTexts;
