import type { AreaTexts } from '../TranslationEntry';

/** The settings page and the dialogs of its sections. */
export const settingsTexts: AreaTexts = {
  'Аккаунт Vux': ['Vux account', 'Акаунт Vux'],
  Connected: { ru: 'Подключён', en: 'Connected', uk: 'Підключено' },
  'Log out': { ru: 'Выйти', en: 'Log out', uk: 'Вийти' },
  'Проекты будут под рукой на всех ваших устройствах.': [
    'Have your projects at hand on all your devices.',
    'Проєкти будуть під рукою на всіх ваших пристроях.',
  ],

  'Notifications and Sounds': { ru: 'Уведомления и звуки', en: 'Notifications and sounds', uk: 'Сповіщення та звуки' },
  'Privacy and Security': {
    ru: 'Приватность и безопасность',
    en: 'Privacy and security',
    uk: 'Приватність і безпека',
  },
  'Data and Storage': { ru: 'Данные и хранилище', en: 'Data and storage', uk: 'Дані та сховище' },
  Appearance: { ru: 'Оформление', en: 'Appearance', uk: 'Оформлення' },
  Language: { ru: 'Язык', en: 'Language', uk: 'Мова' },
  'Frestovane Community': { ru: 'Сообщество Frestovane', en: 'Frestovane community', uk: 'Спільнота Frestovane' },
  'Frestovane FAQ': { ru: 'Вопросы и ответы', en: 'Questions and answers', uk: 'Запитання й відповіді' },
  'Frestovane Features': { ru: 'Возможности Frestovane', en: 'What Frestovane can do', uk: 'Можливості Frestovane' },

  'Push-уведомления в этой версии не отправляются.': [
    'This version doesn’t send push notifications.',
    'Ця версія не надсилає push-сповіщень.',
  ],
  'Векторные фигуры, перо и кривые Безье. Ключевые кадры, плавность движения, слои и отмена изменений.': [
    'Vector shapes, a pen and Bézier curves. Keyframes, easing, layers and undo.',
    'Векторні фігури, перо та криві Безьє. Ключові кадри, плавність руху, шари та скасування змін.',
  ],
  'Импорт SVG и проектов. Экспорт Lottie, TGS, SVG, PNG, GIF и видео выполняется на устройстве. Доступность MP4 и WebM зависит от кодеков устройства.':
    [
      'Import of SVG and projects. Lottie, TGS, SVG, PNG, GIF and video are exported on your device. MP4 and WebM depend on the device’s codecs.',
      'Імпорт SVG і проєктів. Експорт Lottie, TGS, SVG, PNG, GIF і відео виконується на пристрої. Доступність MP4 і WebM залежить від кодеків пристрою.',
    ],
  'Как пользоваться редактором': ['How to use the editor', 'Як користуватися редактором'],

  Тема: ['Theme', 'Тема'],
  'Тема приложения': ['App theme', 'Тема застосунку'],
  'Как на устройстве': ['Same as device', 'Як на пристрої'],
  Светлая: ['Light', 'Світла'],
  Тёмная: ['Dark', 'Темна'],
  Полночь: ['Midnight', 'Північ'],
  'Язык интерфейса': ['Interface language', 'Мова інтерфейсу'],
  'Язык применяется ко всему интерфейсу. Названия ваших проектов и импортированные материалы не переводятся.': [
    'The language applies to the whole interface. Your project titles and imported content aren’t translated.',
    'Мова застосовується до всього інтерфейсу. Назви ваших проєктів та імпортовані матеріали не перекладаються.',
  ],

  'ПРОЕКТЫ И ЭКСПОРТ': ['PROJECTS AND EXPORT', 'ПРОЄКТИ ТА ЕКСПОРТ'],
  'Редактируемые векторные слои': ['Editable vector layers', 'Редаговані векторні шари'],
  'Оптимизировать .TGS': ['Optimize .TGS', 'Оптимізувати .TGS'],
  'Сжатие без растровых кадров': ['Smaller, without bitmap frames', 'Стиснення без растрових кадрів'],
  'Резервные копии': ['Backups', 'Резервні копії'],
  ПОДКЛЮЧЕНИЕ: ['CONNECTION', 'ПІДКЛЮЧЕННЯ'],
  'Облачный сервер': ['Cloud server', 'Хмарний сервер'],
  'Сервер нужен для входа, синхронизации и комьюнити. Редактор работает и без сети.': [
    'You need the server to sign in, to sync and for the community. The editor works offline too.',
    'Сервер потрібен для входу, синхронізації та ком’юніті. Редактор працює і без мережі.',
  ],
  'Адрес сервера': ['Server address', 'Адреса сервера'],
  Подключить: ['Connect', 'Підключити'],
  'Для синхронизации войдите с той же почтой на всех устройствах.': [
    'To sync, sign in with the same email on all devices.',
    'Для синхронізації увійдіть з тією самою поштою на всіх пристроях.',
  ],
  'Для синхронизации войдите в один аккаунт на всех устройствах.': [
    'To sync, sign in to one account on all devices.',
    'Для синхронізації увійдіть в один акаунт на всіх пристроях.',
  ],

  'Помогать авторам статистикой': ['Help creators with statistics', 'Допомагати авторам статистикою'],
  'Необязательно. Учитываются открытия и установки материалов комьюнити с ID аккаунта или случайным ID этого устройства. Авторы видят только счётчики. Выключено по умолчанию; отказ не ограничивает редактор.':
    [
      'Optional. Views and installs of community content are counted with your account ID or a random ID of this device. Creators see only the counts. Off by default; the editor works the same without it.',
      'Необов’язково. Враховуються відкриття та встановлення матеріалів ком’юніті з ID акаунта або випадковим ID цього пристрою. Автори бачать лише лічильники. Вимкнено за замовчуванням; відмова не обмежує редактор.',
    ],
  'Выключить и удалить мою статистику': ['Turn off and delete my statistics', 'Вимкнути й видалити мою статистику'],
  'Статистика удалена на подключённом сервере': [
    'Your statistics are deleted from the connected server',
    'Статистику видалено на підключеному сервері',
  ],
  'Сбор выключен. Удалить прежние события не удалось; подключитесь к серверу и повторите.': [
    'Counting is off. Earlier events couldn’t be deleted; connect to the server and try again.',
    'Збір вимкнено. Видалити попередні події не вдалося; підключіться до сервера й повторіть.',
  ],
  'Политика конфиденциальности': ['Privacy policy', 'Політика конфіденційності'],
  'Адрес электронной почты вводится на странице входа сервера аккаунтов.': [
    'You enter your email address on the account server’s sign-in page.',
    'Адреса електронної пошти вводиться на сторінці входу сервера акаунтів.',
  ],
  'Проекты сохраняются на устройстве. После входа изменения автоматически синхронизируются с сервером. Без сети можно продолжать работу локально.':
    [
      'Projects are saved on your device. Once you sign in, changes sync with the server by themselves. Offline, you can go on working locally.',
      'Проєкти зберігаються на пристрої. Після входу зміни автоматично синхронізуються з сервером. Без мережі можна продовжувати роботу локально.',
    ],
  'Ваше пространство в Vux': ['Your space in Vux', 'Ваш простір у Vux'],
  'Настройки подключения': ['Connection settings', 'Налаштування підключення'],
};
