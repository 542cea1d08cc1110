import type { AreaTexts } from '#platform';

/** UI kits: why one is refused, and what people read on their screen. */
export default {
  'Некоторые эффекты, изображения или градиенты обводки могут отличаться в дизайне. Исходный набор сохранён.': {
    en: 'Some effects, images or stroke gradients may look different in the design. The kit itself is kept.',
    uk: 'Деякі ефекти, зображення або градієнти обведення можуть відрізнятися в дизайні. Вихідний набір збережено.',
  },
  'В дизайн перенесён начальный кадр компонентов. Ключи анимации остаются в исходном наборе.': {
    en: 'The design shows the first frame of the components. Their keyframes stay in the kit.',
    uk: 'У дизайн перенесено початковий кадр компонентів. Ключі анімації залишаються у вихідному наборі.',
  },
  'Не удалось перенести компонент UI Kit в дизайн.': {
    en: 'Couldn’t bring a component of the UI kit into the design.',
    uk: 'Не вдалося перенести компонент UI Kit у дизайн.',
  },
  'UI Kit превышает 4 МБ. Разделите его на несколько наборов.': {
    en: 'The UI kit is larger than 4 MB. Split it into several kits.',
    uk: 'UI Kit більший за 4 МБ. Поділіть його на кілька наборів.',
  },
  'Не удалось прочитать JSON UI Kit.': {
    en: 'Couldn’t read the UI kit’s JSON.',
    uk: 'Не вдалося прочитати JSON UI Kit.',
  },
  'Некорректный UI Kit (.vuxkit.json). Нужны только векторные проекты Frestovane.': {
    en: 'Invalid UI kit (.vuxkit.json). It can hold only vector projects made for Frestovane.',
    uk: 'Некоректний UI Kit (.vuxkit.json). Потрібні лише векторні проєкти Frestovane.',
  },
  'В UI Kit должно быть от 1 до 64 компонентов.': {
    en: 'A UI kit has 1 to 64 components.',
    uk: 'В UI Kit має бути від 1 до 64 компонентів.',
  },
  'В UI Kit может быть не более 500 слоёв суммарно.': {
    en: 'A UI kit can have up to 500 layers in all.',
    uk: 'В UI Kit може бути не більше 500 шарів загалом.',
  },
  'В UI Kit может быть не более 50 000 узлов суммарно.': {
    en: 'A UI kit can have up to 50,000 points in all.',
    uk: 'В UI Kit може бути не більше 50 000 вузлів загалом.',
  },
  'Выберите существующие компоненты UI Kit без повторов.': {
    en: 'Select components that the UI kit has, each once.',
    uk: 'Виберіть наявні компоненти UI Kit без повторів.',
  },
  'Для вставки выберите время до конца композиции.': {
    en: 'To insert components, go to a moment before the composition ends.',
    uk: 'Для вставлення виберіть час до кінця композиції.',
  },
  'После вставки получится больше 200 слоёв. Выберите меньше компонентов.': {
    en: 'The project would have more than 200 layers. Select fewer components.',
    uk: 'Після вставлення буде понад 200 шарів. Виберіть менше компонентів.',
  },
  'Библиотека UI Kits доступна в приложении или браузере.': {
    en: 'The library of UI kits works in the app or in a browser.',
    uk: 'Бібліотека UI Kits доступна в застосунку або браузері.',
  },
  'Не удалось сохранить UI Kit на устройстве.': {
    en: 'Couldn’t save the UI kit on this device.',
    uk: 'Не вдалося зберегти UI Kit на пристрої.',
  },
  'UI Kit не найден в библиотеке.': {
    en: 'The UI kit isn’t in the library.',
    uk: 'UI Kit не знайдено в бібліотеці.',
  },
  'Не удалось прочитать UI Kit на устройстве.': {
    en: 'Couldn’t read the UI kit on this device.',
    uk: 'Не вдалося прочитати UI Kit на пристрої.',
  },
  'Не удалось сохранить закладку UI Kit.': {
    en: 'Couldn’t save the UI kit’s bookmark.',
    uk: 'Не вдалося зберегти закладку UI Kit.',
  },
  'Не удалось удалить UI Kit.': { en: 'Couldn’t delete the UI kit.', uk: 'Не вдалося видалити UI Kit.' },
  'Некорректное описание файла дизайна UI Kit.': {
    en: 'The description of the UI kit’s design file is invalid.',
    uk: 'Некоректний опис файлу дизайну UI Kit.',
  },
  'Файл дизайна UI Kit повреждён. Повторите загрузку.': {
    en: 'The UI kit’s design file is damaged. Download it again.',
    uk: 'Файл дизайну UI Kit пошкоджено. Завантажте його ще раз.',
  },
  'Файл дизайна недоступен. Обновите комьюнити.': {
    en: 'The design file isn’t available. Refresh the community.',
    uk: 'Файл дизайну недоступний. Оновіть ком’юніті.',
  },
  'Открытие набора отменено.': { en: 'Opening the kit was canceled.', uk: 'Відкриття набору скасовано.' },
  'Набор вместе с файлом .fig слишком большой. Разделите дизайн на несколько наборов.': {
    en: 'The kit is too large together with its .fig file. Split the design into several kits.',
    uk: 'Набір разом із файлом .fig завеликий. Поділіть дизайн на кілька наборів.',
  },
} satisfies AreaTexts;
