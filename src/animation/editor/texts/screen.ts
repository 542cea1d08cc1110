import type { AreaTexts } from '#platform';

/** The editor's frame: header, playback, dock and the sheets above them. */
export default {
  'Плагины редактора': { en: 'Editor plugins', uk: 'Плагіни редактора' },
  Дополнения: { en: 'Add-ons', uk: 'Доповнення' },
  'Установленные фигуры, эффекты и пресеты': {
    en: 'Installed shapes, effects and presets',
    uk: 'Встановлені фігури, ефекти та пресети',
  },
  'Меню проекта': { en: 'Project menu', uk: 'Меню проєкту' },
  'Управление слоями': { en: 'Manage layers', uk: 'Керування шарами' },
  'Путь композиции': { en: 'Composition path', uk: 'Шлях композиції' },
  'Main composition': { ru: 'Главная', en: 'Main', uk: 'Головна' },
  'Назад к родительской композиции': { en: 'Back to the parent composition', uk: 'Назад до батьківської композиції' },
  'Монтаж анимации': { en: 'Animation workbench', uk: 'Монтаж анімації' },
  Эффекты: { en: 'Effects', uk: 'Ефекти' },
  'Вернуться к таймлайну': { en: 'Back to the timeline', uk: 'Повернутися до таймлайна' },
  'Высота таймлайна': { en: 'Timeline height', uk: 'Висота таймлайна' },
  'Потяните, чтобы изменить высоту таймлайна. Двойной клик — сброс.': {
    en: 'Drag to change the timeline’s height. Double-click to reset it.',
    uk: 'Потягніть, щоб змінити висоту таймлайна. Подвійний клік — скидання.',
  },

  'Воспроизведение анимации': { en: 'Animation playback', uk: 'Відтворення анімації' },
  Воспроизвести: { en: 'Play', uk: 'Відтворити' },
  Пауза: { en: 'Pause', uk: 'Пауза' },
  Повторять: { en: 'Loop', uk: 'Повторювати' },
  'Развернуть холст': { en: 'Expand canvas', uk: 'Розгорнути полотно' },
  'Обычный размер холста': { en: 'Normal canvas size', uk: 'Звичайний розмір полотна' },

  'Инструменты редактора': { en: 'Editor tools', uk: 'Інструменти редактора' },
  Shapes: { ru: 'Фигуры', uk: 'Фігури' },
  Pen: { ru: 'Перо', uk: 'Перо' },
  Effects: { ru: 'Эффекты', uk: 'Ефекти' },
  'Быстрые настройки': { en: 'Quick settings', uk: 'Швидкі налаштування' },

  'Рабочее пространство': { en: 'Workspace', uk: 'Робочий простір' },
  'Скорость прокрутки кадров': { en: 'Scrubbing speed', uk: 'Швидкість прокручування кадрів' },
  'Меньше — точнее. Больше — быстрее перемещение по времени.': {
    en: 'Lower is more precise. Higher moves through time faster.',
    uk: 'Менше — точніше. Більше — швидше переміщення в часі.',
  },
  'Расположение панелей': { en: 'Panel layout', uk: 'Розташування панелей' },
  'Автоматически по размеру окна': { en: 'Automatic, by window size', uk: 'Автоматично за розміром вікна' },
  'Таймлайн под холстом': { en: 'Timeline below the canvas', uk: 'Таймлайн під полотном' },
  'Полный экран': { en: 'Full screen', uk: 'Повний екран' },
  'Выйти из полного экрана': { en: 'Exit full screen', uk: 'Вийти з повного екрана' },
  'Не удалось включить полный экран. Попробуйте системное меню окна.': {
    en: 'Couldn’t enter full screen. Try the window’s system menu.',
    uk: 'Не вдалося ввімкнути повний екран. Спробуйте системне меню вікна.',
  },
  'Проведите по шкале времени, чтобы сменить кадр. Разведите два пальца для точности. Выберите ключ касанием, затем потяните его.':
    {
      en: 'Drag along the time ruler to change the frame. Spread two fingers for precision. Tap a keyframe to select it, then drag it.',
      uk: 'Проведіть по шкалі часу, щоб змінити кадр. Розведіть два пальці для точності. Виберіть ключ дотиком, а потім потягніть його.',
    },
  'Сбросить настройки рабочего пространства': {
    en: 'Reset workspace settings',
    uk: 'Скинути налаштування робочого простору',
  },

  'Добавить в проект': { en: 'Add to project', uk: 'Додати до проєкту' },
  'Быстро добавить': { en: 'Quick add', uk: 'Швидко додати' },
  Фигура: { en: 'Shape', uk: 'Фігура' },
  'Анимация Telegram / Lottie': { en: 'Telegram / Lottie animation', uk: 'Анімація Telegram / Lottie' },
  'Импорт изображений': { en: 'Import images', uk: 'Імпорт зображень' },
  'Импорт клипа': { en: 'Import clip', uk: 'Імпорт кліпу' },
  'Короткое видео или последовательность кадров': {
    en: 'A short video or an image sequence',
    uk: 'Коротке відео або послідовність кадрів',
  },
  'Заменить изображение': { en: 'Replace image', uk: 'Замінити зображення' },
  'Сохранить ширину, эффекты и ключи слоя': {
    en: 'Keeps the layer’s width, effects and keyframes',
    uk: 'Зберегти ширину, ефекти й ключі шару',
  },
  'SVG или проект': { en: 'SVG or project', uk: 'SVG або проєкт' },
  'Векторный файл или сохранённая анимация': {
    en: 'A vector file or a saved animation',
    uk: 'Векторний файл або збережена анімація',
  },
} satisfies AreaTexts;
