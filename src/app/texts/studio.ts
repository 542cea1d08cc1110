import type { AreaTexts } from '#platform';

/** What the studio tells about accounts, saving, imports, add-ons and the community while it works. */
export default {
  Дизайн: { en: 'Design', uk: 'Дизайн' },
  Feed: { ru: 'Лента', uk: 'Стрічка' },

  'Студия обновилась. Работа сохранена, страница откроется заново.': {
    en: 'The studio was updated. Your work is saved, and the page will reload.',
    uk: 'Студія оновилася. Роботу збережено, сторінка відкриється заново.',
  },
  'Вход выполнен': { en: 'You’re signed in', uk: 'Вхід виконано' },
  'Вход в аккаунт закончился. Войдите снова, чтобы продолжить.': {
    en: 'You are no longer signed in. Sign in again to continue.',
    uk: 'Вхід в акаунт завершився. Увійдіть знову, щоб продовжити.',
  },
  'Не удалось войти в аккаунт': { en: 'Couldn’t sign in', uk: 'Не вдалося увійти в акаунт' },
  'Не удалось получить профиль после входа. Проверьте подключение и повторите попытку.': {
    en: 'Couldn’t load your profile after signing in. Check your connection and try again.',
    uk: 'Не вдалося отримати профіль після входу. Перевірте підключення й повторіть спробу.',
  },
  'Вы вышли из аккаунта. Часть ваших работ ещё не в облаке: она остаётся на этом устройстве, пока вы снова не войдёте здесь.':
    {
      en: 'You’re signed out. Some of your work isn’t in the cloud yet: it stays on this device until you sign in here again.',
      uk: 'Ви вийшли з акаунта. Частина ваших робіт ще не у хмарі: вона залишається на цьому пристрої, доки ви знову не ввійдете тут.',
    },
  'Вы вышли из аккаунта': { en: 'You’re signed out', uk: 'Ви вийшли з акаунта' },
  'Сервер подключён': { en: 'Server connected', uk: 'Сервер підключено' },
  'Сервер больше не знает этот аккаунт. Создайте его снова с той же почтой, и ваши работы вернутся.': {
    en: 'The server no longer knows this account. Create it again with the same email, and your work comes back.',
    uk: 'Сервер більше не знає цей акаунт. Створіть його знову з тією самою поштою, і ваші роботи повернуться.',
  },
  'Ваши прежние работы снова в аккаунте': {
    en: 'Your earlier work is back in your account',
    uk: 'Ваші попередні роботи знову в акаунті',
  },
  'Аккаунт удалён': { en: 'Account deleted', uk: 'Акаунт видалено' },
  'Аккаунт изменился. Повторите удаление.': {
    en: 'The account has changed. Try deleting again.',
    uk: 'Акаунт змінився. Повторіть видалення.',
  },
  'Аккаунт изменился. Повторите действие.': {
    en: 'The account has changed. Try again.',
    uk: 'Акаунт змінився. Повторіть дію.',
  },
  'Аккаунт изменился. Откройте проект ещё раз.': {
    en: 'The account has changed. Open the project again.',
    uk: 'Акаунт змінився. Відкрийте проєкт ще раз.',
  },

  'Не удалось открыть хранилище устройства.': {
    en: 'Couldn’t open this device’s storage.',
    uk: 'Не вдалося відкрити сховище пристрою.',
  },
  'На устройстве · ожидает синхронизации': {
    en: 'On this device · waiting to sync',
    uk: 'На пристрої · очікує синхронізації',
  },
  'На устройстве · облако недоступно': {
    en: 'On this device · cloud unavailable',
    uk: 'На пристрої · хмара недоступна',
  },
  'На устройстве · прокси сервера не пропускает': {
    en: 'On this device · blocked by the server’s proxy',
    uk: 'На пристрої · проксі сервера не пропускає',
  },
  'На устройстве · в облаке нет места': {
    en: 'On this device · no room in the cloud',
    uk: 'На пристрої · у хмарі немає місця',
  },
  'Слишком большой для облака': {
    en: 'Too large for the cloud',
    uk: 'Завеликий для хмари',
  },
  'Проект «{v0}» слишком большой для облака и остаётся только на этом устройстве. Удалите лишние слои.': {
    en: 'The project “{v0}” is too large for the cloud and stays on this device only. Delete layers you don’t need.',
    uk: 'Проєкт «{v0}» завеликий для хмари й залишається лише на цьому пристрої. Видаліть зайві шари.',
  },
  'Сохранено в аккаунте': { en: 'Saved to your account', uk: 'Збережено в акаунті' },
  'Не удалось сохранить проект.': { en: 'Couldn’t save the project.', uk: 'Не вдалося зберегти проєкт.' },
  'Облако недоступно. Открыты копии проектов на устройстве.': {
    en: 'The cloud is unavailable. You’re seeing the copies on this device.',
    uk: 'Хмара недоступна. Відкрито копії проєктів на пристрої.',
  },
  'Загружаем последнюю версию проекта…': {
    en: 'Loading the latest version of the project…',
    uk: 'Завантажуємо останню версію проєкту…',
  },
  'Выполняется…': { en: 'Working…', uk: 'Виконується…' },
  'Копия добавлена в ваши проекты': { en: 'The copy is in your projects', uk: 'Копію додано до ваших проєктів' },
  'Совместный проект готов и ждёт на главной странице, прежний остался как был.': {
    en: 'The shared project is ready on the home page. Your own stays as it was.',
    uk: 'Спільний проєкт готовий і чекає на головній сторінці, попередній лишився як був.',
  },
  'Личная копия': { en: 'Your own copy', uk: 'Особиста копія' },
  'Открыть общий': { en: 'Open shared', uk: 'Відкрити спільний' },
  'Это ваша личная копия, другие её не видят. Совместный проект открывается с главной страницы.': {
    en: 'This is your own copy, which nobody else sees. The shared project opens from the home page.',
    uk: 'Це ваша особиста копія, інші її не бачать. Спільний проєкт відкривається з головної сторінки.',
  },
  'Копия закрытого совместного проекта': {
    en: 'Copy of a shared project that was closed',
    uk: 'Копія закритого спільного проєкту',
  },
  'Есть разные версии · создайте копию': { en: 'Versions differ · make a copy', uk: 'Є різні версії · створіть копію' },
  'Удалён на другом устройстве · создайте копию': {
    en: 'Deleted on another device · make a copy',
    uk: 'Видалено на іншому пристрої · створіть копію',
  },
  'Проект удалён на другом устройстве. Ваши правки сохранены на этом. Чтобы они попали в облако, создайте копию.': {
    en: 'This project was deleted on another device. Your edits are saved on this one. Make a copy to bring them to the cloud.',
    uk: 'Проєкт видалено на іншому пристрої. Ваші зміни збережено на цьому. Щоб вони потрапили в хмару, створіть копію.',
  },
  'Ваши правки открыты здесь как копия.': {
    en: 'Your edits are open here as a copy.',
    uk: 'Ваші правки відкрито тут як копію.',
  },
  'Есть разные версии проекта на устройстве и в облаке. Локальные правки сохранены. Для отдельной версии создайте копию.':
    {
      en: 'A project has different versions on this device and in the cloud. Your edits here are safe. Make a copy to keep them as a separate version.',
      uk: 'На пристрої та в хмарі є різні версії проєкту. Локальні зміни збережено. Для окремої версії створіть копію.',
    },
  'В облаке есть другая версия проекта. Локальные изменения сохранены; создайте копию проекта для отдельной синхронизации.':
    {
      en: 'The cloud has another version of this project. Your edits are saved on this device; make a copy to sync them separately.',
      uk: 'У хмарі є інша версія проєкту. Локальні зміни збережено; створіть копію проєкту, щоб синхронізувати її окремо.',
    },

  'Проект удалён': { en: 'Project deleted', uk: 'Проєкт видалено' },
  'Проект изменён и в другом месте. Ваши правки открыты здесь как копия.': {
    en: 'The project was also changed elsewhere. Your edits are open here as a copy.',
    uk: 'Проєкт змінено й в іншому місці. Ваші правки відкрито тут як копію.',
  },
  'Проект удалён в другом окне. Здесь открыта его копия.': {
    en: 'The project was deleted in another window. This is a copy of it.',
    uk: 'Проєкт видалено в іншому вікні. Тут відкрито його копію.',
  },
  'Вход выполнен. Проект теперь в вашем аккаунте.': {
    en: 'You’re signed in. The project is now in your account.',
    uk: 'Вхід виконано. Проєкт тепер у вашому акаунті.',
  },
  'Моя анимация': { en: 'My animation', uk: 'Моя анімація' },
  'Мой шаблон': { en: 'My template', uk: 'Мій шаблон' },
  'Некорректные настройки проекта.': {
    en: 'The project settings are invalid.',
    uk: 'Некоректні налаштування проєкту.',
  },
  'Нет проектов для резервного копирования': {
    en: 'No projects to back up',
    uk: 'Немає проєктів для резервного копіювання',
  },
  'Экспорт проектов завершён': { en: 'All projects exported', uk: 'Експорт проєктів завершено' },
  'Если браузер спросит, разрешите скачать все файлы.': {
    en: 'If the browser asks, allow it to download all files.',
    uk: 'Якщо браузер запитає, дозвольте завантажити всі файли.',
  },
  'Экспорт проектов завершён. Проверьте, все ли файлы скачались: {saved}.': {
    en: 'All projects exported. Check that all files were downloaded: {saved}.',
    uk: 'Експорт проєктів завершено. Перевірте, чи завантажилися всі файли: {saved}.',
  },
  'Облако недоступно. В копии только работы с этого устройства.': {
    en: 'The cloud can’t be reached. The backup has only the works on this device.',
    uk: 'Хмара недоступна. У копії лише роботи з цього пристрою.',
  },
  'Сохранено {saved} из {total}. В копии нет: {works}.': {
    en: '{saved} of {total} saved. Missing from the backup: {works}.',
    uk: 'Збережено {saved} з {total}. У копії немає: {works}.',
  },
  'ещё {count}': { en: '{count} more', uk: 'ще {count}' },
  'Аккаунт изменился.': { en: 'The account has changed.', uk: 'Акаунт змінився.' },

  'Файл пустой. Скачайте его ещё раз или выберите другой.': {
    en: 'The file is empty. Download it again or choose another one.',
    uk: 'Файл порожній. Завантажте його ще раз або виберіть інший.',
  },
  'Фото HEIC и AVIF здесь не открываются. Сохраните его как JPEG.': {
    en: 'HEIC and AVIF photos can’t be opened here. Save the photo as a JPEG.',
    uk: 'Фото HEIC і AVIF тут не відкриваються. Збережіть його як JPEG.',
  },
  'Это шрифт. Установите его на компьютер и откройте студию в Chrome или Edge: в этом браузере есть только её шрифты.':
    {
      en: 'This is a font. Install it on your computer and open the studio in Chrome or Edge: this browser has only the studio’s own fonts.',
      uk: 'Це шрифт. Установіть його на комп’ютер і відкрийте студію в Chrome або Edge: у цьому браузері є лише її шрифти.',
    },
  'Это шрифт. Установите его на устройство и откройте студию заново.': {
    en: 'This is a font. Install it on your device, and open the studio anew.',
    uk: 'Це шрифт. Установіть його на пристрій і відкрийте студію заново.',
  },
  'Звук добавить нельзя: фильмы здесь без звука.': {
    en: 'Sound can’t be added: films here are silent.',
    uk: 'Звук додати не можна: фільми тут без звуку.',
  },
  'GIF здесь не открывается. Сохраните его как MP4 и добавьте в анимацию.': {
    en: 'GIFs can’t be opened here. Save it as an MP4 and add it to an animation.',
    uk: 'GIF тут не відкривається. Збережіть його як MP4 і додайте в анімацію.',
  },
  'dotLottie здесь не открывается. Скачайте анимацию как Lottie JSON.': {
    en: 'dotLottie can’t be opened here. Download the animation as Lottie JSON.',
    uk: 'dotLottie тут не відкривається. Завантажте анімацію як Lottie JSON.',
  },
  'Файл больше 8 МБ.': { en: 'The file is larger than 8 MB.', uk: 'Файл більший за 8 МБ.' },
  'Файл больше 4 МБ. Разделите дизайн на части.': {
    en: 'The file is larger than 4 MB. Split the design into parts.',
    uk: 'Файл більший за 4 МБ. Розділіть дизайн на частини.',
  },
  'Файл больше 2 МБ.': { en: 'The file is larger than 2 MB.', uk: 'Файл більший за 2 МБ.' },
  'Дополнение больше 1 МБ.': { en: 'The add-on is larger than 1 MB.', uk: 'Доповнення більше за 1 МБ.' },
  'SVG не содержит поддерживаемых векторных фигур.': {
    en: 'The SVG has no supported vector shapes.',
    uk: 'SVG не містить підтримуваних векторних фігур.',
  },
  'Оптимизировано: {v0} КБ. {v1}': { en: 'Optimized: {v0} KB. {v1}', uk: 'Оптимізовано: {v0} КБ. {v1}' },
  'Композиция After Effects открыта как новый проект.': {
    en: 'The After Effects composition is open as a new project.',
    uk: 'Композицію After Effects відкрито як новий проєкт.',
  },
  'Фрейм Figma открыт как новый проект. Векторные слои можно редактировать и анимировать.': {
    en: 'The Figma frame is open as a new project. You can edit and animate its vector layers.',
    uk: 'Фрейм Figma відкрито як новий проєкт. Векторні шари можна редагувати й анімувати.',
  },
  'UI Kit добавлен на устройство. Откройте набор и выберите компоненты.': {
    en: 'The UI kit is on this device. Open it and choose components.',
    uk: 'UI Kit додано на пристрій. Відкрийте набір і виберіть компоненти.',
  },
  'Открытие набора отменено.': { en: 'Opening the kit was canceled.', uk: 'Відкриття набору скасовано.' },

  '«{v0}» установлен. Фигуры и пресеты доступны в редакторе.': {
    en: '“{v0}” is installed. Its shapes and presets are in the editor.',
    uk: '«{v0}» встановлено. Фігури та пресети доступні в редакторі.',
  },
  'Дополнение установлено. Откройте Shapes или Effects в редакторе.': {
    ru: 'Дополнение установлено. Откройте «Фигуры» или «Эффекты» в редакторе.',
    en: 'Add-on installed. Open Shapes or Effects in the editor.',
    uk: 'Доповнення встановлено. Відкрийте «Фігури» або «Ефекти» у редакторі.',
  },
  'Дополнение отключено. Уже добавленные слои сохранены.': {
    en: 'Add-on turned off. Layers you’ve already added are kept.',
    uk: 'Доповнення вимкнено. Уже додані шари збережено.',
  },
  'Файл дополнения сохранён. Им можно поделиться и импортировать на другом устройстве.': {
    en: 'Add-on file saved. You can share it and import it on another device.',
    uk: 'Файл доповнення збережено. Ним можна поділитися й імпортувати на іншому пристрої.',
  },
  'Импортированный пакет удалён. Слои в проектах сохранены.': {
    en: 'Imported add-on deleted. Layers in your projects are kept.',
    uk: 'Імпортований пакет видалено. Шари в проєктах збережено.',
  },
  'Не удалось сохранить дополнение на устройстве.': {
    en: 'Couldn’t save the add-on on this device.',
    uk: 'Не вдалося зберегти доповнення на пристрої.',
  },
  'Подключите сервер Frestovane в настройках, чтобы открыть эту ссылку.': {
    en: 'Connect the Frestovane server in Settings to open this link.',
    uk: 'Підключіть сервер Frestovane в налаштуваннях, щоб відкрити це посилання.',
  },

  'Работа добавлена в сохранённые': { en: 'Work saved', uk: 'Роботу додано до збережених' },
  'Работа удалена из сохранённых': { en: 'Work removed from saved', uk: 'Роботу видалено зі збережених' },
  'Редактируемая копия добавлена в ваши проекты': {
    en: 'An editable copy is in your projects',
    uk: 'Редаговану копію додано до ваших проєктів',
  },
  'Не удалось подключиться к серверу. Черновик сохранён на устройстве.': {
    en: 'Couldn’t reach the server. Your draft is saved on this device.',
    uk: 'Не вдалося підключитися до сервера. Чернетку збережено на пристрої.',
  },
  'Шаблон отправлен на проверку. После одобрения он появится в ленте.': {
    en: 'Template sent for review. It’ll appear in the feed once approved.',
    uk: 'Шаблон надіслано на перевірку. Після схвалення він з’явиться у стрічці.',
  },
  'Шаблон опубликован. Теперь его видят все.': {
    en: 'Template published. Everyone can see it now.',
    uk: 'Шаблон опубліковано. Тепер його бачать усі.',
  },
  'Публикацию теперь видят все': { en: 'Everyone can see your publication now', uk: 'Публікацію тепер бачать усі' },
  'Публикация отправлена на проверку': { en: 'Publication sent for review', uk: 'Публікацію надіслано на перевірку' },
  'Публикация снята': { en: 'Unpublished', uk: 'Публікацію знято' },
} satisfies AreaTexts;
