import type { AreaTexts } from '#platform';

/** What a sticker's report says. */
export default {
  'Telegram stickers require a 512 × 512 canvas.': {
    ru: 'Стикер Telegram должен быть 512 × 512. Нажмите «Пресет Telegram» в свойствах композиции.',
    en: 'A Telegram sticker has to be 512 × 512. Press “Telegram preset” in the composition settings.',
    uk: 'Стикер Telegram має бути 512 × 512. Натисніть «Пресет Telegram» у властивостях композиції.',
  },
  'Telegram animated stickers require 60 FPS.': {
    ru: 'Стикеру Telegram нужны 60 fps. Выберите их в свойствах композиции.',
    en: 'A Telegram sticker needs 60 fps. Choose them in the composition settings.',
    uk: 'Стикеру Telegram потрібні 60 fps. Виберіть їх у властивостях композиції.',
  },
  'Telegram stickers must be no longer than 3 seconds.': {
    ru: 'Стикер Telegram длится не больше 3 секунд. Измените длительность в свойствах композиции.',
    en: 'A Telegram sticker lasts 3 seconds at most. Change the duration in the composition settings.',
    uk: 'Стикер Telegram триває не більше 3 секунд. Змініть тривалість у властивостях композиції.',
  },
  'Стикер Telegram — это 512 × 512, 60 fps и до 3 секунд. Добавьте этот файл в новую анимацию и экспортируйте её как стикер.':
    {
      en: 'A Telegram sticker has 512 × 512 pixels, 60 fps and 3 seconds at most. Add this file to a new animation and export that as a sticker.',
      uk: 'Стикер Telegram — це 512 × 512, 60 fps і до 3 секунд. Додайте цей файл у нову анімацію та експортуйте її як стикер.',
    },
  'Add at least one visible vector layer.': {
    ru: 'Здесь ещё ничего не видно. Добавьте фигуру или покажите скрытый слой.',
    en: 'Nothing is visible yet. Add a shape or show a hidden layer.',
    uk: 'Тут ще нічого не видно. Додайте фігуру або покажіть прихований шар.',
  },
  'Project is too complex for safe TGS validation (200 layers / 20,000 points maximum).': {
    ru: 'Для стикера это слишком сложно: до 200 слоёв и 20 000 точек. Упростите контуры или объедините слои.',
    en: 'This is too complex for a sticker: up to 200 layers and 20,000 points. Simplify paths or merge layers.',
    uk: 'Для стикера це надто складно: до 200 шарів і 20 000 точок. Спростіть контури або об’єднайте шари.',
  },
  'The editor canvas background is omitted. Add a rectangle layer if you want a solid sticker background.': {
    ru: 'Стикер прозрачен, фон холста в него не входит. Если фон нужен, добавьте прямоугольник.',
    en: 'Stickers are transparent, so the canvas background is left out. Add a rectangle if you want one.',
    uk: 'Стикер прозорий, тло полотна до нього не входить. Якщо тло потрібне, додайте прямокутник.',
  },
  '“{v0}” fills the whole sticker.': {
    ru: '«{v0}» закрашивает весь стикер. Если фон не нужен, скройте этот слой.',
    en: '“{v0}” fills the whole sticker. Hide this layer if you want no background.',
    uk: '«{v0}» зафарбовує весь стикер. Якщо тло не потрібне, сховайте цей шар.',
  },
  'Animated dimensions are converted to vector shape keys at each output frame.': {
    ru: 'Анимация ширины и высоты становится ключами контура. Анимация масштаба занимает меньше места.',
    en: 'Animated width and height become keyframes of the path. Animated scale takes less space.',
    uk: 'Анімація ширини й висоти стає ключами контуру. Анімація масштабу займає менше місця.',
  },
  '“{v0}” is cut off at the edge of the sticker. Make it smaller or move it inside.': {
    ru: '«{v0}»: часть рисунка обрезана по краю стикера. Если это не нарочно, уменьшите его или сдвиньте внутрь.',
    en: '“{v0}” is cut off at the edge of the sticker. Unless that is on purpose, make it smaller or move it inside.',
    uk: '«{v0}»: частину малюнка обрізано по краю стикера. Якщо це не навмисно, зменште його або посуньте всередину.',
  },

  '“{v0}” is not a supported vector shape.': {
    ru: '«{v0}»: такой слой не подходит для стикера. Замените его фигурой.',
    en: '“{v0}” doesn’t fit into a sticker. Replace it with a shape.',
    uk: '«{v0}»: такий шар не підходить для стикера. Замініть його фігурою.',
  },
  '“{v0}” contains invalid numeric values.': {
    ru: '«{v0}»: у слоя недопустимые числа. Проверьте его размеры и ключи.',
    en: '“{v0}” has invalid numbers. Check its sizes and keyframes.',
    uk: '«{v0}»: у шару неприпустимі числа. Перевірте його розміри та ключі.',
  },
  '“{v0}” leaves the canvas during the animation. Keep every frame inside 512 × 512.': {
    ru: '«{v0}» выходит за край холста. Сдвиньте слой внутрь или уменьшите его ширину и высоту: они действуют на всех кадрах.',
    en: '“{v0}” leaves the canvas. Move it inside, or make its width and height smaller: they hold on every frame.',
    uk: '«{v0}» виходить за край полотна. Посуньте шар усередину або зменште його ширину й висоту: вони діють на всіх кадрах.',
  },
  '“{v0}” does not loop seamlessly. Match the first and ending pose or fade both to zero.': {
    ru: '«{v0}» в конце выглядит не так, как в начале. Поставьте в конец такие же ключи, как в начале. Если слой появляется движением, можно вместо этого добавить ему исчезновение, например «Схлопывание» («Эффекты» → «Движение»), а если исчезает — появление.',
    en: '“{v0}” doesn’t end as it begins. Give its end the same keyframes as its start. If it comes in with a motion, you can instead add one that takes it out, such as “Pop out” (“Effects” → “Motion”), or the other way round.',
    uk: '«{v0}» наприкінці виглядає не так, як на початку. Поставте в кінець такі самі ключі, як на початку. Якщо шар з’являється рухом, можна натомість додати йому зникнення, наприклад «Згортання» («Ефекти» → «Рух»), а якщо зникає — появу.',
  },

  'Compressed sticker is {v0} KB; Telegram allows up to 64 KB. Reduce points, layers or keyframes.': {
    ru: 'Стикер занимает {v0} КБ, а Telegram берёт до 64 КБ. Уберите часть точек, слоёв или ключей.',
    en: 'The sticker takes {v0} KB, and Telegram allows 64 KB. Remove some points, layers or keyframes.',
    uk: 'Стикер займає {v0} КБ, а Telegram приймає до 64 КБ. Приберіть частину точок, шарів або ключів.',
  },
  'Unpacked, the sticker takes {v0} MB, and Telegram shows nothing above 2 MB. Reduce points, layers or keyframes.': {
    ru: 'Распакованный стикер занимает {v0} МБ, а больше 2 МБ Telegram не показывает. Уберите часть точек, слоёв или ключей.',
    en: 'Unpacked, the sticker takes {v0} MB, and Telegram shows nothing above 2 MB. Remove some points, layers or keyframes.',
    uk: 'Розпакований стикер займає {v0} МБ, а понад 2 МБ Telegram не показує. Приберіть частину точок, шарів або ключів.',
  },
  'Unpacked, the sticker takes {v0} MB, and older Telegram apps show nothing above 1 MB. Reduce points, layers or keyframes.':
    {
      ru: 'Распакованный стикер занимает {v0} МБ, а больше 1 МБ старые приложения Telegram не показывают. Уберите часть точек, слоёв или ключей.',
      en: 'Unpacked, the sticker takes {v0} MB, and older Telegram apps show nothing above 1 MB. Remove some points, layers or keyframes.',
      uk: 'Розпакований стикер займає {v0} МБ, а понад 1 МБ старі застосунки Telegram не показують. Приберіть частину точок, шарів або ключів.',
    },
  '“{v0}” takes up {v1}% of the sticker. Simplify its path, remove keyframes, or animate its scale in place of its size.':
    {
      ru: 'Больше всего места, {v1}%, занимает «{v0}». Упростите его контур, уберите ключи или анимируйте масштаб вместо размера.',
      en: '“{v0}” takes up the most space, {v1}%. Simplify its path, remove keyframes, or animate its scale in place of its size.',
      uk: 'Найбільше місця, {v1}%, займає «{v0}». Спростіть його контур, приберіть ключі або анімуйте масштаб замість розміру.',
    },
  '“{v0}” has more points than Telegram draws in one shape, and wouldn’t show. Simplify its path.': {
    ru: 'В «{v0}» больше точек, чем Telegram рисует в одной фигуре: слой не будет виден. Упростите его контур.',
    en: '“{v0}” has more points than Telegram draws in one shape, and wouldn’t show. Simplify its path.',
    uk: 'У «{v0}» більше точок, ніж Telegram малює в одній фігурі: шар не буде видно. Спростіть його контур.',
  },
  'TGS archive verification failed.': {
    ru: 'Стикер записался с ошибкой. Попробуйте ещё раз.',
    en: 'The sticker wasn’t written correctly. Try again.',
    uk: 'Стикер записався з помилкою. Спробуйте ще раз.',
  },

  'Choose a valid gzip-compressed .tgs file (maximum 8 MB).': {
    ru: 'Выберите стикер в формате .tgs, до 8 МБ.',
    en: 'Choose a .tgs sticker of up to 8 MB.',
    uk: 'Виберіть стикер у форматі .tgs, до 8 МБ.',
  },
  'Decompressed TGS exceeds the 16 MB safety limit.': {
    ru: 'Распакованный стикер больше 16 МБ. Выберите стикер поменьше.',
    en: 'Unpacked, the sticker is larger than 16 MB. Choose a smaller one.',
    uk: 'Розпакований стикер більший за 16 МБ. Виберіть менший.',
  },
  'Multi-member gzip archives are unsupported. Choose a single animation TGS.': {
    ru: 'В файле несколько архивов. Выберите файл с одним стикером.',
    en: 'The file holds several archives. Choose one with a single sticker.',
    uk: 'У файлі кілька архівів. Виберіть файл з одним стикером.',
  },
  'TGS archive checksum verification failed. The file may be damaged.': {
    ru: 'Файл стикера повреждён. Скачайте его ещё раз.',
    en: 'The sticker’s file is damaged. Download it again.',
    uk: 'Файл стикера пошкоджено. Завантажте його ще раз.',
  },
  'TGS does not contain valid animation JSON.': {
    ru: 'В файле нет анимации. Выберите другой стикер.',
    en: 'There’s no animation in the file. Choose another sticker.',
    uk: 'У файлі немає анімації. Виберіть інший стикер.',
  },
  'Animation nesting exceeds safe limits.': {
    ru: 'В стикере слишком много уровней вложенности.',
    en: 'The sticker has too many levels of nesting.',
    uk: 'У стикері забагато рівнів вкладеності.',
  },
  'No animation layers found.': {
    ru: 'В стикере нет слоёв.',
    en: 'The sticker has no layers.',
    uk: 'У стикері немає шарів.',
  },
  'Unsupported effects, masks, mattes, 3D or blend modes found.': {
    ru: 'В стикере есть эффекты, маски, 3D или режимы наложения, которых Telegram не показывает. Уберите их в исходном проекте.',
    en: 'The sticker has effects, masks, 3D or blend modes, which Telegram doesn’t show. Remove them in its project.',
    uk: 'У стикері є ефекти, маски, 3D або режими накладання, яких Telegram не показує. Приберіть їх у початковому проєкті.',
  },
  'Unsupported image, text, solid or other non-vector layers found.': {
    ru: 'В стикере есть изображения, тексты или заливки-слои, которых Telegram не показывает. Превратите их в фигуры.',
    en: 'The sticker has image, text or solid layers, which Telegram doesn’t show. Turn them into shapes.',
    uk: 'У стикері є зображення, тексти або шари-заливки, яких Telegram не показує. Перетворіть їх на фігури.',
  },
  'Invalid Lottie gradient colors or opacity stops.': {
    ru: 'В стикере есть градиент с ошибкой в цветах. Задайте его заново.',
    en: 'The sticker has a gradient with invalid colors. Set it again.',
    uk: 'У стикері є градієнт із помилкою в кольорах. Задайте його наново.',
  },
  'Expressions or image assets are unsupported.': {
    ru: 'В стикере есть выражения или изображения, которых Telegram не показывает. Замените их ключами и фигурами.',
    en: 'The sticker has expressions or images, which Telegram doesn’t show. Replace them with keyframes and shapes.',
    uk: 'У стикері є вирази або зображення, яких Telegram не показує. Замініть їх ключами та фігурами.',
  },
  'Embedded or linked images are unsupported.': {
    ru: 'В стикере есть изображения, которых Telegram не показывает. Замените их фигурами.',
    en: 'The sticker has images, which Telegram doesn’t show. Replace them with shapes.',
    uk: 'У стикері є зображення, яких Telegram не показує. Замініть їх фігурами.',
  },
  'The optimized animation still exceeds Telegram’s 64 KB limit.': {
    ru: 'Стикер всё ещё больше 64 КБ. Уберите часть точек, слоёв или ключей в исходном проекте.',
    en: 'The sticker is still larger than 64 KB. Remove some points, layers or keyframes in its project.',
    uk: 'Стикер досі більший за 64 КБ. Приберіть частину точок, шарів або ключів у початковому проєкті.',
  },
  'External animation optimized structurally with 0.001 numeric precision. Canvas bounds and seamless looping require visual verification in Telegram; this tool does not certify them.':
    {
      ru: 'Стикер сжат без видимых изменений. Проверьте в Telegram, что он не выходит за край и плавно повторяется.',
      en: 'The sticker got smaller without visible changes. Check in Telegram that it stays on the canvas and loops smoothly.',
      uk: 'Стикер стиснуто без видимих змін. Перевірте в Telegram, що він не виходить за край і плавно повторюється.',
    },
} satisfies AreaTexts;
