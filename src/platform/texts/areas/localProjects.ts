import type { AreaTexts } from '../TranslationEntry';

/** Why projects could not be kept, read or deleted on this device, or not be brought in step with the server. */
export const localProjectTexts: AreaTexts = {
  'Не удалось сохранить проект на устройстве.': [
    'Couldn’t save the project on this device.',
    'Не вдалося зберегти проєкт на пристрої.',
  ],
  'Сохранение на устройстве прервано.': ['Saving on this device was interrupted.', 'Збереження на пристрої перервано.'],
  'На устройстве закончилось место. Освободите его и сохраните проект ещё раз.': [
    'This device is out of space. Free some up and save the project again.',
    'На пристрої закінчилося місце. Звільніть його та збережіть проєкт ще раз.',
  ],
  'Не удалось прочитать проекты на устройстве.': [
    'Couldn’t read the projects on this device.',
    'Не вдалося прочитати проєкти на пристрої.',
  ],
  'Не удалось удалить проект.': ['Couldn’t delete the project.', 'Не вдалося видалити проєкт.'],
  'Проект изменился. Откройте его ещё раз.': [
    'The project has changed. Open it again.',
    'Проєкт змінився. Відкрийте його ще раз.',
  ],
  'Некорректный список проектов.': ['The list of projects is invalid.', 'Некоректний список проєктів.'],
};
