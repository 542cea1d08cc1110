import type { AreaTexts } from '#platform';

/** What the sheet for After Effects projects says. */
export default {
  'Импорт After Effects': { en: 'After Effects import', uk: 'Імпорт After Effects' },
  КБ: { en: 'KB', uk: 'КБ' },
  'Файл обрабатывается на устройстве. Исходный .aep не изменяется.': {
    en: 'The file is read on this device. Your .aep stays as it is.',
    uk: 'Файл обробляється на пристрої. Початковий файл .aep не змінюється.',
  },
  'Это перенос совместимых 2D-слоёв и ключей, а не полный движок After Effects. Неподдерживаемые элементы указаны в отчёте.':
    {
      ru: 'Переносятся фигуры, сплошные слои, вложенные композиции, ключи и эффекты, которые есть в студии. Чего нельзя перенести, назовёт отчёт.',
      en: 'Shapes, solids, nested compositions, keyframes and the effects that the studio has can be imported. The report names what can’t.',
      uk: 'Переносяться фігури, суцільні шари, вкладені композиції, ключі та ефекти, які є в студії. Чого не можна перенести, назве звіт.',
    },
  Композиция: { en: 'Composition', uk: 'Композиція' },
  'Чтение проекта After Effects…': { en: 'Reading the After Effects project…', uk: 'Читаємо проєкт After Effects…' },
  'Не удалось подготовить импорт. Скачайте отчёт с техническими подробностями.': {
    ru: 'Файл не читается: он повреждён, слишком сложный или создан не в After Effects. Подробности в отчёте.',
    en: 'The file can’t be read: it’s damaged, too complex or not made in After Effects. The report says more.',
    uk: 'Файл не читається: він пошкоджений, надто складний або створений не в After Effects. Подробиці у звіті.',
  },
  Слои: { en: 'Layers', uk: 'Шари' },
  'Эту композицию пока нельзя перенести без потерь. Проект не будет создан.': {
    ru: 'Эту композицию пока нельзя перенести без потерь. Сохраните её в After Effects как MP4 и добавьте в анимацию через «Импорт клипа».',
    en: 'This composition can’t be imported without losses yet. Render it as an MP4 in After Effects, and add that to an animation with “Import clip”.',
    uk: 'Цю композицію поки що не можна перенести без втрат. Збережіть її в After Effects як MP4 і додайте в анімацію через «Імпорт кліпу».',
  },
  'В файле не найдены композиции для переноса.': {
    en: 'The file has no compositions to import.',
    uk: 'У файлі немає композицій для перенесення.',
  },
  'Отчёт совместимости': { en: 'Compatibility report', uk: 'Звіт сумісності' },
  'Требует поддержки': { en: 'Not supported yet', uk: 'Ще не підтримується' },
  'Особенность переноса': { en: 'Good to know', uk: 'Особливість перенесення' },
  'Особенность исходного проекта': { en: 'Something in the source project', uk: 'Особливість початкового проєкту' },
  'Технические подробности': { en: 'Technical details', uk: 'Технічні подробиці' },
  'Полный список сохранится в скачанном отчёте.': {
    en: 'The downloaded report has the full list.',
    uk: 'Повний список буде в завантаженому звіті.',
  },
  'Скачать отчёт': { en: 'Download report', uk: 'Завантажити звіт' },
  'Создать проект из AEP': { en: 'Create project from AEP', uk: 'Створити проєкт з AEP' },

  'Нет соответствия в каталоге Vux.': {
    ru: 'В студии нет похожего эффекта.',
    en: 'The studio has no matching effect.',
    uk: 'У студії немає відповідного ефекту.',
  },
  'Не удалось прочитать параметр {name}': {
    en: 'Couldn’t read the parameter {name}',
    uk: 'Не вдалося прочитати параметр {name}',
  },
  'Файл описывает иначе, чем студия, параметр {name}': {
    en: 'The file describes this parameter otherwise than the studio: {name}',
    uk: 'Файл описує інакше, ніж студія, параметр {name}',
  },
  'Неподдерживаемая настройка или анимация {name}': {
    en: 'Unsupported setting or animation of {name}',
    uk: 'Непідтримуване налаштування або анімація {name}',
  },
  'Неподдерживаемая анимация параметра {name}': {
    en: 'Unsupported animation of the parameter {name}',
    uk: 'Непідтримувана анімація параметра {name}',
  },
  'Нужен статичный непрозрачный цвет {name}': {
    en: 'The color {name} must be opaque and not animated',
    uk: 'Колір {name} має бути непрозорим і без анімації',
  },
  'Неподдерживаемый параметр {name}': { en: 'Unsupported parameter {name}', uk: 'Непідтримуваний параметр {name}' },
  'Не удалось определить размеры слоя для точек градиента.': {
    en: 'The gradient’s points need a layer with a size.',
    uk: 'Точкам градієнта потрібен шар із розмірами.',
  },
} satisfies AreaTexts;
