import type { AreaTexts } from '../AreaTexts';

/** Why a project, or a file that should hold one, is refused. */
export default {
  'Файл не открыт.': { en: 'The file wasn’t opened.', uk: 'Файл не відкрито.' },
  'Выберите проект Frestovane (.vux.json) или SVG.': {
    ru: 'Такой файл здесь не открывается. Выберите проект (.vux.json), SVG, Lottie, стикер, фото или видео.',
    en: 'This file can’t be opened here. Choose a project (.vux.json), an SVG, a Lottie file, a sticker, a photo or a video.',
    uk: 'Такий файл тут не відкривається. Виберіть проєкт (.vux.json), SVG, Lottie, стикер, фото або відео.',
  },
  'Некорректная ссылка композиции.': {
    en: 'A layer refers to a composition that isn’t there.',
    uk: 'Шар посилається на композицію, якої немає.',
  },
  'Некорректная вложенность композиции.': {
    en: 'The compositions are nested incorrectly.',
    uk: 'Композиції вкладені неправильно.',
  },
  'Поставьте курсор внутри незаблокированного слоя.': {
    en: 'Place the playhead inside an unlocked layer.',
    uk: 'Поставте курсор усередині незаблокованого шару.',
  },
  'Не удалось прочитать JSON проекта.': {
    ru: 'Файл повреждён, или в нём не проект.',
    en: 'The file is damaged, or there’s no project in it.',
    uk: 'Файл пошкоджено, або в ньому немає проєкту.',
  },
  'Проект слишком большой (лимит 8 МБ).': {
    en: 'The project is too large (8 MB at most).',
    uk: 'Проєкт завеликий (ліміт 8 МБ).',
  },
  'Некорректный размер или длительность проекта.': {
    en: 'The project’s size or duration is invalid.',
    uk: 'Некоректний розмір або тривалість проєкту.',
  },
  'Некорректный цвет в проекте.': { en: 'The project has an invalid color.', uk: 'У проєкті є некоректний колір.' },

  'Некорректная библиотека композиций.': {
    en: 'The composition library is invalid.',
    uk: 'Некоректна бібліотека композицій.',
  },
  'Некорректные параметры композиции.': {
    en: 'A composition has invalid settings.',
    uk: 'Некоректні параметри композиції.',
  },
  'Некорректный или повторяющийся идентификатор композиции.': {
    en: 'A composition’s identifier is invalid or used twice.',
    uk: 'Некоректний або повторюваний ідентифікатор композиції.',
  },
  'Допустимо до 32 композиций.': { en: 'Up to 32 compositions are allowed.', uk: 'Дозволено до 32 композицій.' },
  'В проекте может быть до 32 композиций.': {
    en: 'A project can have up to 32 compositions.',
    uk: 'У проєкті може бути до 32 композицій.',
  },
  'Вложенность композиций ограничена 8 уровнями.': {
    en: 'Compositions can be nested up to 8 levels deep.',
    uk: 'Вкладеність композицій обмежена 8 рівнями.',
  },
  'Композиция не может содержать себя: обнаружен цикл.': {
    en: 'A composition can’t contain itself: there’s a loop.',
    uk: 'Композиція не може містити себе: виявлено цикл.',
  },
  'Слишком много вложенных экземпляров композиции (лимит 1000).': {
    en: 'There are too many nested composition instances (1,000 at most).',
    uk: 'Забагато вкладених екземплярів композиції (ліміт 1000).',
  },
  'Экземпляры композиций рисуют слишком много точек (лимит 400 000).': {
    en: 'Composition instances draw too many points (400,000 at most).',
    uk: 'Екземпляри композицій малюють забагато точок (ліміт 400 000).',
  },
  'Композиция не найдена.': { en: 'Composition not found.', uk: 'Композицію не знайдено.' },
  'Слой ссылается на отсутствующую композицию.': {
    en: 'A layer refers to a missing composition.',
    uk: 'Шар посилається на відсутню композицію.',
  },

  'Во всём проекте может быть до 200 слоёв, включая композиции.': {
    en: 'A whole project can have up to 200 layers, including those in compositions.',
    uk: 'У всьому проєкті може бути до 200 шарів, разом із композиціями.',
  },
  'Превышен лимит проекта: 20 000 ключей, 200 эффектов или 20 000 точек.': {
    en: 'The project is over its limit of 20,000 keyframes, 200 effects or 20,000 points.',
    uk: 'Перевищено ліміт проєкту: 20 000 ключів, 200 ефектів або 20 000 точок.',
  },
  'Превышен лимит проекта: 20 000 ключей, 200 эффектов или 40 000 точек.': {
    en: 'The project is over its limit of 20,000 keyframes, 200 effects or 40,000 points.',
    uk: 'Перевищено ліміт проєкту: 20 000 ключів, 200 ефектів або 40 000 точок.',
  },
  'Некорректные данные слоя.': { en: 'A layer’s data is invalid.', uk: 'Некоректні дані шару.' },
  'Параметры слоя выходят за допустимые пределы.': {
    en: 'A layer’s settings are out of range.',
    uk: 'Параметри шару виходять за припустимі межі.',
  },
  'Некорректный контур.': { en: 'A path is invalid.', uk: 'Некоректний контур.' },
  'Некорректное время источника.': { en: 'A source time is invalid.', uk: 'Некоректний час джерела.' },
  'Некорректное время кадра.': { en: 'The frame’s time is invalid.', uk: 'Некоректний час кадру.' },

  'Слишком много ключевых кадров.': { en: 'There are too many keyframes.', uk: 'Забагато ключових кадрів.' },
  'Неизвестная дорожка анимации.': { en: 'An animation track is unknown.', uk: 'Невідома доріжка анімації.' },
  'Некорректный ключевой кадр.': { en: 'A keyframe is invalid.', uk: 'Некоректний ключовий кадр.' },
  'На одной дорожке не может быть двух ключей в один момент времени.': {
    en: 'A track can’t have two keyframes at the same time.',
    uk: 'На одній доріжці не може бути двох ключів в один момент часу.',
  },
  'Некорректная кривая Безье.': { en: 'A Bézier curve is invalid.', uk: 'Некоректна крива Безьє.' },

  'В проекте может быть не более 200 эффектов.': {
    en: 'A project can have up to 200 effects.',
    uk: 'У проєкті може бути не більше 200 ефектів.',
  },
  'На слое может быть не более {v0} эффектов.': {
    en: 'A layer can have up to {v0} effects.',
    uk: 'На шарі може бути не більше {v0} ефектів.',
  },
  'Неизвестный эффект.': { en: 'An effect is unknown.', uk: 'Невідомий ефект.' },
  'Некорректные данные эффекта.': { en: 'An effect’s data is invalid.', uk: 'Некоректні дані ефекту.' },
  'Неизвестный параметр эффекта.': { en: 'An effect setting is unknown.', uk: 'Невідомий параметр ефекту.' },
  'Неизвестный или пропущенный параметр эффекта.': {
    en: 'An effect setting is unknown or missing.',
    uk: 'Невідомий або пропущений параметр ефекту.',
  },
  'Параметр эффекта выходит за допустимые пределы.': {
    en: 'An effect setting is out of range.',
    uk: 'Параметр ефекту виходить за припустимі межі.',
  },
  'Этот параметр эффекта не поддерживает ключевые кадры.': {
    en: 'This effect setting can’t have keyframes.',
    uk: 'Цей параметр ефекту не підтримує ключові кадри.',
  },
  'Некорректное значение эффекта.': { en: 'An effect’s value is invalid.', uk: 'Некоректне значення ефекту.' },
  'Некорректный цвет эффекта.': { en: 'An effect’s color is invalid.', uk: 'Некоректний колір ефекту.' },
  'Некорректный ключ эффекта.': { en: 'An effect’s keyframe is invalid.', uk: 'Некоректний ключ ефекту.' },
  'Некорректная дорожка эффекта.': { en: 'An effect’s track is invalid.', uk: 'Некоректна доріжка ефекту.' },
  'Слишком много ключей эффектов.': { en: 'The effects have too many keyframes.', uk: 'Забагато ключів ефектів.' },
  'Некорректное время эффекта.': { en: 'An effect’s time is invalid.', uk: 'Некоректний час ефекту.' },
  'Некорректная длительность эффекта.': { en: 'An effect’s duration is invalid.', uk: 'Некоректна тривалість ефекту.' },

  'Браузер подменяет содержимое холста, чтобы вас не распознали. Разрешите этой странице читать холст или откройте её в другом браузере.':
    {
      en: 'Your browser hides what a canvas holds, so that nobody recognizes you by it. Let this page read canvases, or open it in another browser.',
      uk: 'Браузер підміняє вміст полотна, щоб вас не розпізнали. Дозвольте цій сторінці читати полотно або відкрийте її в іншому браузері.',
    },
  'Выберите корректное изображение PNG, JPEG или WebP.': {
    en: 'Choose a valid PNG, JPEG or WebP image.',
    uk: 'Виберіть коректне зображення PNG, JPEG або WebP.',
  },
  'Выберите PNG, JPEG или WebP размером до 64 МБ.': {
    en: 'Choose a PNG, JPEG or WebP of up to 64 MB.',
    uk: 'Виберіть PNG, JPEG або WebP розміром до 64 МБ.',
  },
  'Исходное изображение слишком большое. Уменьшите его до 51 Мп и 8192 px по стороне.': {
    en: 'The original image is too large. Reduce it to 51 MP and 8192 px a side.',
    uk: 'Початкове зображення завелике. Зменште його до 51 Мп і 8192 px по стороні.',
  },
  'Анимированный WebP не поддерживается. Выберите статичное изображение.': {
    ru: 'Анимированный WebP здесь не открывается. Сохраните его как MP4 и добавьте в анимацию.',
    en: 'Animated WebP can’t be opened here. Save it as an MP4 and add it to an animation.',
    uk: 'Анімований WebP тут не відкривається. Збережіть його як MP4 і додайте в анімацію.',
  },
  'Изображение превышает 2 МБ.': { en: 'The image is larger than 2 MB.', uk: 'Зображення більше за 2 МБ.' },
  'Изображение превышает 2 МБ. Импортируйте уменьшенный файл.': {
    en: 'The image is larger than 2 MB. Import a smaller file.',
    uk: 'Зображення більше за 2 МБ. Імпортуйте зменшений файл.',
  },
  'External or invalid SVG images are blocked.': {
    ru: 'В SVG есть внешнее или повреждённое изображение. Встройте его как PNG, JPEG или WebP.',
    en: 'The SVG has an external or damaged image. Embed it as PNG, JPEG or WebP.',
    uk: 'SVG має зовнішнє або пошкоджене зображення. Вбудуйте його як PNG, JPEG або WebP.',
  },
  'SVG images can have up to 2048 px a side and 2 MB.': {
    ru: 'В SVG есть изображение больше 2048 px по стороне или 2 МБ. Уменьшите его или импортируйте отдельно: тогда оно уменьшится само.',
    en: 'The SVG has an image of more than 2048 px a side or 2 MB. Make it smaller, or import it by itself: it then shrinks to fit.',
    uk: 'SVG має зображення понад 2048 px за стороною або 2 МБ. Зменште його або імпортуйте окремо: тоді воно зменшиться саме.',
  },
  'Изображения превышают лимит проекта 8 МБ.': {
    ru: 'Изображения не помещаются в проект: вместе они больше 8 МБ. Добавьте меньше или удалите ненужные.',
    en: 'The images don’t fit into the project: together they are over its limit of 8 MB. Add fewer, or delete some.',
    uk: 'Зображення не вміщаються в проєкт: разом вони більші за 8 МБ. Додайте менше або видаліть непотрібні.',
  },
  'Проект с изображениями превышает 8 МБ. Уменьшите размер или количество изображений.': {
    en: 'The project with its images is larger than 8 MB. Use smaller or fewer images.',
    uk: 'Проєкт із зображеннями більший за 8 МБ. Зменште розмір або кількість зображень.',
  },
  'Проект превышает 8 МБ. Удалите лишние слои или упростите рисунки.': {
    en: 'The project is larger than 8 MB. Delete layers you don’t need or simplify the drawings.',
    uk: 'Проєкт більший за 8 МБ. Видаліть зайві шари або спростіть малюнки.',
  },
  'лишнее: {v0} %': { en: '{v0}% too much', uk: 'зайве: {v0} %' },
  'слоёв: {v0}': { en: 'layers: {v0}', uk: 'шарів: {v0}' },
  'ключей: {v0}': { en: 'keyframes: {v0}', uk: 'ключів: {v0}' },
  'эффектов: {v0}': { en: 'effects: {v0}', uk: 'ефектів: {v0}' },
  'точек: {v0}': { en: 'points: {v0}', uk: 'точок: {v0}' },
  'Изображение должно быть отдельным прямоугольным слоем.': {
    en: 'An image has to be a rectangular layer of its own.',
    uk: 'Зображення має бути окремим прямокутним шаром.',
  },
  'Скруглённый viewport доступен только композиции или изображению.': {
    en: 'Only a composition or an image can have a rounded viewport.',
    uk: 'Заокруглений viewport доступний лише композиції або зображенню.',
  },
} satisfies AreaTexts;
