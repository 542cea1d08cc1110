import type { AreaTexts } from '#app';

/** Copying, pasting and files that come into the open project. */
export const importTexts: AreaTexts = {
  'Используйте Ctrl/Cmd+C, X или V для работы с буфером обмена.': [
    'Use Ctrl/Cmd+C, X or V for the clipboard.',
    'Використовуйте Ctrl/Cmd+C, X або V для роботи з буфером обміну.',
  ],
  'Добавляйте не больше 30 файлов за один раз.': [
    'Add no more than 30 files at a time.',
    'Додавайте не більше 30 файлів за один раз.',
  ],
  'Выберите не более 25 изображений за один раз.': [
    'Choose no more than 25 images at a time.',
    'Виберіть не більше 25 зображень за один раз.',
  ],
  'Изображений добавлено: {v0}': ['Images added: {v0}', 'Додано зображень: {v0}'],
  'Изображение заменено. Ключи сохранены.': [
    'The image is replaced. Its keyframes are kept.',
    'Зображення замінено. Ключі збережено.',
  ],
  'Проект изменился во время импорта. Повторите добавление.': [
    'The project changed during the import. Add the files again.',
    'Проєкт змінився під час імпорту. Повторіть додавання.',
  ],
  'Для сброса в холст используйте SVG или изображение.': [
    'Drop an SVG or an image onto the canvas.',
    'Перетягуйте на полотно SVG або зображення.',
  ],
  'Файл не содержит объектов.': ['There’s nothing in the file.', 'Файл не містить об’єктів.'],
  'SVG превышает 8 МБ.': ['The SVG is larger than 8 MB.', 'SVG перевищує 8 МБ.'],
  'SVG пока нельзя добавить в открытый проект.': [
    'An SVG can’t be added to an open project yet.',
    'SVG поки що не можна додати до відкритого проєкту.',
  ],
  'Lottie и стикеры Telegram пока нельзя добавить в открытый проект.': [
    'Lottie and Telegram stickers can’t be added to an open project yet.',
    'Lottie й стикери Telegram поки що не можна додати до відкритого проєкту.',
  ],
  'Выберите PNG, JPEG или WebP размером до 20 МБ.': [
    'Choose a PNG, JPEG or WebP of up to 20 MB.',
    'Виберіть PNG, JPEG або WebP розміром до 20 МБ.',
  ],
  'Исходное изображение слишком большое. Уменьшите его до 24 Мп и 8192 px по стороне.': [
    'The original image is too large. Reduce it to 24 MP and 8192 px a side.',
    'Початкове зображення завелике. Зменште його до 24 Мп і 8192 px по стороні.',
  ],
  'Изображение повреждено или не поддерживается.': [
    'The image is damaged or not supported.',
    'Зображення пошкоджене або не підтримується.',
  ],
  'Обработка изображений недоступна.': ['Images can’t be processed here.', 'Обробка зображень недоступна.'],
  'Не удалось уменьшить изображение до 2 МБ.': [
    'Couldn’t reduce the image to 2 MB.',
    'Не вдалося зменшити зображення до 2 МБ.',
  ],
  Изображение: ['Image', 'Зображення'],
};
