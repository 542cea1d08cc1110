import type { AreaTexts } from '#platform';

/** The list of shared projects, and the ways into one. */
export default {
  'Совместные проекты': { en: 'Shared projects', uk: 'Спільні проєкти' },
  'Новый совместный проект': { en: 'New shared project', uk: 'Новий спільний проєкт' },
  'Один проект, независимые таймлайны. Изменения слоёв и ключей видны всем участникам.': {
    en: 'One project, a timeline for everyone. All members see changes of layers and keyframes.',
    uk: 'Один проєкт, незалежні таймлайни. Зміни шарів і ключів бачать усі учасники.',
  },
  'Войдите в аккаунт, чтобы создавать совместные проекты и принимать приглашения.': {
    en: 'Sign in to create shared projects and accept invitations.',
    uk: 'Увійдіть в акаунт, щоб створювати спільні проєкти й приймати запрошення.',
  },
  'Войти в аккаунт': { en: 'Sign in', uk: 'Увійти в акаунт' },
  'Войдите в аккаунт для совместной работы.': {
    en: 'Sign in to work together.',
    uk: 'Увійдіть в акаунт для спільної роботи.',
  },
  'Аккаунт изменился. Откройте проект ещё раз.': {
    en: 'The account has changed. Open the project again.',
    uk: 'Акаунт змінився. Відкрийте проєкт ще раз.',
  },
  'Проект не найден.': { en: 'Project not found.', uk: 'Проєкт не знайдено.' },
  'Введите ссылку или код приглашения.': {
    en: 'Enter an invitation link or code.',
    uk: 'Введіть посилання або код запрошення.',
  },
  'Создать совместный проект': { en: 'Create shared project', uk: 'Створити спільний проєкт' },
  'Локальный оригинал сохранится. Данные и доступные ресурсы получат облачную копию.': {
    en: 'Your own project stays as it is. Its data and pictures are copied to the cloud.',
    uk: 'Локальний оригінал збережеться. Дані й доступні ресурси отримають хмарну копію.',
  },
  'Локальный проект': { en: 'Your project', uk: 'Локальний проєкт' },
  'Название проекта': { en: 'Project name', uk: 'Назва проєкту' },
  'Присоединиться по ссылке или коду': { en: 'Join with a link or code', uk: 'Приєднатися за посиланням або кодом' },
  Присоединиться: { en: 'Join', uk: 'Приєднатися' },
  'Ваши совместные проекты': { en: 'Your shared projects', uk: 'Ваші спільні проєкти' },
  'Обновить список': { en: 'Refresh list', uk: 'Оновити список' },
  'Совместных проектов пока нет.': { en: 'No shared projects yet.', uk: 'Спільних проєктів поки що немає.' },
  Офлайн: { en: 'Offline', uk: 'Офлайн' },
  'В архиве': { en: 'Archived', uk: 'В архіві' },
  'Копия среди ваших проектов': { en: 'Copy among your projects', uk: 'Копія серед ваших проєктів' },
  'Только на этом устройстве': { en: 'Only on this device', uk: 'Лише на цьому пристрої' },
  'Есть неотправленные изменения': { en: 'Unsent changes', uk: 'Є ненадіслані зміни' },
  'Откройте, чтобы отправить изменения с этого устройства': {
    en: 'Open to send the changes from this device',
    uk: 'Відкрийте, щоб надіслати зміни з цього пристрою',
  },
  'Версия {revision}': { en: 'Version {revision}', uk: 'Версія {revision}' },
  'Нет связи с сервером. Показаны проекты, сохранённые на этом устройстве.': {
    en: 'The server can’t be reached. These are the projects kept on this device.',
    uk: 'Немає зв’язку із сервером. Показано проєкти, збережені на цьому пристрої.',
  },
} satisfies AreaTexts;
