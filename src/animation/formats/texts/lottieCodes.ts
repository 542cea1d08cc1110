/*
 * Builds a table of translated sentences about Lottie files in which the codes found there are
 * already replaced by readable names. Three tables map codes to Russian, English and Ukrainian
 * names, for shape operators, layer types and effects. Each goes to named together with the
 * sentences its codes can appear in, and the three results are spread into one default export.
 * This runs once, when the module loads: named can stand below its calls because function
 * declarations are hoisted, whereas the tables are constants and have to be initialised before the
 * export.
 */
import type { AreaTexts } from '#platform';

/** By code. Where several mean the same, "|" stands between them. */
type Names = Record<string, { ru: string; en: string; uk: string }>;

/**
 * The sentences for these names put their own quotation marks around {v0}, so the names stand bare
 * here, unlike the layer types. Keys have to match a code letter for letter, since named builds
 * the finished source text from them: tm turns “Unsupported Telegram shape feature: {v0}.” into
 * “Unsupported Telegram shape feature: tm.”, and its English text then speaks of “Trim paths”.
 */
const shapeOperators: Names = {
  tm: { ru: 'Обрезка контура', en: 'Trim paths', uk: 'Обрізання контуру' },
  rp: { ru: 'Повторитель', en: 'Repeater', uk: 'Повторювач' },
  mm: { ru: 'Объединение контуров', en: 'Merge paths', uk: 'Об’єднання контурів' },
  rd: { ru: 'Скругление углов', en: 'Rounded corners', uk: 'Заокруглення кутів' },
  op: { ru: 'Смещение контура', en: 'Offset paths', uk: 'Зміщення контуру' },
  pb: { ru: 'Втягивание и раздувание', en: 'Pucker and bloat', uk: 'Втягування й роздування' },
  tw: { ru: 'Скручивание', en: 'Twist', uk: 'Скручування' },
  zz: { ru: 'Зигзаг', en: 'Zigzag', uk: 'Зигзаг' },
  gs: { ru: 'Обводка с градиентом', en: 'Gradient stroke', uk: 'Обведення з градієнтом' },
  no: { ru: 'Пустой стиль', en: 'No style', uk: 'Порожній стиль' },
};

/** Their sentence has no quotation marks of its own. */
const layerTypes: Names = {
  2: { ru: '«Изображение»', en: '“Image”', uk: '«Зображення»' },
  6: { ru: '«Звук»', en: '“Audio”', uk: '«Звук»' },
  7: { ru: '«Место для видео»', en: '“Video placeholder”', uk: '«Місце для відео»' },
  8: { ru: '«Серия изображений»', en: '“Image sequence”', uk: '«Серія зображень»' },
  9: { ru: '«Видео»', en: '“Video”', uk: '«Відео»' },
  10: { ru: '«Место для изображения»', en: '“Image placeholder”', uk: '«Місце для зображення»' },
  11: { ru: '«Направляющий слой»', en: '“Guide”', uk: '«Напрямний шар»' },
  12: { ru: '«Корректирующий слой»', en: '“Adjustment”', uk: '«Коригувальний шар»' },
  13: { ru: '«Камера»', en: '“Camera”', uk: '«Камера»' },
  14: { ru: '«Свет»', en: '“Light”', uk: '«Світло»' },
  15: { ru: '«Данные»', en: '“Data”', uk: '«Дані»' },
};

/** Files call an effect by its name in the program that made them, or by its number alone. */
const effects: Names = {
  '20|ADBE Tint': { ru: 'Тонирование', en: 'Tint', uk: 'Тонування' },
  '21|ADBE Fill': { ru: 'Заливка', en: 'Fill', uk: 'Заливка' },
  '22|ADBE Stroke': { ru: 'Обводка', en: 'Stroke', uk: 'Обведення' },
  '23|ADBE Tritone': { ru: 'Тритон', en: 'Tritone', uk: 'Тритон' },
  '24|ADBE Pro Levels2': { ru: 'Уровни', en: 'Levels', uk: 'Рівні' },
  '25|ADBE Drop Shadow': { ru: 'Падающая тень', en: 'Drop shadow', uk: 'Відкинута тінь' },
  '26|ADBE Radial Wipe': { ru: 'Радиальное вытеснение', en: 'Radial wipe', uk: 'Радіальне витіснення' },
  '27|ADBE Displacement Map': { ru: 'Карта смещения', en: 'Displacement map', uk: 'Карта зміщення' },
  '28|ADBE Set Matte3': { ru: 'Маска из слоя', en: 'Set matte', uk: 'Маска з шару' },
  '29|ADBE Gaussian Blur 2|ADBE Gaussian Blur': {
    ru: 'Размытие по Гауссу',
    en: 'Gaussian blur',
    uk: 'Розмиття за Гаусом',
  },
  '30|ADBE Twirl': { ru: 'Завихрение', en: 'Twirl', uk: 'Завихрення' },
  '31|ADBE MESH WARP': { ru: 'Деформация по сетке', en: 'Mesh warp', uk: 'Деформація за сіткою' },
  '32|ADBE Ripple': { ru: 'Рябь', en: 'Ripple', uk: 'Брижі' },
  '33|ADBE Spherize': { ru: 'Сферизация', en: 'Spherize', uk: 'Сферизація' },
  '34|ADBE FreePin3': { ru: 'Марионетка', en: 'Puppet', uk: 'Маріонетка' },
  5: { ru: 'Особый эффект', en: 'Custom effect', uk: 'Особливий ефект' },
  'ADBE Slider Control': { ru: 'Управление: ползунок', en: 'Slider control', uk: 'Керування: повзунок' },
  'ADBE Angle Control': { ru: 'Управление: угол', en: 'Angle control', uk: 'Керування: кут' },
  'ADBE Color Control': { ru: 'Управление: цвет', en: 'Color control', uk: 'Керування: колір' },
  'ADBE Point Control': { ru: 'Управление: точка', en: 'Point control', uk: 'Керування: точка' },
  'ADBE Checkbox Control': { ru: 'Управление: флажок', en: 'Checkbox control', uk: 'Керування: прапорець' },
  'ADBE Layer Control': { ru: 'Управление: слой', en: 'Layer control', uk: 'Керування: шар' },
};

/** The texts that name what a code of the file stands for; one that isn't known stands in them itself. */
export default {
  ...named(shapeOperators, {
    'Оператор фигур «{v0}» пока не поддерживается (trim, repeater и morph не упрощаются).': {
      ru: 'Инструмент фигур «{v0}» пока нельзя перенести.',
      en: 'The shape tool “{v0}” can’t be imported yet.',
      uk: 'Інструмент фігур «{v0}» поки що не можна перенести.',
    },
    'Unsupported Telegram shape feature: {v0}.': {
      ru: 'В фигурах стикера есть операция «{v0}», которой Telegram не показывает. Превратите её в контур.',
      en: 'The sticker’s shapes use the operation “{v0}”, which Telegram doesn’t show. Turn it into a path.',
      uk: 'У фігурах стикера є операція «{v0}», якої Telegram не показує. Перетворіть її на контур.',
    },
  }),
  ...named(layerTypes, {
    'Тип слоя {v0} пока не импортируется. Внешние ресурсы не загружаются.': {
      en: 'Layers of type {v0} can’t be imported yet. Nothing is loaded from outside.',
      uk: 'Шари типу {v0} поки що не імпортуються. Зовнішні ресурси не завантажуються.',
    },
  }),
  ...named(effects, {
    'Неизвестный эффект Lottie · {v0}': { en: 'Unknown effect · {v0}', uk: 'Невідомий ефект · {v0}' },
    '{v0} · Размытие без повторения крайних пикселей.': {
      en: '{v0} · The blur doesn’t repeat the edge’s pixels.',
      uk: '{v0} · Розмиття без повторення крайніх пікселів.',
    },
    '{v0} · Редактируемый аналог Vux. Цвет, границы и сила эффекта могут отличаться.': {
      ru: '{v0} · Заменён похожим эффектом студии. Цвет, границы и сила могут отличаться.',
      en: '{v0} · Became a similar effect of the studio. Colors, edges and strength may differ.',
      uk: '{v0} · Редагований аналог студії. Колір, межі й сила ефекту можуть відрізнятися.',
    },
  }),
} satisfies AreaTexts;

/** The texts, and each of them once more for every code that can stand in it. */
function named(names: Names, texts: AreaTexts): AreaTexts {
  // A copy, so the object passed in stays as it was. It also keeps the sentences with {v0} still
  // open, for codes that no table lists.
  const rows = { ...texts };
  // The loop goes over texts and not rows, so rows added here aren't expanded again. The key
  // receives the raw code, the translations receive the name. Where a row has no ru, its source
  // serves as the Russian text, so a source in another language needs a ru of its own. With a
  // string pattern, replace changes only the first {v0}, and a dollar sign in a name could be read
  // as a replacement pattern. Numeric keys such as 5 arrive from Object.entries as strings, so
  // split works on them too.
  for (const [source, row] of Object.entries(texts))
    for (const [codes, name] of Object.entries(names))
      for (const code of codes.split('|'))
        rows[source.replace('{v0}', code)] = {
          ru: (row.ru ?? source).replace('{v0}', name.ru),
          en: (row.en ?? source).replace('{v0}', name.en),
          uk: row.uk.replace('{v0}', name.uk),
        };
  // A code adds one row per sentence, and if two entries shared a code, the later name would win.
  // The key '29|ADBE Gaussian Blur 2|ADBE Gaussian Blur' holds three codes, so with the three
  // effect sentences it yields nine rows, all naming the same blur.
  return rows;
}
