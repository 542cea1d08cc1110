import type { AreaTexts } from '#platform';

/** What comes into a design, and out of it. */
export default {
  'Импорт и экспорт': { en: 'Import and export', uk: 'Імпорт та експорт' },
  'Добавить изображение / SVG': { en: 'Add an image or SVG', uk: 'Додати зображення / SVG' },
  'Отпустите SVG, PNG, JPEG или WebP здесь': {
    en: 'Drop SVG, PNG, JPEG or WebP here',
    uk: 'Відпустіть SVG, PNG, JPEG або WebP тут',
  },
  'Обрабатываем файлы…': { en: 'Working on the files…', uk: 'Обробляємо файли…' },
  'Не перенесено из SVG: {parts}.': {
    en: 'Left out of the SVG: {parts}.',
    uk: 'Не перенесено з SVG: {parts}.',
  },
  'плавные маски': { en: 'soft masks', uk: 'плавні маски' },
  паттерны: { en: 'patterns', uk: 'патерни' },
  фильтры: { en: 'filters', uk: 'фільтри' },
  'размытие фона и вставки HTML': { en: 'background blur and HTML', uk: 'розмиття тла та вставки HTML' },
  'стрелки и значки на линиях': { en: 'arrowheads and line markers', uk: 'стрілки та значки на лініях' },
  'Вставлено без части картинок: другая программа их не передала.': {
    en: 'Pasted without some pictures: the other program didn’t hand them over.',
    uk: 'Вставлено без частини картинок: інша програма їх не передала.',
  },
  'Шрифты ещё загружаются, и вместо букв были бы прямоугольники. Попробуйте снова чуть позже.': {
    en: 'Fonts are still loading, and letters would be boxes. Try again in a moment.',
    uk: 'Шрифти ще завантажуються, і замість літер були б прямокутники. Спробуйте знову трохи згодом.',
  },
  'Сначала скопируйте элементы в этом редакторе.': {
    en: 'Copy some layers in this editor first.',
    uk: 'Спочатку скопіюйте елементи в цьому редакторі.',
  },
  'Браузер передал только имя файла. Вставьте файл с клавиатуры или перетащите его на холст.': {
    en: 'The browser handed over only the file’s name. Paste the file with the keyboard, or drag it onto the canvas.',
    uk: 'Браузер передав лише назву файлу. Вставте файл із клавіатури або перетягніть його на полотно.',
  },
  'Скопированы ключи анимации, которых в дизайне нет. Скопируйте в анимации слои.': {
    en: 'These are keyframes of an animation, which designs don’t have. Copy layers there.',
    uk: 'Скопійовано ключі анімації, яких у дизайні немає. Скопіюйте в анімації шари.',
  },
  'Скопированы эффекты анимации. Скопируйте в анимации слой, на котором они лежат.': {
    en: 'These are effects of an animation. Copy the layer that has them there.',
    uk: 'Скопійовано ефекти анімації. Скопіюйте в анімації шар, на якому вони лежать.',
  },
  'Выберите элементы для экспорта.': { en: 'Select what to export.', uk: 'Виберіть елементи для експорту.' },
  'Не удалось экспортировать выбранные элементы.': {
    en: 'Couldn’t export the selected layers.',
    uk: 'Не вдалося експортувати вибрані елементи.',
  },
  'Выберите область экспорта до 16 Мп и 8192 px по стороне.': {
    en: 'Select an area of at most 16 MP and 8192 px a side.',
    uk: 'Виберіть область експорту до 16 Мп і 8192 px по стороні.',
  },
  'Добавляйте не больше 12 файлов за один раз.': {
    en: 'Add no more than 12 files at once.',
    uk: 'Додавайте не більше 12 файлів за один раз.',
  },
  'Не удалось прочитать SVG.': { en: 'Couldn’t read the SVG.', uk: 'Не вдалося прочитати SVG.' },
  'Не удалось декодировать изображение. Проверьте файл.': {
    en: 'Couldn’t decode the image. Check the file.',
    uk: 'Не вдалося декодувати зображення. Перевірте файл.',
  },
  'Поддерживаются SVG, PNG, JPEG и WebP.': {
    en: 'SVG, PNG, JPEG and WebP work here.',
    uk: 'Підтримуються SVG, PNG, JPEG і WebP.',
  },
  'Выберите SVG до 4 МиБ без внешних ресурсов.': {
    en: 'Choose an SVG of up to 4 MiB that loads nothing from elsewhere.',
    uk: 'Виберіть SVG до 4 МіБ без зовнішніх ресурсів.',
  },
  'В SVG слишком много элементов.': { en: 'The SVG has too many elements.', uk: 'У SVG забагато елементів.' },
  'SVG содержит неподдерживаемый активный элемент.': {
    en: 'The SVG has an active element that doesn’t work here.',
    uk: 'SVG містить непідтримуваний активний елемент.',
  },
  'SVG содержит внешнюю ссылку. Встройте изображение в файл.': {
    en: 'The SVG links to something outside. Embed the image in the file.',
    uk: 'SVG містить зовнішнє посилання. Вбудуйте зображення у файл.',
  },
  'SVG содержит неподдерживаемый атрибут или внешний ресурс.': {
    en: 'The SVG has an attribute that doesn’t work here, or loads something from outside.',
    uk: 'SVG містить непідтримуваний атрибут або зовнішній ресурс.',
  },
  'Компонент скопированного экземпляра остался в другом файле. Скопируйте его вместе с экземпляром или отсоедините экземпляр от компонента.':
    {
      en: 'The copied instance’s component is still in the other file. Copy both together, or detach the instance first.',
      uk: 'Компонент скопійованого екземпляра лишився в іншому файлі. Скопіюйте його разом з екземпляром або від’єднайте екземпляр від компонента.',
    },
  'Скопированные слои пришли повреждёнными. Скопируйте их ещё раз и вставьте снова.': {
    en: 'The copied layers arrived damaged. Copy them again, then paste.',
    uk: 'Скопійовані шари надійшли пошкодженими. Скопіюйте їх ще раз і вставте знову.',
  },
  'Invalid Base64 string': {
    ru: 'Скопированные слои пришли повреждёнными. Скопируйте их ещё раз и вставьте снова.',
    en: 'The copied layers arrived damaged. Copy them again, then paste.',
    uk: 'Скопійовані шари надійшли пошкодженими. Скопіюйте їх ще раз і вставте знову.',
  },
} satisfies AreaTexts;
