import type { AreaTexts } from '#platform';

/** What the built-in packs are called, and why a pack is refused. */
export default {
  'Звёзды, цветы и простые символы для векторных стикеров.': {
    en: 'Stars, flowers and simple symbols for vector stickers.',
    uk: 'Зірки, квіти та прості символи для векторних стикерів.',
  },
  'Многоугольники, стрелки и кривые для схем и моушен-графики.': {
    en: 'Polygons, arrows and curves for diagrams and motion graphics.',
    uk: 'Багатокутники, стрілки та криві для схем і моушен-графіки.',
  },
  'Двенадцать редактируемых циклов: от парения до упругой пружины.': {
    en: 'Twelve editable loops, from floating to a springy bounce.',
    uk: 'Дванадцять редагованих циклів: від ширяння до пружного відскоку.',
  },
  'Плавные и упругие входы и выходы в четырёх направлениях.': {
    en: 'Smooth and springy entrances and exits in four directions.',
    uk: 'Плавні та пружні появи й зникнення в чотирьох напрямках.',
  },
  'Готовые сочетания свечения и цвета для видео, PNG и SVG.': {
    en: 'Ready combinations of glow and color for video, PNG and SVG.',
    uk: 'Готові поєднання світіння та кольору для відео, PNG і SVG.',
  },
  'Тени, зерно и печатные оттенки для объёмных бумажных композиций.': {
    en: 'Shadows, grain and printed tones for paper scenes with depth.',
    uk: 'Тіні, зерно та друковані відтінки для об’ємних паперових композицій.',
  },
  'Ледяное свечение': { en: 'Icy glow', uk: 'Крижане світіння' },
  'Розовый неон': { en: 'Pink neon', uk: 'Рожевий неон' },
  'Хроматическое свечение': { en: 'Chromatic glow', uk: 'Хроматичне світіння' },
  'Бумажная тень': { en: 'Paper shadow', uk: 'Паперова тінь' },
  'Винтажная печать': { en: 'Vintage print', uk: 'Вінтажний друк' },
  'Два цвета': { en: 'Two colors', uk: 'Два кольори' },

  Вы: { en: 'You', uk: 'Ви' },
  'Моё дополнение': { en: 'My add-on', uk: 'Моє доповнення' },
  'Фигура «{name}» с редактируемыми параметрами и анимацией.': {
    en: 'The shape “{name}” with editable settings and animation.',
    uk: 'Фігура «{name}» з редагованими параметрами та анімацією.',
  },
  '{name} · эффекты': { en: '{name} · effects', uk: '{name} · ефекти' },

  'Дополнение больше 1 МБ.': { en: 'The add-on is larger than 1 MB.', uk: 'Доповнення більше за 1 МБ.' },
  'Не удалось прочитать JSON дополнения.': {
    en: 'The add-on’s file can’t be read.',
    uk: 'Не вдалося прочитати JSON доповнення.',
  },
  'Дополнение не содержит фигур или пресетов.': {
    en: 'The add-on has no shapes and no presets.',
    uk: 'Доповнення не містить фігур або пресетів.',
  },
  'Некорректный пакет .vuxplugin.json. Поддерживаются только фигуры и пресеты Frestovane.': {
    en: 'This isn’t a valid .vuxplugin.json. Only shapes and presets of Frestovane are supported.',
    uk: 'Некоректний пакет .vuxplugin.json. Підтримуються лише фігури та пресети Frestovane.',
  },
  'Этот идентификатор занят встроенным дополнением. Измените metadata.id.': {
    en: 'A built-in add-on has this ID. Change metadata.id.',
    uk: 'Цей ідентифікатор зайнятий вбудованим доповненням. Змініть metadata.id.',
  },
  'Можно импортировать не более 24 дополнений.': {
    en: 'You can import up to 24 add-ons.',
    uk: 'Можна імпортувати не більше 24 доповнень.',
  },
  'Библиотека дополнений заполнена (3 МБ). Удалите неиспользуемые импортированные пакеты.': {
    en: 'The library of add-ons is full (3 MB). Remove imported add-ons that you don’t use.',
    uk: 'Бібліотека доповнень заповнена (3 МБ). Видаліть імпортовані пакети, які не використовуєте.',
  },
  'Не удалось сохранить дополнения на устройстве.': {
    en: 'The add-ons couldn’t be saved on this device.',
    uk: 'Не вдалося зберегти доповнення на пристрої.',
  },
  'Дополнение не найдено.': { en: 'The add-on can’t be found.', uk: 'Доповнення не знайдено.' },
  'В дополнении отсутствует фигура.': { en: 'The add-on has no shape.', uk: 'У доповненні немає фігури.' },
} satisfies AreaTexts;
