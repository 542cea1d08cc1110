import type { AreaTexts } from '../TranslationEntry';

/** The frame of the app: its pages, the home page and the dialogs above them. */
export const pageTexts: AreaTexts = {
  'Основная навигация': ['Main navigation', 'Основна навігація'],
  'Основное меню': ['Main menu', 'Основне меню'],
  'Действия проекта': ['Project actions', 'Дії з проєктом'],
  'Открываем файл…': ['Opening the file…', 'Відкриваємо файл…'],
  'Отпустите файл, чтобы открыть его': ['Drop the file to open it', 'Відпустіть файл, щоб відкрити його'],
  'Импорт SVG или проекта': ['Import SVG or project', 'Імпорт SVG або проєкту'],
  'Новый проект': ['New project', 'Новий проєкт'],
  Главная: ['Home', 'Головна'],
  Комьюнити: ['Community', 'Ком’юніті'],
  Community: { ru: 'Комьюнити', en: 'Community', uk: 'Ком’юніті' },
  Settings: { ru: 'Настройки', en: 'Settings', uk: 'Налаштування' },
  'Скрыть сообщение': ['Dismiss message', 'Сховати повідомлення'],
  Закрыть: ['Close', 'Закрити'],
  Повторить: ['Try again', 'Повторити'],
  'Не удалось открыть страницу': ['Couldn’t open this page', 'Не вдалося відкрити сторінку'],
  'Проверьте подключение и повторите попытку.': [
    'Check your connection and try again.',
    'Перевірте підключення й повторіть спробу.',
  ],

  'Recent works': { ru: 'Недавние работы', en: 'Recent works', uk: 'Недавні роботи' },
  Saved: { ru: 'Сохранённые', en: 'Saved', uk: 'Збережені' },
  'Your public works': { ru: 'Ваши публикации', en: 'Your public works', uk: 'Ваші публікації' },
  Проекты: ['Projects', 'Проєкти'],
  'Совместные проекты': ['Shared projects', 'Спільні проєкти'],
  'No projects yet': { ru: 'Пока нет проектов', en: 'No projects yet', uk: 'Поки немає проєктів' },
  'Начните с чистого листа или откройте готовый файл.': [
    'Start from scratch or open a file you already have.',
    'Почніть з чистого аркуша або відкрийте готовий файл.',
  ],
  'Create animation': { ru: 'Создать анимацию', en: 'Create animation', uk: 'Створити анімацію' },
  'Import SVG or project': { ru: 'Импорт SVG или проекта', en: 'Import SVG or project', uk: 'Імпорт SVG або проєкту' },
  'Community is offline': { ru: 'Комьюнити недоступно', en: 'Community is offline', uk: 'Ком’юніті недоступне' },
  'Ваши проекты остаются на устройстве.': [
    'Your projects are still on this device.',
    'Ваші проєкти залишаються на пристрої.',
  ],
  'Connection settings': {
    ru: 'Настройки подключения',
    en: 'Connection settings',
    uk: 'Налаштування підключення',
  },
  'No works yet': { ru: 'Пока нет работ', en: 'No works yet', uk: 'Поки немає робіт' },
  'Работы, которые вы сохраните, появятся здесь.': [
    'Works you save will appear here.',
    'Роботи, які ви збережете, з’являться тут.',
  ],
  'Работы, которые вы опубликуете, появятся здесь.': [
    'Works you publish will appear here.',
    'Роботи, які ви опублікуєте, з’являться тут.',
  ],
  'Save works to your account': {
    ru: 'Сохраняйте работы в аккаунте',
    en: 'Save works to your account',
    uk: 'Зберігайте роботи в акаунті',
  },
  'Share your animations': {
    ru: 'Делитесь своими анимациями',
    en: 'Share your animations',
    uk: 'Діліться своїми анімаціями',
  },
  'Войти в аккаунт': ['Sign in', 'Увійти в акаунт'],
  'Сохранить работу': ['Save work', 'Зберегти роботу'],
  'Убрать из сохранённых': ['Remove from saved', 'Прибрати зі збережених'],
  'Автор Vux': ['Vux creator', 'Автор Vux'],

  'Открыть проект': ['Open project', 'Відкрити проєкт'],
  'Создать копию': ['Make a copy', 'Створити копію'],
  'Опубликовать шаблон': ['Publish template', 'Опублікувати шаблон'],
  'Сделать совместным': ['Share with others', 'Зробити спільним'],
  'Файл проекта': ['Project file', 'Файл проєкту'],
  Удалить: ['Delete', 'Видалити'],
  'Не удалось показать проект': ['Couldn’t show this project', 'Не вдалося показати проєкт'],
  'Он остаётся среди ваших проектов. Оттуда можно сохранить его файл.': [
    'It’s still among your projects. You can save its file from there.',
    'Він залишається серед ваших проєктів. Звідти можна зберегти його файл.',
  ],
  'К проектам': ['Back to projects', 'До проєктів'],

  'Удалить проект?': ['Delete project?', 'Видалити проєкт?'],
  '«': ['“', '«'],
  '» будет удалён из ваших проектов': ['” will be deleted from your projects', '» буде видалено з ваших проєктів'],
  'только на этом устройстве': ['on this device only', 'лише на цьому пристрої'],
  'и аккаунта': ['and your account', 'та акаунта'],
  '. Скачанную копию файла можно импортировать снова.': [
    '. You can import a downloaded copy again.',
    '. Завантажену копію файлу можна імпортувати знову.',
  ],
  Отмена: ['Cancel', 'Скасувати'],

  'Новая анимация': ['New animation', 'Нова анімація'],
  Название: ['Title', 'Назва'],
  'Telegram sticker': { ru: 'Telegram sticker', en: 'Telegram sticker', uk: 'Telegram sticker' },
  'Social post': { ru: 'Пост', en: 'Social post', uk: 'Допис' },
  Story: { ru: 'Сторис', en: 'Story', uk: 'Сторіс' },
  Ширина: ['Width', 'Ширина'],
  Высота: ['Height', 'Висота'],
  'Длительность, с': ['Duration, s', 'Тривалість, с'],
  сек: ['s', 'с'],
  'Частота кадров': ['Frame rate', 'Частота кадрів'],
  'Прозрачный фон': ['Transparent background', 'Прозоре тло'],
  'Создать проект': ['Create project', 'Створити проєкт'],

  'New project': { ru: 'Новый проект', en: 'New project', uk: 'Новий проєкт' },
  Templates: { ru: 'Шаблоны', en: 'Templates', uk: 'Шаблони' },
  'Import plugin': { ru: 'Импорт плагина', en: 'Import plugin', uk: 'Імпорт плагіна' },
  'Импорт дополнения': ['Import add-on', 'Імпорт доповнення'],
  'Импорт проекта Figma': ['Import Figma project', 'Імпорт проєкту Figma'],

  'Импорт из Figma': ['Import from Figma', 'Імпорт із Figma'],
  '· Векторных слоёв:': ['· Vector layers:', '· Векторних шарів:'],
  'Будет создан новый проект. Слои можно двигать, редактировать и анимировать ключами.': [
    'This makes a new project. You can move and edit its layers and animate them with keyframes.',
    'Буде створено новий проєкт. Шари можна рухати, редагувати й анімувати ключами.',
  ],
  'Особенности импорта Figma': ['Notes on the Figma import', 'Особливості імпорту Figma'],
  'Проверьте перед импортом': ['Check before importing', 'Перевірте перед імпортом'],
  'Создать проект из Figma': ['Create project from Figma', 'Створити проєкт із Figma'],
  'Сохранение…': ['Saving…', 'Збереження…'],

  'От первой точки до анимации': ['From the first point to animation', 'Від першої точки до анімації'],
  'Добавьте форму': ['Add a shape', 'Додайте форму'],
  'Shapes → фигура или «Нарисовать самому». В режиме пера касайтесь холста для точек; потяните новую точку, чтобы создать кривую.':
    {
      ru: 'Фигуры → готовая фигура или «От руки». В режиме пера касайтесь холста для точек; потяните новую точку, чтобы создать кривую.',
      en: 'Shapes → a ready shape or “Freehand”. With the pen, tap the canvas to place points; drag a new point to make a curve.',
      uk: 'Фігури → готова фігура або «Від руки». У режимі пера торкайтеся полотна, щоб ставити точки; потягніть нову точку, щоб створити криву.',
    },
  'Поставьте первый ключ': ['Set the first keyframe', 'Поставте перший ключ'],
  'Выберите слой и время. Нажмите ромб у свойства — появится ключевой кадр. Включите Auto key, чтобы новые изменения добавляли ключи.':
    {
      ru: 'Выберите слой и время. Нажмите ромб у свойства — появится ключевой кадр. Включите автоматические ключевые кадры, чтобы новые изменения добавляли ключи.',
      en: 'Choose a layer and a time. Press the diamond beside a property to add a keyframe. Turn on automatic keyframes to have new changes add them.',
      uk: 'Виберіть шар і час. Натисніть ромб біля властивості — з’явиться ключовий кадр. Увімкніть автоматичні ключові кадри, щоб нові зміни додавали ключі.',
    },
  'Создайте движение': ['Create movement', 'Створіть рух'],
  'Переместите указатель времени и измените позицию, масштаб, поворот или прозрачность. Выберите плавность перехода.': [
    'Move the playhead and change the position, scale, rotation or opacity. Choose an easing.',
    'Перемістіть покажчик часу та змініть позицію, масштаб, поворот або непрозорість. Виберіть плавність переходу.',
  ],
  'Сохраните результат': ['Save the result', 'Збережіть результат'],
  'Export → MP4, WebM, GIF, Lottie, SVG, PNG или TGS. Для Telegram: 512 × 512, 60 FPS, не более 3 секунд, замкнутый цикл и до 64 КБ.':
    {
      ru: 'Экспорт → MP4, WebM, GIF, Lottie, SVG, PNG или TGS. Для Telegram: 512 × 512, 60 fps, не более 3 секунд, замкнутый цикл и до 64 КБ.',
      en: 'Export → MP4, WebM, GIF, Lottie, SVG, PNG or TGS. For Telegram: 512 × 512, 60 fps, 3 seconds at most, a closed loop and up to 64 KB.',
      uk: 'Експорт → MP4, WebM, GIF, Lottie, SVG, PNG або TGS. Для Telegram: 512 × 512, 60 fps, не більше 3 секунд, замкнений цикл і до 64 КБ.',
    },
  'На компьютере': ['On a computer', 'На комп’ютері'],
  'Space — воспроизведение · ⌘Z — отмена · ⌘D — копия слоя · Delete — удаление · стрелки — сдвиг · K — ключи трансформации':
    [
      'Space — play · ⌘Z — undo · ⌘D — duplicate layer · Delete — delete · arrows — nudge · K — transform keyframes',
      'Space — відтворення · ⌘Z — скасування · ⌘D — копія шару · Delete — видалення · стрілки — зсув · K — ключі трансформації',
    ],
};
