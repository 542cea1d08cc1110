import type { AreaTexts } from '#platform';

/** The frame of the app: its pages, the home page and the dialogs above them. */
export default {
  'Основная навигация': { en: 'Main navigation', uk: 'Основна навігація' },
  'Основное меню': { en: 'Main menu', uk: 'Основне меню' },
  'Действия проекта': { en: 'Project actions', uk: 'Дії з проєктом' },
  'Открываем файл…': { en: 'Opening the file…', uk: 'Відкриваємо файл…' },
  'Отпустите файл, чтобы открыть его': { en: 'Drop the file to open it', uk: 'Відпустіть файл, щоб відкрити його' },
  'Браузер передал только адрес. Скопируйте картинку на её странице и вставьте её в проект или дизайн.': {
    en: 'The browser handed over only an address. Copy the picture on its page and paste it into a project or design.',
    uk: 'Браузер передав лише адресу. Скопіюйте зображення на його сторінці та вставте його в проєкт або дизайн.',
  },
  'Импорт SVG или проекта': { en: 'Import SVG or project', uk: 'Імпорт SVG або проєкту' },
  'Аккаунт: {name}': { en: 'Account: {name}', uk: 'Акаунт: {name}' },
  'Новый проект': { en: 'New project', uk: 'Новий проєкт' },
  Главная: { en: 'Home', uk: 'Головна' },
  Комьюнити: { en: 'Community', uk: 'Ком’юніті' },
  Community: { ru: 'Комьюнити', uk: 'Ком’юніті' },
  Settings: { ru: 'Настройки', uk: 'Налаштування' },
  'Скрыть сообщение': { en: 'Dismiss message', uk: 'Сховати повідомлення' },
  Закрыть: { en: 'Close', uk: 'Закрити' },
  Повторить: { en: 'Try again', uk: 'Повторити' },
  'Не удалось открыть страницу': { en: 'Couldn’t open this page', uk: 'Не вдалося відкрити сторінку' },
  'Проверьте подключение и повторите попытку.': {
    en: 'Check your connection and try again.',
    uk: 'Перевірте підключення й повторіть спробу.',
  },

  'Recent works': { ru: 'Недавние работы', uk: 'Недавні роботи' },
  Saved: { ru: 'Сохранённые', uk: 'Збережені' },
  'Your public works': { ru: 'Ваши публикации', uk: 'Ваші публікації' },
  Проекты: { en: 'Projects', uk: 'Проєкти' },
  'Совместные проекты': { en: 'Shared projects', uk: 'Спільні проєкти' },
  'No projects yet': { ru: 'Пока нет проектов', uk: 'Поки що немає проєктів' },
  'Облако недоступно': { en: 'The cloud is unavailable', uk: 'Хмара недоступна' },
  'Ваши проекты появятся здесь, как только оно ответит.': {
    en: 'Your projects will show here as soon as it answers.',
    uk: 'Ваші проєкти з’являться тут, щойно вона відповість.',
  },
  'Начните с чистого листа или откройте готовый файл.': {
    en: 'Start from scratch or open a file you already have.',
    uk: 'Почніть з чистого аркуша або відкрийте готовий файл.',
  },
  'Один проект сейчас не читается на этом устройстве. Не очищайте данные браузера, а загрузите страницу заново.': {
    en: 'One project can’t be read on this device right now. Don’t clear the browser’s data: reload the page.',
    uk: 'Один проєкт зараз не читається на цьому пристрої. Не очищуйте дані браузера, а перезавантажте сторінку.',
  },
  'Часть проектов сейчас не читается на этом устройстве. Не очищайте данные браузера, а загрузите страницу заново.': {
    en: 'Some projects can’t be read on this device right now. Don’t clear the browser’s data: reload the page.',
    uk: 'Частина проєктів зараз не читається на цьому пристрої. Не очищуйте дані браузера, а перезавантажте сторінку.',
  },
  'Загрузить заново': { en: 'Reload', uk: 'Перезавантажити' },
  'Один проект больше не читается: его файл в данных браузера повреждён или удалён. Если у вас есть файл этого проекта, импортируйте его.':
    {
      en: 'One project can’t be read any more: its file in the browser’s data is damaged or deleted. If you have a file of this project, import it.',
      uk: 'Один проєкт більше не читається: його файл у даних браузера пошкоджено або видалено. Якщо у вас є файл цього проєкту, імпортуйте його.',
    },
  'Часть проектов больше не читается: их файлы в данных браузера повреждены или удалены. Если у вас есть файлы этих проектов, импортируйте их.':
    {
      en: 'Some projects can’t be read any more: their files in the browser’s data are damaged or deleted. If you have files of these projects, import them.',
      uk: 'Частина проєктів більше не читається: їхні файли в даних браузера пошкоджено або видалено. Якщо у вас є файли цих проєктів, імпортуйте їх.',
    },
  Понятно: { en: 'Got it', uk: 'Зрозуміло' },
  'Проекты недоступны': { en: 'Your projects are unavailable', uk: 'Проєкти недоступні' },
  'Других проектов нет': { en: 'No other projects', uk: 'Інших проєктів немає' },
  'Анимаций пока нет': { en: 'No animations yet', uk: 'Анімацій поки немає' },
  'Здесь будут анимации. Ваши дизайны лежат в разделе «Дизайн».': {
    en: 'Animations will show here. Your designs are under “Design”.',
    uk: 'Тут будуть анімації. Ваші дизайни — у розділі «Дизайн».',
  },
  'Своих проектов пока нет': { en: 'No projects of your own yet', uk: 'Власних проєктів поки немає' },
  'Общие открывает кнопка «Совместные проекты».': {
    en: 'The button “Shared projects” opens those of your team.',
    uk: 'Спільні відкриває кнопка «Спільні проєкти».',
  },
  'Загружаем остальные проекты…': { en: 'Loading your other projects…', uk: 'Завантажуємо решту проєктів…' },
  'Нет места для проектов': { en: 'No space for your projects', uk: 'Немає місця для проєктів' },
  'На устройстве закончилось место, поэтому часть ваших проектов осталась в облаке. Освободите его и откройте студию снова.':
    {
      en: 'This device is out of space, so some of your projects have stayed in the cloud. Free some up and open the studio again.',
      uk: 'На пристрої закінчилося місце, тому частина ваших проєктів залишилася у хмарі. Звільніть його та відкрийте студію знову.',
    },
  'Загружаем проекты…': { en: 'Loading your projects…', uk: 'Завантажуємо проєкти…' },
  'На этом устройстве есть проекты, созданные без входа в аккаунт.': {
    en: 'This device has projects that were made without an account.',
    uk: 'На цьому пристрої є проєкти, створені без входу в акаунт.',
  },
  'На этом устройстве есть дизайны, созданные без входа в аккаунт.': {
    en: 'This device has designs that were made without an account.',
    uk: 'На цьому пристрої є дизайни, створені без входу в акаунт.',
  },
  'Этот браузер удаляет ваши работы, если неделю не открывать студию. Войдите в аккаунт или сохраните копию.': {
    en: 'This browser deletes your works if you don’t open the studio for a week. Sign in or save a copy.',
    uk: 'Цей браузер видаляє ваші роботи, якщо тиждень не відкривати студію. Увійдіть в акаунт або збережіть копію.',
  },
  'Студия открыта внутри другого приложения: работы останутся только в нём, а файлы могут не сохраниться. Откройте её в обычном браузере. С аккаунтом ваши работы будут и там.':
    {
      en: 'The studio is open within another app: your works stay only there, and files may not be saved. Open it in your browser. With an account, your works are there, too.',
      uk: 'Студію відкрито всередині іншого застосунку: роботи залишаться лише в ньому, а файли можуть не зберегтися. Відкрийте її у звичайному браузері. З акаунтом ваші роботи будуть і там.',
    },
  'Сохранить копию': { en: 'Save a copy', uk: 'Зберегти копію' },
  'Перенести в аккаунт': { en: 'Move to my account', uk: 'Перенести в акаунт' },
  'Какие работы ваши?': { en: 'Which works are yours?', uk: 'Які роботи ваші?' },
  'Это ваша работа?': { en: 'Is this your work?', uk: 'Це ваша робота?' },
  'Их создали на этом устройстве без входа в аккаунт. То, что вы отметите, перейдёт в ваш аккаунт, остальное останется здесь.':
    {
      en: 'They were made on this device without an account. What you select moves to your account, the rest stays here.',
      uk: 'Їх створили на цьому пристрої без входу в акаунт. Те, що ви позначите, перейде до вашого акаунта, решта залишиться тут.',
    },
  'Её создали на этом устройстве без входа в аккаунт. Если она ваша, она перейдёт в ваш аккаунт.': {
    en: 'It was made on this device without an account. If it’s yours, it moves to your account.',
    uk: 'Її створили на цьому пристрої без входу в акаунт. Якщо вона ваша, вона перейде до вашого акаунта.',
  },
  'Её создали на этом устройстве без входа в аккаунт. Если она ваша, она перейдёт в ваш аккаунт и станет совместной.': {
    en: 'It was made on this device without an account. If it’s yours, it moves to your account and gets shared.',
    uk: 'Її створили на цьому пристрої без входу в акаунт. Якщо вона ваша, вона перейде до вашого акаунта й стане спільною.',
  },
  'Её создали на этом устройстве без входа в аккаунт. Если она ваша, она перейдёт в ваш аккаунт, и вы сможете её опубликовать.':
    {
      en: 'It was made on this device without an account. If it’s yours, it moves to your account, and you can publish it.',
      uk: 'Її створили на цьому пристрої без входу в акаунт. Якщо вона ваша, вона перейде до вашого акаунта, і ви зможете її опублікувати.',
    },
  'Выбрать все': { en: 'Select all', uk: 'Вибрати все' },
  'Нет, не моя': { en: 'No, it isn’t', uk: 'Ні, не моя' },
  'Да, моя': { en: 'Yes, it’s mine', uk: 'Так, моя' },
  'Ваши работы теперь в аккаунте': {
    en: 'Your works are now in your account',
    uk: 'Ваші роботи тепер в акаунті',
  },
  'Create animation': { ru: 'Создать анимацию', uk: 'Створити анімацію' },
  'Import SVG or project': { ru: 'Импорт SVG или проекта', uk: 'Імпорт SVG або проєкту' },
  'Community is offline': { ru: 'Комьюнити недоступно', uk: 'Ком’юніті недоступне' },
  'Ваши проекты остаются на устройстве.': {
    en: 'Your projects are still on this device.',
    uk: 'Ваші проєкти залишаються на пристрої.',
  },
  'Connection settings': { ru: 'Настройки подключения', uk: 'Налаштування підключення' },
  'No works yet': { ru: 'Пока нет работ', uk: 'Поки що немає робіт' },
  'Работы, которые вы сохраните, появятся здесь.': {
    en: 'Works you save will appear here.',
    uk: 'Роботи, які ви збережете, з’являться тут.',
  },
  'Работы, которые вы опубликуете, появятся здесь.': {
    en: 'Works you publish will appear here.',
    uk: 'Роботи, які ви опублікуєте, з’являться тут.',
  },
  'Save works to your account': { ru: 'Сохраняйте работы в аккаунте', uk: 'Зберігайте роботи в акаунті' },
  'Share your animations': { ru: 'Делитесь своими анимациями', uk: 'Діліться своїми анімаціями' },
  'Войти в аккаунт': { en: 'Sign in', uk: 'Увійти в акаунт' },
  'Сохранить работу': { en: 'Save work', uk: 'Зберегти роботу' },
  'Убрать из сохранённых': { en: 'Remove from saved', uk: 'Прибрати зі збережених' },
  'Автор Vux': { ru: 'Автор Frestovane', en: 'Frestovane creator', uk: 'Автор Frestovane' },

  'Открыть проект': { en: 'Open project', uk: 'Відкрити проєкт' },
  'Создать копию': { en: 'Make a copy', uk: 'Створити копію' },
  'Опубликовать шаблон': { en: 'Publish template', uk: 'Опублікувати шаблон' },
  'Сделать совместным': { en: 'Share with others', uk: 'Зробити спільним' },
  'Это новый совместный проект, прежний остался как был. Пригласите других кнопкой вверху.': {
    en: 'This is a new shared project; your original stays as it was. Invite people with the button at the top.',
    uk: 'Це новий спільний проєкт, попередній залишився як був. Запросіть інших кнопкою вгорі.',
  },
  'Это ваша копия. Совместные проекты открываются с главной страницы.': {
    en: 'This is your own copy. Shared projects open from the home page.',
    uk: 'Це ваша копія. Спільні проєкти відкриваються з головної сторінки.',
  },
  'Файл проекта': { en: 'Project file', uk: 'Файл проєкту' },
  Удалить: { en: 'Delete', uk: 'Видалити' },
  'Не удалось показать проект': { en: 'Couldn’t show this project', uk: 'Не вдалося показати проєкт' },
  'Он остаётся среди ваших проектов. Оттуда можно сохранить его файл.': {
    en: 'It’s still among your projects. You can save its file from there.',
    uk: 'Він залишається серед ваших проєктів. Звідти можна зберегти його файл.',
  },
  'К проектам': { en: 'Back to projects', uk: 'До проєктів' },

  'Удалить проект?': { en: 'Delete project?', uk: 'Видалити проєкт?' },
  '«': { en: '“', uk: '«' },
  '» будет удалён из ваших проектов': {
    en: '” will be deleted from your projects',
    uk: '» буде видалено з ваших проєктів',
  },
  'только на этом устройстве': { en: 'on this device only', uk: 'лише на цьому пристрої' },
  'и аккаунта': { en: 'and your account', uk: 'та акаунта' },
  '. Это нельзя отменить': { en: '. This can’t be undone', uk: '. Це не можна скасувати' },
  '. Скачанную копию файла можно импортировать снова.': {
    en: '. You can import a downloaded copy again.',
    uk: '. Завантажену копію файлу можна імпортувати знову.',
  },
  Отмена: { en: 'Cancel', uk: 'Скасувати' },

  'Новая анимация': { en: 'New animation', uk: 'Нова анімація' },
  Название: { en: 'Title', uk: 'Назва' },
  'Telegram sticker': { en: 'Telegram sticker', uk: 'Telegram sticker' },
  'Social post': { ru: 'Пост', uk: 'Допис' },
  Story: { ru: 'Сторис', uk: 'Сторіс' },
  Ширина: { en: 'Width', uk: 'Ширина' },
  Высота: { en: 'Height', uk: 'Висота' },
  'Длительность, с': { en: 'Duration, s', uk: 'Тривалість, с' },
  сек: { en: 's', uk: 'с' },
  'Частота кадров': { en: 'Frame rate', uk: 'Частота кадрів' },
  'Прозрачный фон': { en: 'Transparent background', uk: 'Прозоре тло' },
  'Создать проект': { en: 'Create project', uk: 'Створити проєкт' },

  'New project': { ru: 'Новый проект', uk: 'Новий проєкт' },
  Templates: { ru: 'Шаблоны', uk: 'Шаблони' },
  'Импорт дополнения': { en: 'Import add-on', uk: 'Імпорт доповнення' },
  'Импорт проекта Figma': { en: 'Import Figma project', uk: 'Імпорт проєкту Figma' },

  'Импорт из Figma': { en: 'Import from Figma', uk: 'Імпорт із Figma' },
  '· Векторных слоёв:': { en: '· Vector layers:', uk: '· Векторних шарів:' },
  'Будет создан новый проект. Слои можно двигать, редактировать и анимировать ключами.': {
    en: 'This makes a new project. You can move and edit its layers and animate them with keyframes.',
    uk: 'Буде створено новий проєкт. Шари можна рухати, редагувати й анімувати ключами.',
  },
  'Особенности импорта Figma': { en: 'Notes on the Figma import', uk: 'Особливості імпорту Figma' },
  'Проверьте перед импортом': { en: 'Check before importing', uk: 'Перевірте перед імпортом' },
  'Создать проект из Figma': { en: 'Create project from Figma', uk: 'Створити проєкт із Figma' },
  'Сохранение…': { en: 'Saving…', uk: 'Збереження…' },

  'От первой точки до анимации': { en: 'From the first point to animation', uk: 'Від першої точки до анімації' },
  'Добавьте форму': { en: 'Add a shape', uk: 'Додайте форму' },
  'Shapes → фигура или «Нарисовать самому». В режиме пера касайтесь холста для точек; потяните новую точку, чтобы создать кривую.':
    {
      ru: 'Фигуры → готовая фигура или «От руки». В режиме пера касайтесь холста для точек; потяните новую точку, чтобы создать кривую.',
      en: 'Shapes → a ready shape or “Freehand”. With the pen, tap the canvas to place points; drag a new point to make a curve.',
      uk: 'Фігури → готова фігура або «Від руки». У режимі пера торкайтеся полотна, щоб ставити точки; потягніть нову точку, щоб створити криву.',
    },
  'Поставьте первый ключ': { en: 'Set the first keyframe', uk: 'Поставте перший ключ' },
  'Выберите слой и время. Нажмите ромб у свойства — появится ключевой кадр. Включите Auto key, чтобы новые изменения добавляли ключи.':
    {
      ru: 'Выберите слой и время. Нажмите ромб у свойства — появится ключевой кадр. Включите автоматические ключевые кадры, чтобы новые изменения добавляли ключи.',
      en: 'Choose a layer and a time. Press the diamond beside a property to add a keyframe. Turn on automatic keyframes to have new changes add them.',
      uk: 'Виберіть шар і час. Натисніть ромб біля властивості — з’явиться ключовий кадр. Увімкніть автоматичні ключові кадри, щоб нові зміни додавали ключі.',
    },
  'Создайте движение': { en: 'Create movement', uk: 'Створіть рух' },
  'Переместите указатель времени и измените позицию, масштаб, поворот или прозрачность. Выберите плавность перехода.': {
    en: 'Move the playhead and change the position, scale, rotation or opacity. Choose an easing.',
    uk: 'Перемістіть курсор та змініть позицію, масштаб, поворот або непрозорість. Виберіть плавність переходу.',
  },
  'Сохраните результат': { en: 'Save the result', uk: 'Збережіть результат' },
  'Export → MP4, WebM, GIF, Lottie, SVG, PNG или TGS. Для Telegram: 512 × 512, 60 FPS, не более 3 секунд, замкнутый цикл и до 64 КБ.':
    {
      ru: 'Экспорт → MP4, WebM, GIF, Lottie, SVG, PNG или TGS. Для Telegram: 512 × 512, 60 fps, не более 3 секунд, замкнутый цикл и до 64 КБ.',
      en: 'Export → MP4, WebM, GIF, Lottie, SVG, PNG or TGS. For Telegram: 512 × 512, 60 fps, 3 seconds at most, a closed loop and up to 64 KB.',
      uk: 'Експорт → MP4, WebM, GIF, Lottie, SVG, PNG або TGS. Для Telegram: 512 × 512, 60 fps, не більше 3 секунд, замкнений цикл і до 64 КБ.',
    },
  'На компьютере': { en: 'On a computer', uk: 'На комп’ютері' },
  'Space — воспроизведение · ⌘Z — отмена · ⌘D — копия слоя · Delete — удаление · стрелки — сдвиг · K — ключи трансформации':
    {
      en: 'Space — play · ⌘Z — undo · ⌘D — duplicate layer · Delete — delete · arrows — nudge · K — transform keyframes',
      uk: 'Space — відтворення · ⌘Z — скасування · ⌘D — копія шару · Delete — видалення · стрілки — зсув · K — ключі трансформації',
    },

  Опубликовано: { en: 'Published', uk: 'Опубліковано' },
  'На проверке': { en: 'In review', uk: 'На перевірці' },
  Отклонено: { en: 'Rejected', uk: 'Відхилено' },
  'Правка на проверке': { en: 'Edit in review', uk: 'Правка на перевірці' },
  'Правка отклонена': { en: 'Edit rejected', uk: 'Правку відхилено' },
  'Показать ещё': { en: 'Show more', uk: 'Показати ще' },
} satisfies AreaTexts;
