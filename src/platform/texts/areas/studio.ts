import type { AreaTexts } from '../TranslationEntry';

/** What the studio tells about accounts, saving, imports, add-ons and the community while it works. */
export const studioTexts: AreaTexts = {
  Дизайн: ['Design', 'Дизайн'],
  Feed: { ru: 'Лента', en: 'Feed', uk: 'Стрічка' },

  'Вход выполнен': ['You’re signed in', 'Вхід виконано'],
  'Не удалось войти в аккаунт': ['Couldn’t sign in', 'Не вдалося увійти в акаунт'],
  'Не удалось получить профиль после входа. Проверьте подключение и повторите попытку.': [
    'Couldn’t load your profile after signing in. Check your connection and try again.',
    'Не вдалося отримати профіль після входу. Перевірте підключення й повторіть спробу.',
  ],
  'Вы вышли из аккаунта': ['You’re signed out', 'Ви вийшли з акаунта'],
  'Сервер подключён': ['Server connected', 'Сервер підключено'],
  'Аккаунт удалён': ['Account deleted', 'Акаунт видалено'],
  'Аккаунт изменился. Повторите удаление.': [
    'The account has changed. Try deleting again.',
    'Акаунт змінився. Повторіть видалення.',
  ],
  'Аккаунт изменился. Повторите действие.': ['The account has changed. Try again.', 'Акаунт змінився. Повторіть дію.'],
  'Аккаунт изменился. Откройте проект ещё раз.': [
    'The account has changed. Open the project again.',
    'Акаунт змінився. Відкрийте проєкт ще раз.',
  ],

  'Не удалось открыть хранилище устройства.': [
    'Couldn’t open this device’s storage.',
    'Не вдалося відкрити сховище пристрою.',
  ],
  'На устройстве · ожидает синхронизации': ['On this device · waiting to sync', 'На пристрої · очікує синхронізації'],
  'На устройстве · облако недоступно': ['On this device · cloud unavailable', 'На пристрої · хмара недоступна'],
  'Сохранено в аккаунте': ['Saved to your account', 'Збережено в акаунті'],
  'Не удалось сохранить проект.': ['Couldn’t save the project.', 'Не вдалося зберегти проєкт.'],
  'Облако недоступно. Открыты копии проектов на устройстве.': [
    'The cloud is unavailable. You’re seeing the copies on this device.',
    'Хмара недоступна. Відкрито копії проєктів на пристрої.',
  ],
  'Есть разные версии · создайте копию': ['Versions differ · make a copy', 'Є різні версії · створіть копію'],
  'Есть разные версии проекта на устройстве и в облаке. Локальные правки сохранены. Для отдельной версии создайте копию.':
    [
      'A project has different versions on this device and in the cloud. Your edits here are safe. Make a copy to keep them as a separate version.',
      'На пристрої та в хмарі є різні версії проєкту. Локальні зміни збережено. Для окремої версії створіть копію.',
    ],
  'В облаке есть другая версия проекта. Локальные изменения сохранены; создайте копию проекта для отдельной синхронизации.':
    [
      'The cloud has another version of this project. Your edits are saved on this device; make a copy to sync them separately.',
      'У хмарі є інша версія проєкту. Локальні зміни збережено; створіть копію проєкту, щоб синхронізувати її окремо.',
    ],

  'Проект удалён': ['Project deleted', 'Проєкт видалено'],
  'Проект удалён в другом окне. Здесь открыта его копия.': [
    'The project was deleted in another window. This is a copy of it.',
    'Проєкт видалено в іншому вікні. Тут відкрито його копію.',
  ],
  'Моя анимация': ['My animation', 'Моя анімація'],
  'Мой шаблон': ['My template', 'Мій шаблон'],
  'Некорректные настройки проекта.': ['The project settings are invalid.', 'Некоректні налаштування проєкту.'],
  'Нет проектов для резервного копирования': ['No projects to back up', 'Немає проєктів для резервного копіювання'],
  'Экспорт проектов завершён': ['All projects exported', 'Експорт проєктів завершено'],
  'Эта часть студии недоступна.': ['This part of the studio is unavailable.', 'Ця частина студії недоступна.'],

  'Файл пустой. Скачайте его ещё раз или выберите другой.': [
    'The file is empty. Download it again or choose another one.',
    'Файл порожній. Завантажте його ще раз або виберіть інший.',
  ],
  'Фото HEIC и AVIF здесь не открываются. Сохраните его как JPEG.': [
    'HEIC and AVIF photos can’t be opened here. Save the photo as a JPEG.',
    'Фото HEIC і AVIF тут не відкриваються. Збережіть його як JPEG.',
  ],
  'GIF здесь не открывается. Сохраните его как видео MP4 или как кадры PNG.': [
    'GIFs can’t be opened here. Save it as an MP4 video or as PNG frames.',
    'GIF тут не відкривається. Збережіть його як відео MP4 або як кадри PNG.',
  ],
  'Файл больше 8 МБ.': ['The file is larger than 8 MB.', 'Файл більший за 8 МБ.'],
  'Файл больше 4 МБ. Разделите дизайн на части.': [
    'The file is larger than 4 MB. Split the design into parts.',
    'Файл більший за 4 МБ. Розділіть дизайн на частини.',
  ],
  'Файл больше 2 МБ.': ['The file is larger than 2 MB.', 'Файл більший за 2 МБ.'],
  'Дополнение больше 1 МБ.': ['The add-on is larger than 1 MB.', 'Доповнення більше за 1 МБ.'],
  'SVG не содержит поддерживаемых векторных фигур.': [
    'The SVG has no supported vector shapes.',
    'SVG не містить підтримуваних векторних фігур.',
  ],
  'Оптимизировано: {v0} КБ. {v1}': ['Optimized: {v0} KB. {v1}', 'Оптимізовано: {v0} КБ. {v1}'],
  'Композиция After Effects открыта как новый проект.': [
    'The After Effects composition is open as a new project.',
    'Композицію After Effects відкрито як новий проєкт.',
  ],
  'Фрейм Figma открыт как новый проект. Векторные слои можно редактировать и анимировать.': [
    'The Figma frame is open as a new project. You can edit and animate its vector layers.',
    'Фрейм Figma відкрито як новий проєкт. Векторні шари можна редагувати й анімувати.',
  ],
  'UI Kit добавлен на устройство. Откройте набор и выберите компоненты.': [
    'The UI kit is on this device. Open it and choose components.',
    'UI Kit додано на пристрій. Відкрийте набір і виберіть компоненти.',
  ],
  'Открытие набора отменено.': ['Opening the kit was canceled.', 'Відкриття набору скасовано.'],

  '«{v0}» установлен. Фигуры и пресеты доступны в редакторе.': [
    '“{v0}” is installed. Its shapes and presets are in the editor.',
    '«{v0}» встановлено. Фігури та пресети доступні в редакторі.',
  ],
  'Дополнение установлено. Откройте Shapes или Effects в редакторе.': {
    ru: 'Дополнение установлено. Откройте «Фигуры» или «Эффекты» в редакторе.',
    en: 'Add-on installed. Open Shapes or Effects in the editor.',
    uk: 'Доповнення встановлено. Відкрийте «Фігури» або «Ефекти» у редакторі.',
  },
  'Дополнение отключено. Уже добавленные слои сохранены.': [
    'Add-on turned off. Layers you’ve already added are kept.',
    'Доповнення вимкнено. Уже додані шари збережено.',
  ],
  'Файл дополнения сохранён. Им можно поделиться и импортировать на другом устройстве.': [
    'Add-on file saved. You can share it and import it on another device.',
    'Файл доповнення збережено. Ним можна поділитися й імпортувати на іншому пристрої.',
  ],
  'Импортированный пакет удалён. Слои в проектах сохранены.': [
    'Imported add-on deleted. Layers in your projects are kept.',
    'Імпортований пакет видалено. Шари в проєктах збережено.',
  ],
  'Не удалось сохранить дополнение на устройстве.': [
    'Couldn’t save the add-on on this device.',
    'Не вдалося зберегти доповнення на пристрої.',
  ],
  'Подключите сервер Frestovane в настройках, чтобы открыть эту ссылку.': [
    'Connect the Frestovane server in Settings to open this link.',
    'Підключіть сервер Frestovane в налаштуваннях, щоб відкрити це посилання.',
  ],

  'Работа добавлена в сохранённые': ['Work saved', 'Роботу додано до збережених'],
  'Работа удалена из сохранённых': ['Work removed from saved', 'Роботу видалено зі збережених'],
  'Редактируемая копия добавлена в ваши проекты': [
    'An editable copy is in your projects',
    'Редаговану копію додано до ваших проєктів',
  ],
  'Не удалось подключиться к серверу. Черновик сохранён на устройстве.': [
    'Couldn’t reach the server. Your draft is saved on this device.',
    'Не вдалося підключитися до сервера. Чернетку збережено на пристрої.',
  ],
  'Шаблон отправлен на проверку. После одобрения он появится в ленте.': [
    'Template sent for review. It’ll appear in the feed once approved.',
    'Шаблон надіслано на перевірку. Після схвалення він з’явиться у стрічці.',
  ],
  'Публикация отправлена на проверку': ['Publication sent for review', 'Публікацію надіслано на перевірку'],
  'Публикация снята': ['Publication withdrawn', 'Публікацію знято'],
};
