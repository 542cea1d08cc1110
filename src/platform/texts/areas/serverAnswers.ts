import type { AreaTexts } from '../TranslationEntry';

/** Why the studio's server refused a request. */
export const serverAnswerTexts: AreaTexts = {
  'На сервере произошла ошибка. Повторите действие позже.': [
    'Something went wrong on the server. Try again later.',
    'На сервері сталася помилка. Повторіть дію пізніше.',
  ],
  'Сервер не смог прочитать запрос. Обновите страницу и повторите действие.': [
    'The server couldn’t read the request. Reload the page and try again.',
    'Сервер не зміг прочитати запит. Оновіть сторінку й повторіть дію.',
  ],
  'Сервер принимает до 12 МБ за раз. Уменьшите файл и повторите.': [
    'The server takes up to 12 MB at a time. Make the file smaller and try again.',
    'Сервер приймає до 12 МБ за раз. Зменште файл і повторіть.',
  ],
  'На сервере закончилось место. Ваши изменения остались на устройстве.': [
    'The server is out of space. Your changes are still on this device.',
    'На сервері закінчилося місце. Ваші зміни залишилися на пристрої.',
  ],
  'Вход обновился. Обновите страницу и повторите действие.': [
    'You’ve signed in again since. Reload the page and try again.',
    'Вхід оновився. Оновіть сторінку й повторіть дію.',
  ],
  'Вы вошли в другой аккаунт. Обновите страницу и повторите действие.': [
    'You’re signed in to another account. Reload the page and try again.',
    'Ви увійшли в інший акаунт. Оновіть сторінку й повторіть дію.',
  ],
  'Войдите в аккаунт, чтобы продолжить.': ['Sign in to continue.', 'Увійдіть в акаунт, щоб продовжити.'],
  'Этот способ входа на сервере не настроен. Войдите по почте.': [
    'This way to sign in isn’t set up on the server. Sign in with email.',
    'Цей спосіб входу на сервері не налаштовано. Увійдіть поштою.',
  ],

  'В облаке уже другая версия. Обновите список и повторите действие.': [
    'The cloud already has another version. Refresh the list and try again.',
    'У хмарі вже інша версія. Оновіть список і повторіть дію.',
  ],
  'Дизайн не найден. Обновите список.': [
    'The design wasn’t found. Refresh the list.',
    'Дизайн не знайдено. Оновіть список.',
  ],
  'В облаке может быть до 100 дизайнов. Удалите ненужные и повторите.': [
    'The cloud holds up to 100 designs. Delete some and try again.',
    'У хмарі може бути до 100 дизайнів. Видаліть непотрібні й повторіть.',
  ],
  'Выберите файл дизайна .fig.': ['Choose a .fig design file.', 'Виберіть файл дизайну .fig.'],
  'Для облака нужен файл до 6 МиБ.': ['The cloud takes files of up to 6 MiB.', 'Для хмари потрібен файл до 6 МіБ.'],
  'Название дизайна должно содержать от 1 до 140 символов.': [
    'A design’s name needs 1 to 140 characters.',
    'Назва дизайну має містити від 1 до 140 символів.',
  ],

  'Публикация не найдена.': ['The publication wasn’t found.', 'Публікацію не знайдено.'],
  'Снять публикацию может только её автор.': [
    'Only its creator can take this publication down.',
    'Зняти публікацію може лише її автор.',
  ],
  'Примите правила комьюнити и повторите.': [
    'Accept the community rules and try again.',
    'Прийміть правила ком’юніті й повторіть.',
  ],
  'Проекта ещё нет в облаке. Сохраните его и повторите.': [
    'The project isn’t in the cloud yet. Save it and try again.',
    'Проєкту ще немає в хмарі. Збережіть його й повторіть.',
  ],
  'В проекте есть данные, которые студия не может показать другим.': [
    'The project holds data that the studio can’t show to others.',
    'У проєкті є дані, які студія не може показати іншим.',
  ],
  'Проект слишком тяжёлый для показа другим. Уберите часть копий вложенных композиций.': [
    'The project is too heavy to show to others. Remove some copies of nested compositions.',
    'Проєкт надто важкий для показу іншим. Приберіть частину копій вкладених композицій.',
  ],
  'Сначала добавьте в проект фигуру или изображение.': [
    'Add a shape or an image to the project first.',
    'Спочатку додайте до проєкту фігуру або зображення.',
  ],
  'Назовите шаблон.': ['Name the template.', 'Назвіть шаблон.'],
  'Название может быть не длиннее 100 символов.': [
    'The name can have up to 100 characters.',
    'Назва може мати не більше 100 символів.',
  ],
  'Описание может быть не длиннее 1000 символов.': [
    'The description can have up to 1,000 characters.',
    'Опис може мати не більше 1000 символів.',
  ],
  'Ваша возрастная группа не допускает запуск этого плагина.': [
    'Your age group does not permit running this plugin.',
    'Ваша вікова група не дозволяє запуск цього плагіна.',
  ],
  'Не удалось прочитать пакет. Проверьте его название, описание и версию.': [
    'Couldn’t read the package. Check its name, description, and version.',
    'Не вдалося прочитати пакет. Перевірте його назву, опис і версію.',
  ],
  'Пакет больше 1 МБ.': ['The package is larger than 1 MB.', 'Пакет більший за 1 МБ.'],

  'Автор не найден.': ['The creator wasn’t found.', 'Автора не знайдено.'],
  'Себя заблокировать нельзя.': ['You can’t block yourself.', 'Себе заблокувати не можна.'],
  'Имя может быть не длиннее 64 символов.': [
    'The name can have up to 64 characters.',
    'Ім’я може мати не більше 64 символів.',
  ],
  'Описание может быть не длиннее 240 символов.': [
    'The description can have up to 240 characters.',
    'Опис може мати не більше 240 символів.',
  ],
};
