import type { AreaTexts } from '#platform';

/** What the export dialog says. */
export const exportTexts: AreaTexts = {
  'Экспорт анимации': ['Export animation', 'Експорт анімації'],
  'Оптимизировать векторные данные': ['Optimize vector data', 'Оптимізувати векторні дані'],
  'Telegram sticker': ['Telegram sticker', 'Telegram sticker'],
  '.TGS · векторный стикер': ['.TGS · vector sticker', '.TGS · векторний стикер'],
  'Видео MP4': ['MP4 video', 'Відео MP4'],
  '.MP4 · H.264': ['.MP4 · H.264', '.MP4 · H.264'],
  'Видео WebM': ['WebM video', 'Відео WebM'],
  '.WEBM · VP9 / VP8': ['.WEBM · VP9 / VP8', '.WEBM · VP9 / VP8'],
  'Анимированный GIF': ['Animated GIF', 'Анімований GIF'],
  '.GIF · анимация': ['.GIF · animation', '.GIF · анімація'],
  'Lottie JSON': ['Lottie JSON', 'Lottie JSON'],
  '.JSON · для сайтов и приложений': ['.JSON · for websites and apps', '.JSON · для сайтів і застосунків'],
  'Вектор SVG': ['SVG vector', 'Вектор SVG'],
  '.SVG · текущий кадр': ['.SVG · current frame', '.SVG · поточний кадр'],
  'Изображение PNG': ['PNG image', 'Зображення PNG'],
  '.PNG · текущий кадр': ['.PNG · current frame', '.PNG · поточний кадр'],
  'Файл проекта': ['Project file', 'Файл проєкту'],
  '.VUX.JSON · редактируемая копия': ['.VUX.JSON · editable copy', '.VUX.JSON · копія для редагування'],

  '512 × 512 · 60 FPS · ≤ 3 сек': {
    ru: '512 × 512 · 60 fps · ≤ 3 сек',
    en: '512 × 512 · 60 fps · ≤ 3 s',
    uk: '512 × 512 · 60 fps · ≤ 3 с',
  },
  'Проверка для Telegram': ['Telegram check', 'Перевірка для Telegram'],
  'Проверено кадров: {count}': ['Frames checked: {count}', 'Перевірено кадрів: {count}'],
  'Размер: {size} / 64 КБ': ['Size: {size} / 64 KB', 'Розмір: {size} / 64 КБ'],
  'Эффекты в этом формате': ['Effects in this format', 'Ефекти в цьому форматі'],
  'Подготавливаем векторные контуры…': ['Preparing vector paths…', 'Готуємо векторні контури…'],
  'Проверяем анимацию…': ['Checking the animation…', 'Перевіряємо анімацію…'],
  'Проверяем кодировщик на этом устройстве…': [
    'Checking this device’s encoder…',
    'Перевіряємо кодувальник на цьому пристрої…',
  ],
  'Не удалось проверить локальный кодировщик. Выберите другой формат.': [
    'Couldn’t check this device’s encoder. Choose another format.',
    'Не вдалося перевірити кодувальник пристрою. Виберіть інший формат.',
  ],
  'MP4 имеет непрозрачный фон. Кодирование выполняется на устройстве.': [
    'MP4 has an opaque background. It’s made on this device.',
    'MP4 має непрозоре тло. Відео створюється на пристрої.',
  ],
  'GIF создаётся на устройстве: до 50 FPS, 256 цветов и непрозрачный фон.': {
    ru: 'GIF создаётся на устройстве: до 50 fps, 256 цветов и непрозрачный фон.',
    en: 'The GIF is made on this device: up to 50 fps, 256 colors and an opaque background.',
    uk: 'GIF створюється на пристрої: до 50 fps, 256 кольорів і непрозоре тло.',
  },
  '{label} создаётся на устройстве с {fps} FPS и непрозрачным фоном.': {
    ru: '{label} создаётся на устройстве с {fps} fps и непрозрачным фоном.',
    en: '{label} is made on this device at {fps} fps with an opaque background.',
    uk: '{label} створюється на пристрої з {fps} fps і непрозорим тлом.',
  },

  Экспортировать: ['Export', 'Експортувати'],
  'Экспортировать ещё раз': ['Export again', 'Експортувати ще раз'],
  'Отменить экспорт': ['Cancel export', 'Скасувати експорт'],
  'Экспорт отменён': ['Export canceled', 'Експорт скасовано'],
  'Подготавливаем кадры…': ['Preparing frames…', 'Готуємо кадри…'],
  'Создаём файл…': ['Creating the file…', 'Створюємо файл…'],
  'Файл сохранён': ['File saved', 'Файл збережено'],
  'Загрузка файла началась': ['Download started', 'Завантаження файлу почалося'],

  'Для локального видео выберите размер до 4096 × 2160 пикселей.': [
    'This device makes GIFs and videos of up to 4096 × 2160 pixels. Choose a smaller size.',
    'Для GIF і відео на пристрої виберіть розмір до 4096 × 2160 пікселів.',
  ],
  'Для локального видео нужны 1–60 FPS и длительность до 180 секунд.': {
    ru: 'Для локального видео нужны 1–60 fps и длительность до 180 секунд.',
    en: 'This device makes GIFs and videos of 1 to 60 fps and up to 180 seconds.',
    uk: 'Для GIF і відео на пристрої потрібні 1–60 fps і тривалість до 180 секунд.',
  },
  'Локальный GIF недоступен в этом браузере. Выберите MP4 в приложении или откройте проект в современном браузере.': [
    'This browser can’t make GIFs. Choose MP4 in the app, or open the project in a current browser.',
    'Цей браузер не може створити GIF. Виберіть MP4 у застосунку або відкрийте проєкт у сучасному браузері.',
  ],
  'На этом устройстве нет кодировщика MP4 H.264 для выбранного размера и FPS. Выберите WebM или GIF.': [
    'This device can’t encode MP4 at this size and frame rate. Choose WebM or GIF.',
    'Цей пристрій не кодує MP4 H.264 такого розміру та FPS. Виберіть WebM або GIF.',
  ],
  'На этом устройстве нет кодировщика WebM. Выберите GIF или MP4 в установленном приложении.': [
    'This device can’t encode WebM. Choose GIF, or MP4 in the installed app.',
    'Цей пристрій не кодує WebM. Виберіть GIF або MP4 у встановленому застосунку.',
  ],
  'Кодирование {label} недоступно на этом устройстве. Выберите другой формат.': [
    'This device can’t encode {label}. Choose another format.',
    'Цей пристрій не кодує {label}. Виберіть інший формат.',
  ],
  'Не удалось запустить локальный GIF-кодировщик. Выберите MP4 или другой браузер.': [
    'Couldn’t start the GIF encoder. Choose MP4 or another browser.',
    'Не вдалося запустити кодувальник GIF. Виберіть MP4 або інший браузер.',
  ],
  'Не удалось запустить локальный GIF-кодировщик.': [
    'Couldn’t start the GIF encoder.',
    'Не вдалося запустити кодувальник GIF.',
  ],
  'Кадр слишком сложный для этого устройства. Уменьшите размер проекта.': [
    'A frame is too complex for this device. Make the project smaller.',
    'Кадр надто складний для цього пристрою. Зменште розмір проєкту.',
  ],
  'GIF превышает 64 МБ. Уменьшите размер или длительность проекта.': [
    'The GIF is larger than 64 MB. Make the project smaller or shorter.',
    'GIF перевищує 64 МБ. Зменште розмір або тривалість проєкту.',
  ],
  'Видео превышает 64 МБ. Уменьшите размер или длительность проекта.': [
    'The video is larger than 64 MB. Make the project smaller or shorter.',
    'Відео перевищує 64 МБ. Зменште розмір або тривалість проєкту.',
  ],
  'GIF-кодировщик не вернул файл.': ['The GIF encoder returned no file.', 'Кодувальник GIF не повернув файл.'],
  'Видеокодировщик не вернул файл.': ['The video encoder returned no file.', 'Кодувальник відео не повернув файл.'],
  'Не удалось создать PNG': ['Couldn’t create the PNG', 'Не вдалося створити PNG'],
};
