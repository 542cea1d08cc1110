import type { AreaTexts } from '#platform';

/** Who takes part in a shared project, and whether the server hears them. */
export default {
  Владелец: { en: 'Owner', uk: 'Власник' },
  Редактор: { en: 'Editor', uk: 'Редактор' },
  Наблюдатель: { en: 'Viewer', uk: 'Спостерігач' },
  Подключение: { en: 'Connecting', uk: 'Під’єднання' },
  Переподключение: { en: 'Reconnecting', uk: 'Повторне під’єднання' },
  'Нет соединения': { en: 'No connection', uk: 'Немає з’єднання' },
  'Соединение восстановлено': { en: 'Connection restored', uk: 'З’єднання відновлено' },
  Синхронизация: { en: 'Syncing', uk: 'Синхронізація' },
  'Нет доступа': { en: 'No access', uk: 'Немає доступу' },
  'Конфликт изменений': { en: 'Conflicting changes', uk: 'Конфлікт змін' },
  'Все изменения сохранены': { en: 'All changes saved', uk: 'Усі зміни збережено' },
  'Удалённый пользователь': { en: 'Deleted user', uk: 'Видалений користувач' },
  Участник: { en: 'Member', uk: 'Учасник' },
  'Участник: {name}': { en: 'Member: {name}', uk: 'Учасник: {name}' },
  Вы: { en: 'You', uk: 'Ви' },
  'В сети': { en: 'Online', uk: 'У мережі' },
  'Не в сети': { en: 'Offline', uk: 'Не в мережі' },
  'В сети: {names}': { en: 'Online: {names}', uk: 'У мережі: {names}' },
  'Не в сети: {names}': { en: 'Offline: {names}', uk: 'Не в мережі: {names}' },
  Композиция: { en: 'Composition', uk: 'Композиція' },

  'Поделиться проектом': { en: 'Share project', uk: 'Поділитися проєктом' },
  'Следовать за участником': { en: 'Follow member', uk: 'Стежити за учасником' },
  'Возобновить следование': { en: 'Resume following', uk: 'Відновити стеження' },
  'Следование приостановлено': { en: 'Following paused', uk: 'Стеження призупинено' },
  'Прекратить следование': { en: 'Stop following', uk: 'Припинити стеження' },
  'Приостановить следование': { en: 'Pause following', uk: 'Призупинити стеження' },
  'При ручном управлении во время следования': {
    en: 'When you take over while following',
    uk: 'Якщо під час стеження ви дієте самі',
  },
  'К позиции участника': { en: 'Go to member’s position', uk: 'До позиції учасника' },
  'Показать выбранный слой': { en: 'Show selected layer', uk: 'Показати вибраний шар' },
  'Исходная композиция удалена.': { en: 'That composition was deleted.', uk: 'Початкову композицію видалено.' },

  Доступ: { en: 'Access', uk: 'Доступ' },
  'Отозвать доступ': { en: 'Remove access', uk: 'Відкликати доступ' },
  'Разрешить участнику только просмотр?': {
    en: 'Let this member only view the project?',
    uk: 'Дозволити учаснику лише перегляд?',
  },
  'Ссылки, по которым приходят редакторы, перестанут действовать.': {
    en: 'Links that invite editors will stop working.',
    uk: 'Посилання, якими приходять редактори, перестануть діяти.',
  },
  'Если участник менял проект, у него останется копия. Все ссылки с приглашениями перестанут действовать.': {
    en: 'If they have changed the project, they keep a copy. All invitation links stop working.',
    uk: 'Якщо учасник змінював проєкт, у нього залишиться копія. Усі посилання із запрошеннями перестануть діяти.',
  },
  'Отозвать доступ участника к проекту и ресурсам?': {
    en: 'Remove this member’s access to the project and its pictures?',
    uk: 'Відкликати доступ учасника до проєкту й ресурсів?',
  },
  'Пригласить по ссылке': { en: 'Invite with a link', uk: 'Запросити за посиланням' },
  'Ссылка даёт доступ после входа. Её можно отозвать в любой момент.': {
    en: 'The link gives access to anyone who signs in. You can revoke it at any time.',
    uk: 'Посилання дає доступ після входу. Його можна відкликати будь-коли.',
  },
  'Доступ по приглашению': { en: 'Access with the link', uk: 'Доступ за запрошенням' },
  'Создать ссылку': { en: 'Create link', uk: 'Створити посилання' },
  'До {date}': { en: 'Until {date}', uk: 'До {date}' },
  'Ссылка приглашения': { en: 'Invitation link', uk: 'Посилання запрошення' },
  'Скопировать ссылку': { en: 'Copy link', uk: 'Скопіювати посилання' },
  'Отозвать приглашение': { en: 'Revoke invitation', uk: 'Відкликати запрошення' },
} satisfies AreaTexts;
