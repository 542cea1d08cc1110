import type { AreaTexts } from '#platform';

/** Frames that come over from Figma: why one is refused, and what is said about it. */
export default {
  'Файл Figma слишком большой: максимум 3 МБ. Экспортируйте меньший фрейм.': {
    en: 'The Figma file is too large: 3 MB at most. Export a smaller frame.',
    uk: 'Файл Figma завеликий: щонайбільше 3 МБ. Експортуйте менший фрейм.',
  },
  'Не удалось прочитать .vuxfigma.json.': {
    en: 'Couldn’t read the .vuxfigma.json file.',
    uk: 'Не вдалося прочитати .vuxfigma.json.',
  },
  'Некорректный файл Figma → Vux.': {
    ru: 'Некорректный файл из Figma.',
    en: 'Invalid file from Figma.',
    uk: 'Некоректний файл із Figma.',
  },
  'Нужен файл Figma → Vux версии 1 (.vuxfigma.json).': {
    ru: 'Нужен файл из Figma версии 1 (.vuxfigma.json).',
    en: 'Choose a Figma transfer file of version 1 (.vuxfigma.json).',
    uk: 'Потрібен файл передачі з Figma версії 1 (.vuxfigma.json).',
  },
  'Имя проекта Figma должно содержать от 1 до 100 символов.': {
    en: 'The name of a Figma project needs 1 to 100 characters.',
    uk: 'Назва проєкту Figma має містити від 1 до 100 символів.',
  },
  'Холст Figma должен иметь целые размеры от 16 до 4096 пикселей.': {
    en: 'A Figma canvas needs whole sizes from 16 to 4096 pixels.',
    uk: 'Полотно Figma має мати цілі розміри від 16 до 4096 пікселів.',
  },
  'SVG в файле Figma пуст или превышает 2 МБ.': {
    en: 'The SVG in the Figma file is empty or larger than 2 MB.',
    uk: 'SVG у файлі Figma порожній або більший за 2 МБ.',
  },
  'Объявления XML и внешние сущности запрещены.': {
    en: 'XML declarations and external entities aren’t allowed.',
    uk: 'Оголошення XML і зовнішні сутності заборонено.',
  },
  'Некорректный список предупреждений Figma.': {
    en: 'The list of Figma’s warnings is invalid.',
    uk: 'Некоректний список попереджень Figma.',
  },
  'Передача по ссылке слишком большая. Используйте файл .vuxfigma.json.': {
    en: 'This is too much for a link. Use the .vuxfigma.json file.',
    uk: 'Для посилання це забагато. Скористайтеся файлом .vuxfigma.json.',
  },
  'Ссылка Figma → Vux повреждена. Скачайте .vuxfigma.json заново.': {
    ru: 'Ссылка из Figma повреждена. Скачайте .vuxfigma.json заново.',
    en: 'The link from Figma is damaged. Download the .vuxfigma.json file again.',
    uk: 'Посилання з Figma пошкоджено. Завантажте .vuxfigma.json ще раз.',
  },
  'В файле Figma нет корректного SVG.': {
    en: 'The Figma file has no valid SVG.',
    uk: 'У файлі Figma немає коректного SVG.',
  },
  'Слишком много элементов SVG. Разделите фрейм.': {
    en: 'The SVG has too many elements. Split the frame.',
    uk: 'Забагато елементів SVG. Поділіть фрейм.',
  },
  'SVG содержит слишком глубокую вложенность.': {
    en: 'The SVG is nested too deeply.',
    uk: 'SVG має завелику вкладеність.',
  },
  'Размер viewBox SVG не совпадает с холстом Figma. Экспортируйте файл плагином заново.': {
    en: 'The SVG’s viewBox doesn’t match the Figma canvas. Export the file with the plugin again.',
    uk: 'Розмір viewBox SVG не збігається з полотном Figma. Експортуйте файл плагіном ще раз.',
  },
  'Размер SVG не совпадает с описанием Figma.': {
    en: 'The SVG’s size doesn’t match its description.',
    uk: 'Розмір SVG не збігається з описом Figma.',
  },
  '{v0} пока не поддерживаются в Figma → Vux. Подготовьте простые векторные контуры с однотонной заливкой.': {
    ru: '{v0} пока не переносятся из Figma. Подготовьте простые векторные контуры с однотонной заливкой.',
    en: '{v0} can’t be imported from Figma yet. Prepare plain vector outlines with solid fills.',
    uk: '{v0} поки що не переносяться з Figma. Підготуйте прості векторні контури з однотонною заливкою.',
  },
  'Растровые изображения': { en: 'Pictures', uk: 'Растрові зображення' },
  'Эффекты SVG': { en: 'SVG effects', uk: 'Ефекти SVG' },
  'Непреобразованный текст': { en: 'Texts that aren’t outlines', uk: 'Тексти, не перетворені на контури,' },
  'Ссылочные SVG-объекты': { en: 'Linked SVG objects', uk: 'Посилання на об’єкти SVG' },
  'Обрезка фрейма меняет изображение или имеет сложную форму. Уберите clipping в Figma и проверьте границы перед экспортом.':
    {
      en: 'The frame’s clipping changes the picture or has a complex shape. Remove it in Figma and check the edges before you export.',
      uk: 'Обрізання фрейму змінює зображення або має складну форму. Приберіть його у Figma й перевірте межі перед експортом.',
    },
  'Длинные названия слоёв сокращены до 150 символов.': {
    en: 'Long layer names were cut to 150 characters.',
    uk: 'Довгі назви шарів скорочено до 150 символів.',
  },
  'Не удалось перенести вектор Figma: {reason}': {
    en: 'Couldn’t import the vectors from Figma: {reason}',
    uk: 'Не вдалося перенести вектори з Figma: {reason}',
  },
  'Группы Figma развёрнуты в отдельные редактируемые контуры. Порядок отрисовки сохранён.': {
    en: 'Groups from Figma became separate shapes that you can edit. What lies above what stayed the same.',
    uk: 'Групи Figma розгорнуто в окремі контури, які можна редагувати. Порядок малювання збережено.',
  },
  'Фрейм Figma обрезает часть фигуры. Такой clipping пока нельзя перенести без изменения изображения.': {
    ru: 'Фрейм Figma обрезает часть фигуры, а такая обрезка пока не переносится. Уберите в Figma то, что выходит за край фрейма.',
    en: 'The Figma frame cuts off part of a shape, which can’t be brought over yet. In Figma, remove what lies beyond the edge of the frame.',
    uk: 'Фрейм Figma обрізає частину фігури, а таке обрізання поки не переноситься. Приберіть у Figma те, що виходить за край фрейму.',
  },
  'Удалена только прямоугольная обрезка фрейма, которая не скрывала ни одну фигуру.': {
    en: 'Only the frame’s rectangular clipping was removed, which hid no shape.',
    uk: 'Прибрано лише прямокутне обрізання фрейму, яке не приховувало жодної фігури.',
  },
} satisfies AreaTexts;
