import type { AreaTexts } from '#platform';

/** Why a design can't be kept on the device or on the server. */
export default {
  'Некорректный идентификатор дизайна.': { en: 'Invalid design ID.', uk: 'Некоректний ідентифікатор дизайну.' },
  'Некорректная дата дизайна.': { en: 'Invalid design date.', uk: 'Некоректна дата дизайну.' },
  'Файл дизайна больше 16 МиБ.': {
    en: 'The design file is larger than 16 MiB.',
    uk: 'Файл дизайну більший за 16 МіБ.',
  },
  'Дизайн сохранён на устройстве. Для облака нужен файл до 6 МиБ.': {
    en: 'The design is saved on this device. The cloud takes files of up to 6 MiB.',
    uk: 'Дизайн збережено на пристрої. Для хмари потрібен файл до 6 МіБ.',
  },
  'Дизайн сохранён на устройстве. Облачный пакет вместе с названием должен быть меньше 8 МиБ; немного уменьшите файл.':
    {
      en: 'The design is saved on this device. With its name it must stay below 8 MiB for the cloud; make the file a little smaller.',
      uk: 'Дизайн збережено на пристрої. Для хмари разом із назвою він має бути меншим за 8 МіБ; трохи зменште файл.',
    },
  'Локальная копия дизайна повреждена. Исходные данные сохранены.': {
    en: 'This device’s copy of the design is damaged. Its data was left as it is.',
    uk: 'Локальну копію дизайну пошкоджено. Її дані залишено без змін.',
  },
  'Не удалось прочитать дизайны на устройстве.': {
    en: 'Couldn’t read the designs on this device.',
    uk: 'Не вдалося прочитати дизайни на пристрої.',
  },
  'Не удалось сохранить дизайн на устройстве.': {
    en: 'Couldn’t save the design on this device.',
    uk: 'Не вдалося зберегти дизайн на пристрої.',
  },
  'Не удалось удалить дизайн.': { en: 'Couldn’t delete the design.', uk: 'Не вдалося видалити дизайн.' },
  'Некорректная версия дизайна.': { en: 'Invalid design version.', uk: 'Некоректна версія дизайну.' },
  'Некорректный ответ сервера дизайнов.': {
    en: 'The server’s answer about designs is invalid.',
    uk: 'Некоректна відповідь сервера дизайнів.',
  },
  'Некорректный список дизайнов.': {
    en: 'The server’s list of designs is invalid.',
    uk: 'Некоректний список дизайнів.',
  },
  'Некорректный размер или версия дизайна.': {
    en: 'The server gave an invalid design size or version.',
    uk: 'Некоректний розмір або версія дизайну.',
  },
  'Список дизайнов содержит повторные идентификаторы.': {
    en: 'The server’s list has a design twice.',
    uk: 'Список дизайнів містить повторні ідентифікатори.',
  },
  'Повреждён файл дизайна.': { en: 'The design file is damaged.', uk: 'Файл дизайну пошкоджено.' },
  'Размер файла дизайна не совпадает.': {
    en: 'The design file’s size doesn’t match.',
    uk: 'Розмір файлу дизайну не збігається.',
  },
  'Некорректный ответ сохранения дизайна.': {
    en: 'The server’s answer to saving the design is invalid.',
    uk: 'Некоректна відповідь на збереження дизайну.',
  },
  'Сервер не подтвердил сохранение этой версии дизайна.': {
    en: 'The server didn’t confirm that this version of the design was saved.',
    uk: 'Сервер не підтвердив збереження цієї версії дизайну.',
  },
  'Сервер не подтвердил удаление дизайна.': {
    en: 'The server didn’t confirm that the design was deleted.',
    uk: 'Сервер не підтвердив видалення дизайну.',
  },
} satisfies AreaTexts;
