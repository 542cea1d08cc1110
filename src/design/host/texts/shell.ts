import type { AreaTexts } from '#platform';

/** The design editor’s frame: what stands around the canvas. */
export default {
  'Редактор дизайна': { en: 'Design editor', uk: 'Редактор дизайну' },
  'Холст дизайна': { en: 'Design canvas', uk: 'Полотно дизайну' },
  'Текст на холсте': { en: 'Text on the canvas', uk: 'Текст на полотні' },
  'Добавлено: {name}': { en: 'Added: {name}', uk: 'Додано: {name}' },
  Удалено: { en: 'Deleted', uk: 'Видалено' },
  Отменено: { en: 'Undone', uk: 'Скасовано' },
  Возвращено: { en: 'Redone', uk: 'Повернуто' },
  'Назад к дизайнам': { en: 'Back to designs', uk: 'Назад до дизайнів' },
  'Название дизайна': { en: 'Design name', uk: 'Назва дизайну' },
  'Без названия': { en: 'Untitled', uk: 'Без назви' },
  Сохранено: { en: 'Saved', uk: 'Збережено' },
  'Есть изменения': { en: 'Unsaved changes', uk: 'Є зміни' },
  'Сохранение…': { en: 'Saving…', uk: 'Збереження…' },
  'Ошибка сохранения': { en: 'Couldn’t save', uk: 'Помилка збереження' },
  'Экспорт .fig': { en: 'Export .fig', uk: 'Експорт .fig' },
  Анимировать: { en: 'Animate', uk: 'Анімувати' },
  'Не удалось открыть холст': { en: 'Couldn’t open the canvas', uk: 'Не вдалося відкрити полотно' },
  'Не удалось сохранить дизайн. Повторите сохранение, не закрывая документ.': {
    en: 'Couldn’t save the design. Save it again before you close it.',
    uk: 'Не вдалося зберегти дизайн. Повторіть збереження, не закриваючи документ.',
  },
  'Не удалось выполнить действие': { en: 'Something went wrong', uk: 'Не вдалося виконати дію' },
  'Файл записан целиком, но студия его не откроет. {v0}': {
    en: 'The file has everything, but the studio can’t open it. {v0}',
    uk: 'Файл записано повністю, але студія його не відкриє. {v0}',
  },
  'Повторить сохранение': { en: 'Save again', uk: 'Повторити збереження' },
  'Повторить действие': { en: 'Redo', uk: 'Повторити дію' },
  'Особенности импортированного файла': {
    en: 'Notes on the imported file',
    uk: 'Особливості імпортованого файлу',
  },
  'Открываем дизайн…': { en: 'Opening the design…', uk: 'Відкриваємо дизайн…' },
  'Холст пуст, пока видеокарта недоступна. Он вернётся сам, дизайн цел.': {
    en: 'The canvas is empty while the graphics card is away. It comes back automatically; your design is safe.',
    uk: 'Полотно порожнє, поки відеокарта недоступна. Воно повернеться саме, дизайн цілий.',
  },
  Слои: { en: 'Layers', uk: 'Шари' },
  Страница: { en: 'Page', uk: 'Сторінка' },
  Отступ: { en: 'Padding', uk: 'Відступ' },
  'Закрыть панель': { en: 'Close panel', uk: 'Закрити панель' },
  'Панели дизайна': { en: 'Design panels', uk: 'Панелі дизайну' },
  'Найти слой': { en: 'Find a layer', uk: 'Знайти шар' },
  'Слои не найдены': { en: 'No layers found', uk: 'Шари не знайдено' },
  'Раскрыть слой': { en: 'Open layer', uk: 'Розкрити шар' },
  'Меню дизайна': { en: 'Design menu', uk: 'Меню дизайну' },
  Вид: { en: 'View', uk: 'Вигляд' },
  Экспорт: { en: 'Export', uk: 'Експорт' },
  Привязки: { en: 'Snapping', uk: 'Прив’язки' },
  'Пиксельная сетка': { en: 'Pixel grid', uk: 'Піксельна сітка' },
  'Границы и центры объектов': { en: 'Edges and centers of layers', uk: 'Межі та центри об’єктів' },
  'Shift — пропорции и несколько объектов; пробел — перемещение вида.': {
    en: 'Shift keeps proportions and selects several; space moves the view.',
    uk: 'Shift — пропорції та кілька об’єктів; пробіл — переміщення вигляду.',
  },
  'Начните с фрейма': { en: 'Start with a frame', uk: 'Почніть із фрейма' },
  'Нарисуйте рабочую область на холсте или создайте фрейм готового размера.': {
    en: 'Draw your working area on the canvas, or make a frame of a ready size.',
    uk: 'Намалюйте робочу область на полотні або створіть фрейм готового розміру.',
  },
  'Создать фрейм 512 × 512': { en: 'Make a frame of 512 × 512', uk: 'Створити фрейм 512 × 512' },
  Уменьшить: { en: 'Zoom out', uk: 'Зменшити' },
  Увеличить: { en: 'Zoom in', uk: 'Збільшити' },
  'Вместить всё': { en: 'Zoom to fit', uk: 'Вмістити все' },
  'Перейти к выделенному': { en: 'Zoom to selection', uk: 'Перейти до виділеного' },

  'Страница дизайна не найдена.': { en: 'The design page wasn’t found.', uk: 'Сторінку дизайну не знайдено.' },
  'Добавьте объекты на страницу или выделите нужный фрейм.': {
    en: 'Add something to the page, or select the frame that you need.',
    uk: 'Додайте об’єкти на сторінку або виділіть потрібний фрейм.',
  },
  'В анимацию вошло только выделенное. Чтобы анимировать весь фрейм, выделите его.': {
    en: 'Only the selection came along. To animate the whole frame, select it.',
    uk: 'До анімації увійшло лише виділене. Щоб анімувати весь фрейм, виділіть його.',
  },
  'Часть слоёв стала картинками: их можно двигать, но не править внутри.': {
    en: 'Some layers became pictures: they can be moved, but not edited inside.',
    uk: 'Частина шарів стала картинками: їх можна рухати, але не редагувати всередині.',
  },
  'Здесь браузер не копирует картинки. Выберите в меню «Экспорт PNG».': {
    en: 'The browser can’t copy pictures here. Choose “Export PNG” in the menu.',
    uk: 'Тут браузер не копіює картинки. Виберіть у меню «Експорт PNG».',
  },
  'В выбранных объектах нет видимого содержимого.': {
    en: 'Nothing in the selection is visible.',
    uk: 'У вибраних об’єктах немає видимого вмісту.',
  },
  'Для анимации здесь слишком много деталей. Выделите отдельный фрейм или меньше слоёв.': {
    en: 'There is too much detail here for an animation. Select a single frame or fewer layers.',
    uk: 'Для анімації тут забагато деталей. Виділіть окремий фрейм або менше шарів.',
  },
  'Текст «{v0}» слишком длинный для анимации. Разделите его на несколько.': {
    en: 'The text “{v0}” is too long for an animation. Split it into several.',
    uk: 'Текст «{v0}» задовгий для анімації. Розділіть його на кілька.',
  },
  'Слой «{v0}» слишком подробный для анимации. Упростите его.': {
    en: 'The layer “{v0}” has too much detail for an animation. Simplify it.',
    uk: 'Шар «{v0}» занадто детальний для анімації. Спростіть його.',
  },
  'Слои выходят далеко за края «{v0}», а анимация вмещает до 4096 × 4096 px. Включите «Обрезать содержимое» или подвиньте их.':
    {
      en: 'Layers reach far beyond “{v0}”, and an animation holds up to 4096 × 4096 px. Turn on “Clip content” or move them.',
      uk: 'Шари виходять далеко за краї «{v0}», а анімація вміщує до 4096 × 4096 px. Увімкніть «Обрізати вміст» або посуньте їх.',
    },
  'У слоя «{v0}» режим наложения, поэтому он стал одной картинкой с тем, что под ним.': {
    en: 'The layer “{v0}” has a blend mode, so it became one picture with what lies below it.',
    uk: 'Шар «{v0}» має режим накладання, тому став однією картинкою з тим, що під ним.',
  },
  'Для анимации выберите фрейм размером до 4096 × 4096 px.': {
    en: 'For an animation select a frame of up to 4096 × 4096 px.',
    uk: 'Для анімації виберіть фрейм розміром до 4096 × 4096 px.',
  },
  'Не удалось перенести видимые объекты в анимацию.': {
    en: 'Couldn’t turn the visible layers into an animation.',
    uk: 'Не вдалося перенести видимі об’єкти в анімацію.',
  },
  'Касание — точка · потяните — кривая': {
    en: 'Tap for a point · drag for a curve',
    uk: 'Дотик — точка · потягніть — крива',
  },
  'Закончить линию': { en: 'End the line', uk: 'Закінчити лінію' },
  Замкнуть: { en: 'Close path', uk: 'Замкнути' },
  'Отменить рисование': { en: 'Cancel drawing', uk: 'Скасувати малювання' },
  'Рисуйте мышью или пальцем': { en: 'Draw with the mouse or a finger', uk: 'Малюйте мишею або пальцем' },
  'Протяните на холсте или нажмите Enter': {
    en: 'Drag on the canvas, or press Enter',
    uk: 'Протягніть на полотні або натисніть Enter',
  },
  'Пером и карандашом рисуют мышью или пальцем.': {
    en: 'The pen and the pencil take a mouse or a finger.',
    uk: 'Пером і олівцем малюють мишею або пальцем.',
  },
  'Редактор ещё занят. Перетащите файлы снова, когда он закончит.': {
    en: 'The editor is still busy. Drop the files again when it’s done.',
    uk: 'Редактор ще зайнятий. Перетягніть файли знову, коли він закінчить.',
  },
} satisfies AreaTexts;
