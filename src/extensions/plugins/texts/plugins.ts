import type { AreaTexts } from '#platform';

/** What plugins are called, and why one of them is refused or stopped. */
export default {
  'Новая команда редактора: создать восемь копий выбранного слоя по окружности. Каждый слой остаётся редактируемым.': {
    en: 'A new command for the editor: eight copies of the selected layer in a circle. Each stays editable.',
    uk: 'Нова команда редактора: створити вісім копій вибраного шару по колу. Кожен шар залишається редагованим.',
  },
  'Расположить по окружности': { en: 'Arrange in a circle', uk: 'Розташувати по колу' },
  'Новая команда редактора: сдвинуть ключи каждого следующего слоя на три кадра, создавая каскад.': {
    en: 'A new command for the editor: the keyframes of each layer begin three frames after the last, like a cascade.',
    uk: 'Нова команда редактора: зсунути ключі кожного наступного шару на три кадри, створюючи каскад.',
  },
  'Каскад ключей · 3 кадра': { en: 'Cascade of keyframes · 3 frames', uk: 'Каскад ключів · 3 кадри' },
  'Восемь слоёв добавлены. Отмена возвращает композицию целиком.': {
    en: 'Eight layers added. Undo brings the whole composition back.',
    uk: 'Вісім шарів додано. Скасування повертає композицію повністю.',
  },
  'Выберите незаблокированный слой.': { en: 'Select an unlocked layer.', uk: 'Виберіть незаблокований шар.' },
  'Увеличьте длительность: сдвинутые ключи выходят за композицию.': {
    en: 'Make the composition longer: the moved keyframes don’t fit into it.',
    uk: 'Збільште тривалість: зсунуті ключі виходять за композицію.',
  },
  встроенный: { en: 'built in', uk: 'вбудований' },
  'из комьюнити': { en: 'from the community', uk: 'зі спільноти' },
  'из файла': { en: 'from a file', uk: 'з файлу' },
  'строка {line}': { en: 'line {line}', uk: 'рядок {line}' },
  'Изолированный плагин': { en: 'Isolated plugin', uk: 'Ізольований плагін' },

  'Плагин больше 256 КБ.': { en: 'The plugin is larger than 256 KB.', uk: 'Плагін більший за 256 КБ.' },
  'Файл плагина — не JSON: {reason}': {
    en: 'The plugin’s file isn’t valid JSON: {reason}',
    uk: 'Файл плагіна — не JSON: {reason}',
  },
  'Выберите функциональный плагин .vuxextension.json с API версии 1.': {
    en: 'Choose a plugin for the editor (.vuxextension.json) with API version 1.',
    uk: 'Виберіть функціональний плагін .vuxextension.json з API версії 1.',
  },
  'Некорректные сведения о плагине.': {
    en: 'The plugin’s name, description, author or version isn’t valid.',
    uk: 'Некоректні відомості про плагін.',
  },
  'Некорректные команды плагина.': { en: 'The plugin’s commands aren’t valid.', uk: 'Некоректні команди плагіна.' },
  'Этот ID занят встроенным плагином. Задайте собственный ID.': {
    en: 'A built-in plugin has this ID. Choose one of your own.',
    uk: 'Цей ID зайнятий вбудованим плагіном. Задайте власний ID.',
  },
  'На устройстве может быть не более 32 собственных плагинов.': {
    en: 'A device can have up to 32 plugins of your own.',
    uk: 'На пристрої може бути не більше 32 власних плагінів.',
  },
  'Не удалось сохранить плагины на устройстве. Если на нём нет места, удалите ненужные.': {
    en: 'Your plugins could not be saved on this device. If it is full, delete those you don’t need.',
    uk: 'Не вдалося зберегти плагіни на пристрої. Якщо на ньому немає місця, видаліть непотрібні.',
  },
  'Плагин не найден.': { en: 'The plugin can’t be found.', uk: 'Плагін не знайдено.' },
  'Команда плагина не найдена.': { en: 'The plugin has no such command.', uk: 'Команду плагіна не знайдено.' },

  'Плагин остановлен.': { en: 'The plugin was stopped.', uk: 'Плагін зупинено.' },
  'Плагин остановлен. Изменения не применены.': {
    en: 'The plugin was stopped. Nothing was changed.',
    uk: 'Плагін зупинено. Зміни не застосовано.',
  },
  'Плагин остановлен после 5 секунд. Изменения не применены.': {
    en: 'The plugin was stopped after 5 seconds. Nothing was changed.',
    uk: 'Плагін зупинено після 5 секунд. Зміни не застосовано.',
  },
  'Ошибка плагина.': { en: 'The plugin failed.', uk: 'Помилка плагіна.' },
  'Ошибка команды плагина.': { en: 'The plugin’s command failed.', uk: 'Помилка команди плагіна.' },
  'Некорректное сообщение плагина.': {
    en: 'The plugin sent something that can’t be read.',
    uk: 'Некоректне повідомлення плагіна.',
  },
  'Неизвестное сообщение плагина.': {
    en: 'The plugin sent something unknown.',
    uk: 'Невідоме повідомлення плагіна.',
  },
  'Плагин превысил лимит запросов.': { en: 'The plugin asked too often.', uk: 'Плагін перевищив ліміт запитів.' },
  'Плагин превысил лимит сообщений.': {
    en: 'The plugin sent too many messages.',
    uk: 'Плагін перевищив ліміт повідомлень.',
  },
  'Плагин превысил лимит данных.': { en: 'The plugin sent too much.', uk: 'Плагін перевищив ліміт даних.' },
  'Лимит запросов API плагина.': { en: 'The plugin asked too often.', uk: 'Ліміт запитів API плагіна.' },
  'Результат плагина больше 2 МБ.': {
    en: 'The plugin’s result is larger than 2 MB.',
    uk: 'Результат плагіна більший за 2 МБ.',
  },
  'Эта версия WebView не поддерживает изолированные плагины.': {
    en: 'This browser can’t run isolated plugins.',
    uk: 'Ця версія WebView не підтримує ізольовані плагіни.',
  },
  'Плагин не зарегистрировал vux.onCommand.': {
    en: 'The plugin didn’t call vux.onCommand.',
    uk: 'Плагін не зареєстрував vux.onCommand.',
  },
  'Один обработчик onCommand.': {
    en: 'vux.onCommand takes one function, once.',
    uk: 'Один обробник onCommand.',
  },
  'Ожидайте все вызовы API через await.': {
    en: 'Wait for every call of the API with await.',
    uk: 'Очікуйте всі виклики API через await.',
  },
  'У плагинов нет доступа к сети.': {
    en: 'Plugins have no access to the network.',
    uk: 'Плагіни не мають доступу до мережі.',
  },
  'Неизвестный метод API плагина.': { en: 'The API has no such method.', uk: 'Невідомий метод API плагіна.' },
  'Некорректный текст.': { en: 'This isn’t text.', uk: 'Некоректний текст.' },

  'Некорректный список слоёв плагина.': {
    en: 'The plugin’s list of layers isn’t valid.',
    uk: 'Некоректний список шарів плагіна.',
  },
  'Плагин изменяет неизвестный параметр слоя.': {
    en: 'The plugin changes something of a layer that it may not change.',
    uk: 'Плагін змінює невідомий параметр шару.',
  },
  'Слой отсутствует или заблокирован.': {
    en: 'The layer is missing or locked.',
    uk: 'Шар відсутній або заблокований.',
  },
  'Некорректный новый слой.': { en: 'The new layer isn’t valid.', uk: 'Некоректний новий шар.' },
  'Плагин делает то, чего не может быть в проекте ({fault}).': {
    en: 'The plugin does something that a project can’t hold ({fault}).',
    uk: 'Плагін робить те, чого не може бути в проєкті ({fault}).',
  },
  'Неизвестная команда изменения документа.': {
    en: 'The composition can’t be changed in this way.',
    uk: 'Невідома команда зміни документа.',
  },
} satisfies AreaTexts;
