import type { AreaTexts } from '#platform';

/** What an SVG file became, or why it was refused. */
export default {
  'SVG is too large (2 MB maximum).': {
    ru: 'SVG слишком большой: можно до 2 МБ.',
    en: 'The SVG is larger than 2 MB.',
    uk: 'SVG завеликий: можна до 2 МБ.',
  },
  'SVG entities and internal document declarations are not allowed.': {
    ru: 'В SVG есть собственные объявления, а они небезопасны. Сохраните файл как обычный SVG.',
    en: 'The SVG has declarations of its own, which aren’t safe. Save it as a plain SVG.',
    uk: 'SVG має власні оголошення, а вони небезпечні. Збережіть файл як звичайний SVG.',
  },
  'Choose a valid SVG file.': {
    ru: 'Это не SVG, или файл повреждён.',
    en: 'This isn’t an SVG, or the file is damaged.',
    uk: 'Це не SVG, або файл пошкоджено.',
  },
  'SVG scripts are not allowed.': {
    ru: 'В SVG есть скрипт. Такие файлы не открываются.',
    en: 'The SVG contains a script. Such files aren’t opened.',
    uk: 'SVG містить скрипт. Такі файли не відкриваються.',
  },
  'SVG event handlers are not allowed.': {
    ru: 'В SVG есть код, который запускается событиями. Такие файлы не открываются.',
    en: 'The SVG contains code that runs on events. Such files aren’t opened.',
    uk: 'SVG містить код, що запускається подіями. Такі файли не відкриваються.',
  },
  'External SVG resources are blocked.': {
    ru: 'SVG обращается к внешним адресам. Вставьте всё нужное в сам файл.',
    en: 'The SVG links to external files. Embed them in it.',
    uk: 'SVG звертається до зовнішніх адрес. Вставте все потрібне в сам файл.',
  },
  'SVG has an invalid viewBox.': {
    ru: 'У SVG некорректная область просмотра (viewBox).',
    en: 'The SVG has an invalid viewBox.',
    uk: 'SVG має некоректну область перегляду (viewBox).',
  },
  'The project already contains 200 layers.': {
    ru: 'В проекте уже 200 слоёв, больше не поместится.',
    en: 'The project already has 200 layers, the most it can hold.',
    uk: 'У проєкті вже 200 шарів, більше не вміститься.',
  },

  'Foreign HTML and backdrop-dependent Figma glass are not vector SVG geometry and were excluded; all SVG shapes are retained.':
    {
      ru: 'HTML и стекло Figma внутри SVG не перенесены; все фигуры на месте.',
      en: 'HTML and Figma’s glass inside the SVG were left out; all shapes are there.',
      uk: 'HTML і скло Figma всередині SVG не перенесено; усі фігури на місці.',
    },
  'Scripts, animation, foreign HTML and unsupported active content were excluded from the static SVG.': {
    ru: 'Анимация внутри SVG не перенесена: он импортирован как неподвижный рисунок.',
    en: 'Animation inside the SVG was left out: it was imported as a still drawing.',
    uk: 'Анімацію всередині SVG не перенесено: він імпортований як нерухомий малюнок.',
  },
  'External resources, events and unsupported SVG attributes were excluded. Artwork is self-contained.': {
    ru: 'Неподдерживаемые атрибуты SVG пропущены.',
    en: 'Unsupported attributes of the SVG were left out.',
    uk: 'Непідтримувані атрибути SVG пропущено.',
  },
  'Unsupported or active CSS properties were excluded from the static SVG.': {
    ru: 'Неподдерживаемые свойства CSS пропущены.',
    en: 'Unsupported CSS properties were left out.',
    uk: 'Непідтримувані властивості CSS пропущено.',
  },
  'SVG styles were normalized to safe static presentation rules.': {
    ru: 'Из таблицы стилей SVG взяты только безопасные правила.',
    en: 'Only safe rules of the SVG’s style sheet were kept.',
    uk: 'З таблиці стилів SVG взято лише безпечні правила.',
  },
  'SVG appearance is preserved as one vector artwork layer. Position, scale, rotation, opacity and effects remain animatable; internal elements are not separate editable paths.':
    {
      ru: 'SVG добавлен одним слоем, его части не правятся.',
      en: 'The SVG is one layer, whose parts can’t be edited.',
      uk: 'SVG додано одним шаром, його частини не редагуються.',
    },
  'Preserved SVG supports SVG, PNG and video export. Lottie/TGS requires individually editable compatible vector layers.':
    {
      ru: 'Для Lottie и стикеров добавьте его в «Дизайн», нажмите там «Анимировать» и скопируйте слои сюда вместо него.',
      en: 'For Lottie and stickers, add it under “Design”, press “Animate” there and copy the layers here in its place.',
      uk: 'Для Lottie та стикерів додайте його в «Дизайн», натисніть там «Анімувати» і скопіюйте шари сюди замість нього.',
    },
  'SVG text uses fonts installed on this device. Convert text to outlines in the source file for identical appearance on every device.':
    {
      ru: 'Шрифты — с этого устройства.',
      en: 'Fonts come from this device.',
      uk: 'Шрифти — з цього пристрою.',
    },
  'SVG clipping stays editable. Lottie/TGS export prepares clipped shape outlines; nested composition clips are checked separately.':
    { ru: 'Обрезка SVG сохранена.', en: 'The SVG’s clipping was kept.', uk: 'Обрізання SVG збережено.' },
  'SVG artwork was fitted to 85% of the canvas. Shapes remain editable; grouped opacity is available inside imported compositions.':
    {
      ru: 'Рисунок вписан в холст, все его фигуры можно править.',
      en: 'The drawing was fitted to the canvas, and all its shapes can be edited.',
      uk: 'Малюнок вписано в полотно, усі його фігури можна правити.',
    },
  'Open an imported group in Compositions to edit its individual vector layers.': {
    ru: 'Группы стали композициями: откройте их, чтобы править фигуры внутри.',
    en: 'Groups became compositions: open them to edit the shapes inside.',
    uk: 'Групи стали композиціями: відкрийте їх, щоб правити фігури всередині.',
  },
} satisfies AreaTexts;
