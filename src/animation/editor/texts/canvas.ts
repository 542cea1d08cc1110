import type { AreaTexts } from '#platform';

/** The canvas, how it is looked at, and what is drawn on it by hand. */
export default {
  'Эффекты рисуются слишком долго, поэтому холст их не показывает. Уменьшите их силу или масштаб слоя либо выключите лишние.':
    {
      en: 'The effects take too long to draw, so the canvas doesn’t show them. Make them weaker, scale the layer down, or turn some off.',
      uk: 'Ефекти малюються надто довго, тому полотно їх не показує. Зменште їхню силу чи масштаб шару або вимкніть зайві.',
    },
  'Всё равно показать': { en: 'Show it anyway', uk: 'Усе одно показати' },
  'Холст анимации': { en: 'Animation canvas', uk: 'Полотно анімації' },
  'Content Area': { ru: 'Здесь появится анимация', uk: 'Тут з’явиться анімація' },
  'Добавьте первую фигуру': { en: 'Add your first shape', uk: 'Додайте першу фігуру' },
  'Импорт…': { en: 'Importing…', uk: 'Імпорт…' },
  'Добавить SVG или изображение в композицию': {
    en: 'Add an SVG or an image to the composition',
    uk: 'Додати SVG або зображення до композиції',
  },

  'Изменить размер за сторону': { en: 'Resize by the side', uk: 'Змінити розмір за бік' },

  'Вид и привязки': { en: 'View and snapping', uk: 'Вигляд і прив’язки' },
  Композиция: { en: 'Composition', uk: 'Композиція' },
  'Показать композицию целиком': { en: 'Show the whole composition', uk: 'Показати композицію цілком' },
  'Масштаб вида': { en: 'View zoom', uk: 'Масштаб вигляду' },
  'Колесо — масштаб; Shift+колесо — прокрутка; Пробел + перетаскивание или средняя кнопка — перемещение вида.': {
    en: 'Wheel to zoom; Shift+wheel to scroll; Space+drag or the middle button to move the view.',
    uk: 'Коліщатко — масштаб; Shift+коліщатко — прокручування; Пробіл + перетягування або середня кнопка — переміщення вигляду.',
  },
  'Перемещать вид': { en: 'Move the view', uk: 'Переміщувати вигляд' },
  Вид: { en: 'View', uk: 'Вигляд' },
  'Показать всё содержимое': { en: 'Zoom to fit', uk: 'Показати весь вміст' },
  'Перейти к выделенному': { en: 'Zoom to selection', uk: 'Перейти до виділеного' },
  Направляющие: { en: 'Snap to guides', uk: 'Прив’язка до напрямних' },
  Пиксели: { en: 'Snap to pixels', uk: 'Прив’язка до пікселів' },
  'Alt временно отключает привязки': { en: 'Hold Alt to turn snapping off', uk: 'Alt тимчасово вимикає прив’язки' },

  'Рисуйте пальцем · каждый штрих — вектор': {
    en: 'Draw with your finger · every stroke is a vector',
    uk: 'Малюйте пальцем · кожен штрих — вектор',
  },
  Готово: { en: 'Done', uk: 'Готово' },
  'Касание — точка · потяните — кривая. Свободный рисунок: Фигуры → От руки': {
    en: 'Tap for a point · drag for a curve. To draw freely: Shapes → Freehand',
    uk: 'Дотик — точка · потягніть — крива. Вільний малюнок: Фігури → Від руки',
  },
  Линия: { en: 'Line', uk: 'Лінія' },
  Замкнуть: { en: 'Close path', uk: 'Замкнути' },
  'Отменить рисование': { en: 'Cancel drawing', uk: 'Скасувати малювання' },
  'Рисунок {v0}': { en: 'Drawing {v0}', uk: 'Малюнок {v0}' },
  'Контур {v0}': { en: 'Path {v0}', uk: 'Контур {v0}' },
  'Для замкнутой фигуры нужно не меньше трёх точек': {
    en: 'A closed shape needs at least three points',
    uk: 'Для замкненої фігури потрібно щонайменше три точки',
  },
  'Добавьте хотя бы две точки': { en: 'Add at least two points', uk: 'Додайте хоча б дві точки' },
  'В проекте может быть до 200 слоёв': {
    en: 'A project can have up to 200 layers',
    uk: 'У проєкті може бути до 200 шарів',
  },

  'Выберите фигуру для редактирования точек': {
    en: 'Select a shape to edit its points',
    uk: 'Виберіть фігуру, щоб редагувати точки',
  },
  'Разблокируйте слой для редактирования точек': {
    en: 'Unlock the layer to edit its points',
    uk: 'Розблокуйте шар, щоб редагувати точки',
  },
  'Этот SVG сохранён целиком. Анимируйте положение, размер, поворот и прозрачность слоя.': {
    en: 'This SVG is kept whole. Animate the layer’s position, size, rotation and opacity.',
    uk: 'Цей SVG збережено цілком. Анімуйте положення, розмір, поворот і непрозорість шару.',
  },
  'У фигуры есть ключи скругления. Для редактирования контура сначала удалите эту анимацию.': {
    en: 'The shape’s corner radius has keyframes. Delete that animation before you edit the outline.',
    uk: 'Фігура має ключі заокруглення. Щоб редагувати контур, спершу видаліть цю анімацію.',
  },
  'В контуре должно остаться достаточно точек': {
    en: 'The path must keep enough points',
    uk: 'У контурі має залишитися достатньо точок',
  },
} satisfies AreaTexts;
