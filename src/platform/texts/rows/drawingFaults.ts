import type { AreaTexts } from '../AreaTexts';

/** Lockdown modes and the rules of some companies take it away. Browsers say so in words of their own. */
const noWebAssembly = {
  ru: 'Браузер не выполняет WebAssembly, без которого студия не рисует. Отключите для этого сайта режим блокировки или усиленную защиту.',
  en: 'The browser doesn’t run WebAssembly, without which the studio can’t draw. Turn off lockdown mode or enhanced security for this site.',
  uk: 'Браузер не виконує WebAssembly, без якого студія не малює. Вимкніть для цього сайту режим блокування або посилений захист.',
};

/** Why the paths, gradients and preserved SVG artwork of a project are refused, and why nothing can be drawn. */
export default {
  'WebAssembly is not defined': noWebAssembly,
  "Can't find variable: WebAssembly": noWebAssembly,
  'Рисунок такой сложный, что надолго остановил бы страницу.': {
    en: 'The drawing is so complex that it would hold up the page for long.',
    uk: 'Малюнок такий складний, що надовго зупинив би сторінку.',
  },
  'Invalid preserved SVG viewport.': { ru: 'У SVG некорректный размер.', uk: 'SVG має некоректний розмір.' },
  'Invalid preserved SVG element.': { ru: 'В SVG есть недопустимый элемент.', uk: 'У SVG є неприпустимий елемент.' },
  'Unsafe SVG attribute.': { ru: 'В SVG есть недопустимый атрибут.', uk: 'У SVG є неприпустимий атрибут.' },
  'Unsafe SVG stylesheet.': {
    ru: 'В таблице стилей SVG есть недопустимые правила.',
    uk: 'У таблиці стилів SVG є неприпустимі правила.',
  },
  'SVG styles are nested too deeply.': {
    ru: 'Стили SVG слишком глубоко вложены друг в друга. Упростите его и импортируйте снова.',
    uk: 'Стилі SVG надто глибоко вкладені один в одного. Спростіть його й імпортуйте знову.',
  },
  'Unexpected SVG text.': {
    ru: 'В SVG есть текст там, где его быть не может.',
    uk: 'У SVG є текст там, де його не може бути.',
  },
  'Missing local SVG reference.': {
    ru: 'SVG ссылается на элемент, которого в нём нет.',
    uk: 'SVG посилається на елемент, якого в ньому немає.',
  },
  'Preserved SVG exceeds 2 MB.': {
    ru: 'SVG больше 2 МБ. Упростите его и импортируйте снова.',
    uk: 'SVG більший за 2 МБ. Спростіть його й імпортуйте знову.',
  },
  'SVG nesting or element limit exceeded.': {
    ru: 'В SVG слишком много элементов или уровней вложенности. Упростите его и импортируйте снова.',
    uk: 'У SVG забагато елементів або рівнів вкладеності. Спростіть його й імпортуйте знову.',
  },
  'SVG reference expansion exceeds safe limits.': {
    ru: 'Элементы SVG слишком часто повторяют друг друга. Упростите его и импортируйте снова.',
    uk: 'Елементи SVG надто часто повторюють один одного. Спростіть його й імпортуйте знову.',
  },
  'SVG filter complexity exceeds safe limits.': {
    ru: 'В SVG слишком много размытий и других фильтров. Упростите его и импортируйте снова.',
    uk: 'У SVG забагато розмиттів та інших фільтрів. Спростіть його й імпортуйте знову.',
  },
  'SVG drawing complexity exceeds safe limits.': {
    ru: 'SVG рисовался бы слишком долго. Упростите маски, фильтры и повторы в нём и импортируйте снова.',
    uk: 'SVG малювався б надто довго. Спростіть маски, фільтри й повтори в ньому та імпортуйте знову.',
  },
  'Embedded SVG images exceed the 16 megapixel decode budget.': {
    ru: 'Изображения в SVG вместе больше 16 мегапикселей. Уменьшите их и импортируйте файл снова.',
    uk: 'Зображення в SVG разом більші за 16 мегапікселів. Зменште їх та імпортуйте файл знову.',
  },
  'Preserved SVG must be a standalone SVG layer.': {
    ru: 'SVG с сохранённым видом должен быть отдельным слоем.',
    uk: 'SVG зі збереженим виглядом має бути окремим шаром.',
  },

  'Invalid stroke cap.': { ru: 'Некорректные концы обводки.', uk: 'Некоректні кінці обведення.' },
  'Invalid stroke join.': { ru: 'Некорректные углы обводки.', uk: 'Некоректні кути обведення.' },
  'Invalid stroke miter limit.': {
    ru: 'Некорректный предел острых углов обводки.',
    uk: 'Некоректна межа гострих кутів обведення.',
  },
  'Invalid SVG gradient.': { ru: 'Некорректный градиент.', uk: 'Некоректний градієнт.' },
  'Invalid SVG gradient stop.': { ru: 'Некорректная точка градиента.', uk: 'Некоректна точка градієнта.' },
  'Invalid radial gradient radius.': {
    ru: 'Некорректный радиус кругового градиента.',
    uk: 'Некоректний радіус кругового градієнта.',
  },

  'Invalid vector fill rule.': {
    ru: 'Некорректное правило заливки контура.',
    uk: 'Некоректне правило заливки контуру.',
  },
  'Invalid vector contour.': { ru: 'Некорректный контур.', uk: 'Некоректний контур.' },
  'Invalid vector point.': { ru: 'Некорректная точка контура.', uk: 'Некоректна точка контуру.' },
  'Invalid vector handle.': {
    ru: 'Некорректная направляющая точки контура.',
    uk: 'Некоректна напрямна точки контуру.',
  },
  'Invalid vector clip.': { ru: 'Некорректная обрезка контура.', uk: 'Некоректне обрізання контуру.' },
  'Invalid clip fill rule.': {
    ru: 'Некорректное правило заливки обрезки.',
    uk: 'Некоректне правило заливки обрізання.',
  },
  'Only paths can have additional contours.': {
    ru: 'Дополнительные контуры бывают только у слоя-контура.',
    uk: 'Додаткові контури бувають лише в шару-контуру.',
  },
  'Vector layer exceeds 20,000 points.': {
    ru: 'На слое больше 20 000 точек. Упростите контур.',
    uk: 'На шарі понад 20 000 точок. Спростіть контур.',
  },
  'Vector path exceeds the point limit.': {
    ru: 'В контуре слишком много точек. Упростите его.',
    uk: 'У контурі забагато точок. Спростіть його.',
  },
  'Vector shape exceeds the contour limit.': {
    ru: 'В фигуре слишком много контуров. Разделите её на слои.',
    uk: 'У фігурі забагато контурів. Розділіть її на шари.',
  },
  'Vector shape exceeds the clip limit.': {
    ru: 'У фигуры слишком много обрезок. Упростите её.',
    uk: 'Фігура має забагато обрізань. Спростіть її.',
  },
} satisfies AreaTexts;
