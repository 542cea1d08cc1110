import type { AreaTexts } from '#platform';

/** What the export dialog says. */
export default {
  'Экспорт анимации': { en: 'Export animation', uk: 'Експорт анімації' },
  'Оптимизировать векторные данные': { en: 'Optimize vector data', uk: 'Оптимізувати векторні дані' },
  'Telegram sticker': { en: 'Telegram sticker', uk: 'Telegram sticker' },
  '.TGS · векторный стикер': { en: '.TGS · vector sticker', uk: '.TGS · векторний стикер' },
  'Видео MP4': { en: 'MP4 video', uk: 'Відео MP4' },
  '.MP4 · H.264': { en: '.MP4 · H.264', uk: '.MP4 · H.264' },
  'Видео WebM': { en: 'WebM video', uk: 'Відео WebM' },
  '.WEBM · VP9 / VP8': { en: '.WEBM · VP9 / VP8', uk: '.WEBM · VP9 / VP8' },
  'Анимированный GIF': { en: 'Animated GIF', uk: 'Анімований GIF' },
  '.GIF · анимация': { en: '.GIF · animation', uk: '.GIF · анімація' },
  'Lottie JSON': { en: 'Lottie JSON', uk: 'Lottie JSON' },
  '.JSON · для сайтов и приложений': { en: '.JSON · for websites and apps', uk: '.JSON · для сайтів і застосунків' },
  'Вектор SVG': { en: 'SVG vector', uk: 'Вектор SVG' },
  '.SVG · текущий кадр': { en: '.SVG · current frame', uk: '.SVG · поточний кадр' },
  'Изображение PNG': { en: 'PNG image', uk: 'Зображення PNG' },
  '.PNG · текущий кадр': { en: '.PNG · current frame', uk: '.PNG · поточний кадр' },
  'Файл проекта': { en: 'Project file', uk: 'Файл проєкту' },
  '.VUX.JSON · редактируемая копия': { en: '.VUX.JSON · editable copy', uk: '.VUX.JSON · копія для редагування' },

  '512 × 512 · 60 FPS · ≤ 3 сек': {
    ru: '512 × 512 · 60 fps · ≤ 3 сек',
    en: '512 × 512 · 60 fps · ≤ 3 s',
    uk: '512 × 512 · 60 fps · ≤ 3 с',
  },
  'Проверка для Telegram': { en: 'Telegram check', uk: 'Перевірка для Telegram' },
  'Проверено кадров: {count}': { en: 'Frames checked: {count}', uk: 'Перевірено кадрів: {count}' },
  'Размер: {size} / 64 КБ': { en: 'Size: {size} / 64 KB', uk: 'Розмір: {size} / 64 КБ' },
  'Эффекты в этом формате': { en: 'Effects in this format', uk: 'Ефекти в цьому форматі' },
  'Фон холста не входит в Lottie. Если фон нужен, добавьте прямоугольник.': {
    en: 'Lottie leaves out the canvas background. Add a rectangle if you want one.',
    uk: 'Тло полотна не входить до Lottie. Якщо тло потрібне, додайте прямокутник.',
  },
  'Подготавливаем векторные контуры…': { en: 'Preparing vector paths…', uk: 'Готуємо векторні контури…' },
  'Проверяем анимацию…': { en: 'Checking the animation…', uk: 'Перевіряємо анімацію…' },
  'Проверяем кодировщик на этом устройстве…': {
    en: 'Checking this device’s encoder…',
    uk: 'Перевіряємо кодувальник на цьому пристрої…',
  },
  'Не удалось проверить локальный кодировщик. Выберите другой формат.': {
    en: 'Couldn’t check this device’s encoder. Choose another format.',
    uk: 'Не вдалося перевірити кодувальник пристрою. Виберіть інший формат.',
  },
  'Прозрачный фон станет белым. Если нужен другой, выберите цвет фона композиции.': {
    en: 'The transparent background turns white. For another one, choose the composition’s background color.',
    uk: 'Прозоре тло стане білим. Якщо потрібне інше, виберіть колір тла композиції.',
  },
  'Видео будет маленьким, а на весь экран — размытым. Если нужно крупнее, введите больший размер в свойствах композиции и отметьте «Уместить слои в новый размер».':
    {
      en: 'The video will be small, and blurred in full screen. For a larger one, enter a larger size in the composition settings and tick “Fit layers to the new size”.',
      uk: 'Відео буде маленьким, а на весь екран — розмитим. Якщо потрібне більше, введіть більший розмір у властивостях композиції та позначте «Умістити шари в новий розмір».',
    },
  'MP4 имеет непрозрачный фон. Кодирование выполняется на устройстве.': {
    en: 'MP4 has an opaque background. It’s made on this device.',
    uk: 'MP4 має непрозоре тло. Відео створюється на пристрої.',
  },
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

  Экспортировать: { en: 'Export', uk: 'Експортувати' },
  'Экспортировать ещё раз': { en: 'Export again', uk: 'Експортувати ще раз' },
  'Отменить экспорт': { en: 'Cancel export', uk: 'Скасувати експорт' },
  'Экспорт отменён': { en: 'Export canceled', uk: 'Експорт скасовано' },
  'Подготавливаем кадры…': { en: 'Preparing frames…', uk: 'Готуємо кадри…' },
  'Создаём файл…': { en: 'Creating the file…', uk: 'Створюємо файл…' },
  'Файл сохранён': { en: 'File saved', uk: 'Файл збережено' },
  'Загрузка файла началась': { en: 'Download started', uk: 'Завантаження файлу почалося' },

  'Для локального видео выберите размер до 4096 × 2160 пикселей.': {
    ru: 'GIF и видео бывают до 4096 × 2160 пикселей. Введите меньший размер в свойствах композиции и отметьте «Уместить слои в новый размер».',
    en: 'GIFs and videos have up to 4096 × 2160 pixels. Enter a smaller size in the composition settings and tick “Fit layers to the new size”.',
    uk: 'GIF і відео мають до 4096 × 2160 пікселів. Введіть менший розмір у властивостях композиції та позначте «Умістити шари в новий розмір».',
  },
  'Для локального видео нужны 1–60 FPS и длительность до 180 секунд.': {
    ru: 'Для локального видео нужны 1–60 fps и длительность до 180 секунд.',
    en: 'This device makes GIFs and videos of 1 to 60 fps and up to 180 seconds.',
    uk: 'Для GIF і відео на пристрої потрібні 1–60 fps і тривалість до 180 секунд.',
  },
  'Локальный GIF недоступен в этом браузере. Выберите MP4 в приложении или откройте проект в современном браузере.': {
    en: 'This browser can’t make GIFs. Choose MP4 in the app, or open the project in a current browser.',
    uk: 'Цей браузер не може створити GIF. Виберіть MP4 у застосунку або відкрийте проєкт у сучасному браузері.',
  },
  'На этом устройстве нет кодировщика MP4 H.264 для выбранного размера и FPS. Выберите WebM или GIF.': {
    en: 'This device can’t encode MP4 at this size and frame rate. Choose WebM or GIF.',
    uk: 'Цей пристрій не кодує MP4 H.264 такого розміру й частоти кадрів. Виберіть WebM або GIF.',
  },
  'На этом устройстве нет кодировщика WebM. Выберите GIF или MP4.': {
    en: 'This device can’t encode WebM. Choose GIF or MP4.',
    uk: 'Цей пристрій не кодує WebM. Виберіть GIF або MP4.',
  },
  'На этом устройстве нет кодировщиков видео. Выберите GIF.': {
    en: 'This device can’t encode video. Choose GIF.',
    uk: 'Цей пристрій не кодує відео. Виберіть GIF.',
  },
  'Кодирование {label} недоступно на этом устройстве. Выберите другой формат.': {
    en: 'This device can’t encode {label}. Choose another format.',
    uk: 'Цей пристрій не кодує {label}. Виберіть інший формат.',
  },
  'Не удалось запустить локальный GIF-кодировщик. Выберите MP4 или другой браузер.': {
    en: 'Couldn’t start the GIF encoder. Choose MP4 or another browser.',
    uk: 'Не вдалося запустити кодувальник GIF. Виберіть MP4 або інший браузер.',
  },
  'Не удалось запустить локальный GIF-кодировщик.': {
    en: 'Couldn’t start the GIF encoder.',
    uk: 'Не вдалося запустити кодувальник GIF.',
  },
  'Кадр слишком сложный для этого устройства. Уменьшите размер проекта.': {
    ru: 'Кадр слишком сложный для этого устройства. Введите меньший размер в свойствах композиции и отметьте «Уместить слои в новый размер».',
    en: 'A frame is too complex for this device. Enter a smaller size in the composition settings and tick “Fit layers to the new size”.',
    uk: 'Кадр надто складний для цього пристрою. Введіть менший розмір у властивостях композиції та позначте «Умістити шари в новий розмір».',
  },
  'GIF превышает 64 МБ. Уменьшите размер или длительность проекта.': {
    ru: 'GIF больше 64 МБ. Выберите MP4 или введите меньший размер в свойствах композиции и отметьте «Уместить слои в новый размер».',
    en: 'The GIF is larger than 64 MB. Choose MP4, or enter a smaller size in the composition settings and tick “Fit layers to the new size”.',
    uk: 'GIF більший за 64 МБ. Виберіть MP4 або введіть менший розмір у властивостях композиції та позначте «Умістити шари в новий розмір».',
  },
  'GIF, вероятно, превысит 64 МБ. Подойдёт {width} × {height}: введите это в свойствах композиции и отметьте «Уместить слои в новый размер». Или выберите MP4.':
    {
      en: 'The GIF will probably be larger than 64 MB. {width} × {height} should fit: enter that in the composition settings and tick “Fit layers to the new size”. Or choose MP4.',
      uk: 'GIF, імовірно, перевищить 64 МБ. Підійде {width} × {height}: введіть це у властивостях композиції та позначте «Умістити шари в новий розмір». Або виберіть MP4.',
    },
  'Видео превышает 64 МБ. Уменьшите размер или длительность проекта.': {
    ru: 'Видео больше 64 МБ. Сократите композицию или введите меньший размер в свойствах композиции и отметьте «Уместить слои в новый размер».',
    en: 'The video is larger than 64 MB. Shorten the composition, or enter a smaller size in the composition settings and tick “Fit layers to the new size”.',
    uk: 'Відео більше за 64 МБ. Скоротіть композицію або введіть менший розмір у властивостях композиції та позначте «Умістити шари в новий розмір».',
  },
  'Фильм не уместился в 64 МБ и кодируется снова. Кадров в секунду может стать меньше.': {
    en: 'The film didn’t fit into 64 MB and is being encoded again. It may get fewer frames per second.',
    uk: 'Фільм не вмістився в 64 МБ і кодується знову. Кадрів на секунду може стати менше.',
  },
  'GIF-кодировщик не вернул файл.': {
    en: 'The GIF encoder returned no file.',
    uk: 'Кодувальник GIF не повернув файл.',
  },
  'Видеокодировщик не вернул файл.': {
    en: 'The video encoder returned no file.',
    uk: 'Кодувальник відео не повернув файл.',
  },
  '(и ещё {count})': { en: '(and {count} more)', uk: '(і ще {count})' },
  'Такую анимацию можно добавить как видео.': {
    en: 'You can add such an animation as a video.',
    uk: 'Таку анімацію можна додати як відео.',
  },
  'Другие причины: {count}': { en: 'Other reasons: {count}', uk: 'Інші причини: {count}' },
  'Не удалось создать PNG': { en: 'Couldn’t create the PNG', uk: 'Не вдалося створити PNG' },
} satisfies AreaTexts;
