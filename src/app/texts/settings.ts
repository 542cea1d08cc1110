import type { AreaTexts } from '#platform';

/** The settings page and the dialogs of its sections. */
export default {
  'Аккаунт Frestovane': { en: 'Frestovane account', uk: 'Акаунт Frestovane' },
  Connected: { ru: 'Подключён', uk: 'Підключено' },
  'Log out': { ru: 'Выйти', en: 'Sign out', uk: 'Вийти' },
  'Проекты будут под рукой на всех ваших устройствах.': {
    en: 'Have your projects at hand on all your devices.',
    uk: 'Проєкти будуть під рукою на всіх ваших пристроях.',
  },

  'Notifications and Sounds': { ru: 'Уведомления и звуки', en: 'Notifications and sounds', uk: 'Сповіщення та звуки' },
  'Privacy and Security': { ru: 'Приватность и безопасность', en: 'Privacy and security', uk: 'Приватність і безпека' },
  'Data and Storage': { ru: 'Данные и хранилище', en: 'Data and storage', uk: 'Дані та сховище' },
  Appearance: { ru: 'Оформление', uk: 'Оформлення' },
  Language: { ru: 'Язык', uk: 'Мова' },
  'Frestovane Community': { ru: 'Сообщество Frestovane', en: 'Frestovane community', uk: 'Спільнота Frestovane' },
  'Frestovane FAQ': { ru: 'Вопросы и ответы', en: 'Questions and answers', uk: 'Запитання й відповіді' },
  'Frestovane Features': { ru: 'Возможности Frestovane', en: 'What Frestovane can do', uk: 'Можливості Frestovane' },

  'Push-уведомления в этой версии не отправляются.': {
    en: 'This version doesn’t send push notifications.',
    uk: 'Ця версія не надсилає push-сповіщень.',
  },
  'Векторные фигуры, перо и кривые Безье. Ключевые кадры, плавность движения, слои и отмена изменений.': {
    en: 'Vector shapes, a pen and Bézier curves. Keyframes, easing, layers and undo.',
    uk: 'Векторні фігури, перо та криві Безьє. Ключові кадри, плавність руху, шари та скасування змін.',
  },
  'Импорт SVG и проектов. Экспорт Lottie, TGS, SVG, PNG, GIF и видео выполняется на устройстве. Доступность MP4 и WebM зависит от кодеков устройства.':
    {
      en: 'Import of SVG and projects. Lottie, TGS, SVG, PNG, GIF and video are exported on your device. MP4 and WebM depend on the device’s codecs.',
      uk: 'Імпорт SVG і проєктів. Експорт Lottie, TGS, SVG, PNG, GIF і відео виконується на пристрої. Доступність MP4 і WebM залежить від кодеків пристрою.',
    },
  'Как пользоваться редактором': { en: 'How to use the editor', uk: 'Як користуватися редактором' },

  Тема: { en: 'Theme', uk: 'Тема' },
  'Тема приложения': { en: 'App theme', uk: 'Тема застосунку' },
  'Как на устройстве': { en: 'Same as device', uk: 'Як на пристрої' },
  Светлая: { en: 'Light', uk: 'Світла' },
  Тёмная: { en: 'Dark', uk: 'Темна' },
  Полночь: { en: 'Midnight', uk: 'Опівнічна' },
  'Язык интерфейса': { en: 'Interface language', uk: 'Мова інтерфейсу' },
  'Язык применяется ко всему интерфейсу. Названия ваших проектов и импортированные материалы не переводятся.': {
    en: 'The language applies to the whole interface. Your project titles and imported content aren’t translated.',
    uk: 'Мова застосовується до всього інтерфейсу. Назви ваших проєктів та імпортовані матеріали не перекладаються.',
  },

  'ПРОЕКТЫ И ЭКСПОРТ': { en: 'PROJECTS AND EXPORT', uk: 'ПРОЄКТИ ТА ЕКСПОРТ' },
  'Редактируемые векторные слои': { en: 'Editable vector layers', uk: 'Редаговані векторні шари' },
  'Оптимизировать .TGS': { en: 'Optimize .TGS', uk: 'Оптимізувати .TGS' },
  'Сжатие без растровых кадров': { en: 'Smaller, without bitmap frames', uk: 'Стиснення без растрових кадрів' },
  'Резервные копии': { en: 'Backups', uk: 'Резервні копії' },
  '{done} из {total}': { en: '{done} of {total}', uk: '{done} з {total}' },
  ПОДКЛЮЧЕНИЕ: { en: 'CONNECTION', uk: 'ПІДКЛЮЧЕННЯ' },
  'Облачный сервер': { en: 'Cloud server', uk: 'Хмарний сервер' },
  'Сервер нужен для входа, синхронизации и комьюнити. Редактор работает и без сети.': {
    en: 'You need the server to sign in, to sync and for the community. The editor works offline too.',
    uk: 'Сервер потрібен для входу, синхронізації та ком’юніті. Редактор працює і без мережі.',
  },
  'Адрес сервера': { en: 'Server address', uk: 'Адреса сервера' },
  Подключить: { en: 'Connect', uk: 'Підключити' },
  'Для синхронизации войдите с той же почтой на всех устройствах.': {
    en: 'To sync, sign in with the same email on all devices.',
    uk: 'Для синхронізації увійдіть з тією самою поштою на всіх пристроях.',
  },
  'Для синхронизации войдите в один аккаунт на всех устройствах.': {
    en: 'To sync, sign in to one account on all devices.',
    uk: 'Для синхронізації увійдіть в один акаунт на всіх пристроях.',
  },

  'Помогать авторам статистикой': { en: 'Help creators with statistics', uk: 'Допомагати авторам статистикою' },
  'Необязательно. Учитываются открытия и установки материалов комьюнити с ID аккаунта или случайным ID этого устройства. Авторы видят только счётчики. Выключено по умолчанию; отказ не ограничивает редактор.':
    {
      en: 'Optional. Views and installs of community content are counted with your account ID or a random ID of this device. Creators see only the counts. Off by default; the editor works the same without it.',
      uk: 'Необов’язково. Враховуються відкриття та встановлення матеріалів ком’юніті з ID акаунта або випадковим ID цього пристрою. Автори бачать лише лічильники. Вимкнено за замовчуванням; відмова не обмежує редактор.',
    },
  'Выключить и удалить мою статистику': {
    en: 'Turn off and delete my statistics',
    uk: 'Вимкнути й видалити мою статистику',
  },
  'Статистика удалена на подключённом сервере': {
    en: 'Your statistics are deleted from the connected server',
    uk: 'Статистику видалено на підключеному сервері',
  },
  'Сбор выключен. Удалить прежние события не удалось; подключитесь к серверу и повторите.': {
    en: 'Counting is off. Earlier events couldn’t be deleted; connect to the server and try again.',
    uk: 'Збір вимкнено. Видалити попередні події не вдалося; підключіться до сервера й повторіть.',
  },
  'Политика конфиденциальности': { en: 'Privacy policy', uk: 'Політика конфіденційності' },
  'Адрес электронной почты вводится на странице входа сервера аккаунтов.': {
    en: 'You enter your email address on the account server’s sign-in page.',
    uk: 'Адреса електронної пошти вводиться на сторінці входу сервера акаунтів.',
  },
  'Проекты сохраняются на устройстве. После входа изменения автоматически синхронизируются с сервером. Без сети можно продолжать работу локально.':
    {
      en: 'Projects are saved on your device. Once you sign in, changes sync with the server automatically. Offline, you can go on working locally.',
      uk: 'Проєкти зберігаються на пристрої. Після входу зміни автоматично синхронізуються з сервером. Без мережі можна продовжувати роботу локально.',
    },
  'Ваше пространство в Frestovane': { en: 'Your space in Frestovane', uk: 'Ваш простір у Frestovane' },
  'Настройки подключения': { en: 'Connection settings', uk: 'Налаштування підключення' },
} satisfies AreaTexts;
