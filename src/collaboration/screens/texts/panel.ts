import type { AreaTexts } from '#platform';

/** The dialog of a shared project, and the ways out of a conflict. */
export default {
  'Совместный проект': { en: 'Shared project', uk: 'Спільний проєкт' },
  'Панели совместной работы': { en: 'Collaboration panels', uk: 'Панелі спільної роботи' },
  Участники: { en: 'Members', uk: 'Учасники' },
  Комментарии: { en: 'Comments', uk: 'Коментарі' },
  History: { ru: 'История', uk: 'Історія' },
  Варианты: { en: 'Variants', uk: 'Варіанти' },
  Отмена: { en: 'Cancel', uk: 'Скасувати' },
  Подтвердить: { en: 'Confirm', uk: 'Підтвердити' },
  'Выполняется…': { en: 'Working…', uk: 'Виконується…' },
  'Не удалось выполнить действие. Попробуйте ещё раз.': {
    en: 'That didn’t work. Try again.',
    uk: 'Не вдалося виконати дію. Спробуйте ще раз.',
  },
  'Ожидают подтверждения сервера: {count}': {
    en: 'Waiting for the server: {count}',
    uk: 'Очікують підтвердження сервера: {count}',
  },
  'Дождитесь подтверждения локальных изменений.': {
    en: 'Wait until the server has your changes.',
    uk: 'Дочекайтеся підтвердження локальних змін.',
  },
  'Повторить подключение': { en: 'Reconnect', uk: 'Під’єднатися знову' },
  'Ресурсы проекта': { en: 'Project pictures', uk: 'Ресурси проєкту' },

  'Сохранить локальную копию': { en: 'Save local copy', uk: 'Зберегти локальну копію' },
  'Дублировать совместный проект': { en: 'Duplicate shared project', uk: 'Дублювати спільний проєкт' },
  'Архивировать проект': { en: 'Archive project', uk: 'Архівувати проєкт' },
  'Они получат его копии, а вы сможете открыть его для просмотра или удалить.': {
    en: 'They will get copies of it, and you can open it to look at it or to delete it.',
    uk: 'Вони отримають його копії, а ви зможете відкрити його для перегляду або видалити.',
  },
  'Удалить проект навсегда': { en: 'Delete project for good', uk: 'Видалити проєкт назавжди' },
  'Удалить архивный проект навсегда? Сначала сохраните локальную копию, если она нужна.': {
    en: 'Delete the archived project for good? First save a local copy if you need one.',
    uk: 'Видалити архівний проєкт назавжди? Спочатку збережіть локальну копію, якщо вона потрібна.',
  },
  'Архивировать общий проект? Участники больше не смогут редактировать его.': {
    en: 'Archive the shared project? Members will no longer be able to edit it.',
    uk: 'Архівувати спільний проєкт? Учасники більше не зможуть його редагувати.',
  },
  'Покинуть проект': { en: 'Leave project', uk: 'Вийти з проєкту' },
  'Покинуть общий проект? Сначала сохраните локальную копию, если она нужна.': {
    en: 'Leave the shared project? Save a local copy first if you need one.',
    uk: 'Вийти зі спільного проєкту? Спочатку збережіть локальну копію, якщо вона потрібна.',
  },

  'Изменить проект здесь больше нельзя. Продолжить можно в локальной копии.': {
    en: 'You can’t change the project here anymore. You can go on in a local copy.',
    uk: 'Змінити проєкт тут більше не можна. Продовжити можна в локальній копії.',
  },
  'Вы меняли то же самое. Сохраните свою версию как копию или продолжите с серверной.': {
    en: 'You were changing the same thing. Save your version as a copy, or go on with the server’s.',
    uk: 'Ви змінювали те саме. Збережіть свою версію як копію або продовжуйте із серверною.',
  },
  'Изменения сохранены на устройстве. Сохраните копию перед согласованием.': {
    en: 'Your changes are kept on this device. Save a copy before you resolve the conflict.',
    uk: 'Зміни збережено на пристрої. Збережіть копію перед узгодженням.',
  },
  'Не удалось записать изменения на устройство. Сохраните локальную копию сейчас.': {
    en: 'Your changes couldn’t be kept on this device. Save a local copy now.',
    uk: 'Не вдалося записати зміни на пристрій. Збережіть локальну копію зараз.',
  },
  'Продолжить отдельно в копии': { en: 'Go on alone in a copy', uk: 'Продовжити окремо в копії' },
  'Принять серверную версию': { en: 'Use server version', uk: 'Прийняти серверну версію' },
  'Принять серверную версию и убрать неподтверждённые изменения из очереди?': {
    en: 'Use the server’s version and drop your changes that it doesn’t have?',
    uk: 'Прийняти серверну версію й прибрати непідтверджені зміни з черги?',
  },
} satisfies AreaTexts;
