import type { AreaTexts } from '#platform';

/** Copying, pasting and files that come into the open project. */
export default {
  'Библиотека UI Kits': { en: 'UI kits', uk: 'Бібліотека UI Kits' },
  'Выберите компоненты для текущего холста': {
    en: 'Select components for this canvas',
    uk: 'Виберіть компоненти для поточного полотна',
  },
  'Из Figma': { en: 'From Figma', uk: 'З Figma' },
  'Открыть фрейм как новый векторный проект': {
    en: 'Open a frame as a new vector project',
    uk: 'Відкрити фрейм як новий векторний проєкт',
  },
  'Добавлено компонентов: {v0}. Ключи доступны в таймлайне.': {
    en: 'Components added: {v0}. Their keyframes are in the timeline.',
    uk: 'Додано компонентів: {v0}. Ключі доступні на таймлайні.',
  },
  'Используйте Ctrl/Cmd+C, X или V для работы с буфером обмена.': {
    en: 'Use Ctrl/Cmd+C, X or V for the clipboard.',
    uk: 'Використовуйте Ctrl/Cmd+C, X або V для роботи з буфером обміну.',
  },
  'Скопированы слои дизайна. Нажмите в дизайне «Анимировать», скопируйте слои из новой анимации и вставьте их сюда.': {
    en: 'These are layers of a design. Press Animate there, copy the layers of the new animation and paste them here.',
    uk: 'Скопійовано шари дизайну. Натисніть у дизайні «Анімувати», скопіюйте шари з нової анімації та вставте їх сюди.',
  },
  'Вставлять нечего. Скопируйте слой, ключ или SVG.': {
    en: 'Nothing to paste. Copy a layer, a keyframe or an SVG.',
    uk: 'Немає чого вставляти. Скопіюйте шар, ключ або SVG.',
  },
  'Выберите слой с тем же эффектом, на который вставить ключ.': {
    en: 'Select a layer with the same effect to paste the keyframe on.',
    uk: 'Виберіть шар із тим самим ефектом, на який вставити ключ.',
  },
  'Выберите слой, на который вставить ключ.': {
    en: 'Select the layer to paste the keyframe on.',
    uk: 'Виберіть шар, на який вставити ключ.',
  },
  'Выберите слой, на который вставить эффекты.': {
    en: 'Select the layer to paste the effects on.',
    uk: 'Виберіть шар, на який вставити ефекти.',
  },
  'Ключ скопирован. «Вставить» — в меню проекта.': {
    en: 'Keyframe copied. Paste is in the project menu.',
    uk: 'Ключ скопійовано. «Вставити» — у меню проєкту.',
  },
  'Браузер не даёт прочитать буфер обмена. Скопируйте слой или ключ здесь, в редакторе.': {
    en: 'The browser keeps the clipboard closed. Copy a layer or keyframe here in the editor.',
    uk: 'Браузер не дає прочитати буфер обміну. Скопіюйте шар або ключ тут, у редакторі.',
  },
  'Добавляйте не больше 30 файлов за один раз.': {
    en: 'Add no more than 30 files at a time.',
    uk: 'Додавайте не більше 30 файлів за один раз.',
  },
  'Выберите не более 25 изображений за один раз.': {
    en: 'Choose no more than 25 images at a time.',
    uk: 'Виберіть не більше 25 зображень за один раз.',
  },
  'Импортировано слоёв: {v0}': { en: 'Layers imported: {v0}', uk: 'Імпортовано шарів: {v0}' },
  'Теперь анимация длится {v0} с, как и добавленное.': {
    en: 'The animation now lasts {v0} s, as long as what you added.',
    uk: 'Тепер анімація триває {v0} с, як і додане.',
  },
  'Изображений добавлено: {v0}': { en: 'Images added: {v0}', uk: 'Додано зображень: {v0}' },
  'Изображение заменено. Ключи сохранены.': {
    en: 'The image is replaced. Its keyframes are kept.',
    uk: 'Зображення замінено. Ключі збережено.',
  },
  'Проект изменился во время импорта. Повторите добавление.': {
    en: 'The project changed during the import. Add the files again.',
    uk: 'Проєкт змінився під час імпорту. Повторіть додавання.',
  },
  'Для сброса в холст используйте SVG или изображение.': {
    ru: 'Такой файл здесь не открывается. Подойдут SVG, фото, видео, Lottie, стикеры и проекты.',
    en: 'This kind of file can’t be opened here. Use SVGs, photos, videos, Lottie files, stickers or projects.',
    uk: 'Такий файл тут не відкривається. Підійдуть SVG, фото, відео, Lottie, стикери та проєкти.',
  },
  'Дизайн .fig открывается на странице «Дизайн». Нажмите там «Анимировать», скопируйте слои и вставьте их сюда.': {
    en: 'Open .fig designs on the “Design” page. Press “Animate” there, copy the layers and paste them here.',
    uk: 'Дизайн .fig відкривається на сторінці «Дизайн». Натисніть там «Анімувати», скопіюйте шари та вставте їх сюди.',
  },
  'Проект After Effects открывается отдельно: «Добавить», затем «SVG или проект».': {
    en: 'After Effects projects open on their own: “Add”, then “SVG or project”.',
    uk: 'Проєкт After Effects відкривається окремо: «Додати», потім «SVG або проєкт».',
  },
  'Файл не содержит объектов.': { en: 'There’s nothing in the file.', uk: 'Файл не містить об’єктів.' },
  'SVG превышает 8 МБ.': { en: 'The SVG is larger than 8 MB.', uk: 'SVG перевищує 8 МБ.' },
} satisfies AreaTexts;
