import type { AreaTexts } from '#platform';

/** Comments on moments of a shared project. */
export default {
  'Показать комментарии': { en: 'Show comments', uk: 'Показати коментарі' },
  Открытые: { en: 'Open', uk: 'Відкриті' },
  Решённые: { en: 'Resolved', uk: 'Вирішені' },
  'Все комментарии': { en: 'All comments', uk: 'Усі коментарі' },
  'Здесь пока нет комментариев.': { en: 'No comments here yet.', uk: 'Тут поки що немає коментарів.' },
  'Комментарий к текущему моменту': { en: 'Comment on this moment', uk: 'Коментар до поточного моменту' },
  'Что стоит изменить?': { en: 'What should change?', uk: 'Що варто змінити?' },
  'Выбранный слой': { en: 'Selected layer', uk: 'Вибраний шар' },
  'Выбранный ключ': { en: 'Selected keyframe', uk: 'Вибраний ключ' },
  'Конец интервала, секунд (необязательно)': {
    en: 'End of the interval, seconds (optional)',
    uk: 'Кінець інтервалу, секунд (необов’язково)',
  },
  'Добавить комментарий': { en: 'Add comment', uk: 'Додати коментар' },
  'Исходный элемент удалён': { en: 'What it was about is deleted', uk: 'Початковий елемент видалено' },
  'Исходная композиция удалена. Комментарий сохранён.': {
    en: 'That composition was deleted. The comment is kept.',
    uk: 'Початкову композицію видалено. Коментар збережено.',
  },
  'Кадр {frame}': { en: 'Frame {frame}', uk: 'Кадр {frame}' },
  'Текст скрыт: автор заблокирован.': {
    en: 'Text hidden: you blocked its author.',
    uk: 'Текст приховано: автора заблоковано.',
  },
  'Текст удалён. Ответы и привязка сохранены.': {
    en: 'Text deleted. Its replies and place are kept.',
    uk: 'Текст видалено. Відповіді й прив’язку збережено.',
  },
  'Текст удалён.': { en: 'Text deleted.', uk: 'Текст видалено.' },
  'Ответы: {count}': { en: 'Replies: {count}', uk: 'Відповіді: {count}' },
  'Открыть снова': { en: 'Reopen', uk: 'Відкрити знову' },
  'Отметить решённым': { en: 'Mark as resolved', uk: 'Позначити вирішеним' },
  Решено: { en: 'Resolved', uk: 'Вирішено' },
  Ответить: { en: 'Reply', uk: 'Відповісти' },
  'Отправить ответ': { en: 'Send reply', uk: 'Надіслати відповідь' },

  'Управление обсуждением': { en: 'Discussion controls', uk: 'Керування обговоренням' },
  Пожаловаться: { en: 'Report', uk: 'Поскаржитися' },
  'Жалоба отправлена': { en: 'Report sent', uk: 'Скаргу надіслано' },
  'Скрыть автора': { en: 'Hide author', uk: 'Приховати автора' },
  'Показать автора': { en: 'Show author', uk: 'Показати автора' },
  'Удалить текст': { en: 'Delete text', uk: 'Видалити текст' },
  'Причина жалобы': { en: 'Reason', uk: 'Причина скарги' },
  'Оскорбления или опасный контент': { en: 'Abuse or unsafe content', uk: 'Образи або небезпечний вміст' },
  Спам: { en: 'Spam', uk: 'Спам' },
  'Нарушение прав': { en: 'Rights violation', uk: 'Порушення прав' },
  Другое: { en: 'Other', uk: 'Інше' },
  'Отправить жалобу': { en: 'Send report', uk: 'Надіслати скаргу' },
  'Удалить этот текст для всех участников? Ответы, привязка и общий проект сохранятся.': {
    en: 'Delete this text for all members? Its replies, its place and the shared project are kept.',
    uk: 'Видалити цей текст для всіх учасників? Відповіді, прив’язка й спільний проєкт збережуться.',
  },
  'Скрыть обсуждения и публикации этого автора для вас? Общий проект и права участников не изменятся.': {
    en: 'Hide this author’s comments and publications from you? The shared project and everyone’s access stay the same.',
    uk: 'Приховати обговорення й публікації цього автора для вас? Спільний проєкт і права учасників не зміняться.',
  },
  'Снова показывать обсуждения и публикации этого автора?': {
    en: 'Show this author’s comments and publications again?',
    uk: 'Знову показувати обговорення й публікації цього автора?',
  },
} satisfies AreaTexts;
