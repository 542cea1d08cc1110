import type { AreaTexts } from '#platform';

/** What the sheet for After Effects projects says. */
export const afterEffectsTexts: AreaTexts = {
  'Импорт After Effects': ['After Effects import', 'Імпорт After Effects'],
  КБ: ['KB', 'КБ'],
  'Файл обрабатывается на устройстве. Исходный .aep не изменяется.': [
    'The file is read on this device. Your .aep stays as it is.',
    'Файл обробляється на пристрої. Вихідний .aep не змінюється.',
  ],
  'Это перенос совместимых 2D-слоёв и ключей, а не полный движок After Effects. Неподдерживаемые элементы указаны в отчёте.':
    [
      'Matching 2D layers and their keys come over. The report lists what can’t.',
      'Переносяться сумісні 2D-шари з ключами. Непідтримувані елементи вказано у звіті.',
    ],
  Композиция: ['Composition', 'Композиція'],
  'Чтение проекта After Effects…': ['Reading the After Effects project…', 'Читаємо проєкт After Effects…'],
  'Не удалось подготовить импорт. Скачайте отчёт с техническими подробностями.': {
    ru: 'Файл не читается: он повреждён, слишком сложный или создан не в After Effects. Подробности в отчёте.',
    en: 'The file can’t be read: it’s damaged, too complex or not made in After Effects. The report says more.',
    uk: 'Файл не читається: він пошкоджений, надто складний або створений не в After Effects. Подробиці у звіті.',
  },
  Слои: ['Layers', 'Шари'],
  'Эту композицию пока нельзя перенести без потерь. Проект не будет создан.': [
    'This composition can’t come over without losses yet. No project will be created.',
    'Цю композицію поки не можна перенести без втрат. Проєкт не буде створено.',
  ],
  'В файле не найдены композиции для переноса.': [
    'The file has no compositions to bring over.',
    'У файлі немає композицій для перенесення.',
  ],
  'Отчёт совместимости': ['Compatibility report', 'Звіт сумісності'],
  'Требует поддержки': ['Not supported yet', 'Ще не підтримується'],
  'Особенность переноса': ['Good to know', 'Особливість перенесення'],
  'Особенность исходного проекта': ['Something in the source project', 'Особливість вихідного проєкту'],
  'Технические подробности': ['Technical details', 'Технічні подробиці'],
  'Полный список сохранится в скачанном отчёте.': [
    'The downloaded report has the full list.',
    'Повний список буде в завантаженому звіті.',
  ],
  'Скачать отчёт': ['Download report', 'Завантажити звіт'],
  'Создать проект из AEP': ['Create project from AEP', 'Створити проєкт з AEP'],

  'Нет соответствия в каталоге Vux.': ['The studio has no matching effect.', 'У студії немає відповідного ефекту.'],
  'Не удалось прочитать параметр {name}': [
    'Couldn’t read the parameter {name}',
    'Не вдалося прочитати параметр {name}',
  ],
  'Неподдерживаемая настройка или анимация {name}': [
    'Unsupported setting or animation of {name}',
    'Непідтримуване налаштування або анімація {name}',
  ],
  'Неподдерживаемая анимация параметра {name}': [
    'Unsupported animation of the parameter {name}',
    'Непідтримувана анімація параметра {name}',
  ],
  'Нужен статичный непрозрачный цвет {name}': [
    'The color {name} must be opaque and not animated',
    'Колір {name} має бути непрозорим і без анімації',
  ],
  'Неподдерживаемый параметр {name}': ['Unsupported parameter {name}', 'Непідтримуваний параметр {name}'],
  'Не удалось определить размеры слоя для точек градиента.': [
    'The gradient’s points need a layer with a size.',
    'Точкам градієнта потрібен шар із розмірами.',
  ],
};
