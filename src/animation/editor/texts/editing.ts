import type { AreaTexts } from '#platform';

/** What came of edits to layers and keys, and of saving. */
export default {
  'Слой «{name}» удалён со всеми ключами.': {
    en: 'The layer “{name}” was deleted with all its keys.',
    uk: 'Шар «{name}» видалено з усіма ключами.',
  },
  'Easy Ease применён': { en: 'Easy Ease applied', uk: 'Easy Ease застосовано' },
  'Hold переключён': { en: 'Hold toggled', uk: 'Hold перемкнено' },
  'Для ещё одной группы нет места: копия показывает ту же. Изменения внутри видны в обеих.': {
    en: 'There is no room for another group: the copy shows the same one. What changes inside shows in both.',
    uk: 'Для ще однієї групи немає місця: копія показує ту саму. Зміни всередині видно в обох.',
  },
  'Нет свободного места для ключей': { en: 'No free space for the keyframes', uk: 'Немає вільного місця для ключів' },
  'Не вставлены ключи, слой которых заблокирован или не в этой композиции: {v0}': {
    en: 'Keys not pasted because their layer is locked or not in this composition: {v0}',
    uk: 'Не вставлено ключів, шар яких заблоковано або він не в цій композиції: {v0}',
  },
  'Не вставлены ключи за концом композиции: {v0}': {
    en: 'Keyframes beyond the composition’s end, not pasted: {v0}',
    uk: 'Не вставлено ключі за кінцем композиції: {v0}',
  },
  'Обрезаны ключи до начала композиции: {v0}': {
    en: 'Keyframes before the composition’s start, cut off: {v0}',
    uk: 'Обрізано ключі до початку композиції: {v0}',
  },
  'Обрезаны ключи за концом композиции: {v0}': {
    en: 'Keyframes beyond the composition’s end, cut off: {v0}',
    uk: 'Обрізано ключі за кінцем композиції: {v0}',
  },
  'После ключа нет свободного кадра': {
    en: 'No free frame after the keyframe',
    uk: 'Після ключа немає вільного кадру',
  },

  'Только просмотр': { en: 'View only', uk: 'Лише перегляд' },
  'Не удалось применить изменения проекта.': {
    en: 'Couldn’t apply the changes to the project.',
    uk: 'Не вдалося застосувати зміни проєкту.',
  },
  'Слой разрезан': { en: 'Layer split', uk: 'Шар розрізано' },
  'Группа {v0}': { en: 'Group {v0}', uk: 'Група {v0}' },
  'Группа размещена на месте верхнего выбранного слоя. Слои между выбранными остались под группой.': {
    en: 'The group took the place of the top selected layer. Layers that lay between are now below the group.',
    uk: 'Групу розміщено на місці верхнього вибраного шару. Шари між вибраними залишилися під групою.',
  },
  'На слое может быть до {v0} эффектов': {
    en: 'A layer can have up to {v0} effects',
    uk: 'На шарі може бути до {v0} ефектів',
  },
  'На одном слое может быть до 12 эффектов.': {
    en: 'A layer can have up to 12 effects.',
    uk: 'На одному шарі може бути до 12 ефектів.',
  },
  'Сначала выберите незаблокированный слой': {
    en: 'First select an unlocked layer',
    uk: 'Спершу виберіть незаблокований шар',
  },
  'Слой находится вне композиции. Сначала измените его начало или конец.': {
    en: 'The layer lies outside the composition. First change its start or end.',
    uk: 'Шар розташований поза композицією. Спершу змініть його початок або кінець.',
  },
  'Движение добавлено. Ключи можно изменить в таймлайне.': {
    en: 'Motion added. You can edit its keyframes in the timeline.',
    uk: 'Рух додано. Ключі можна змінити на таймлайні.',
  },
  'Каждый слой движется сам по себе. Чтобы они двигались вместе, отмените это, сгруппируйте их и выберите движение снова.':
    {
      en: 'Each layer moves by itself. To move them as one, undo this, group them and choose the motion again.',
      uk: 'Кожен шар рухається сам по собі. Щоб вони рухалися разом, скасуйте це, згрупуйте їх і виберіть рух знову.',
    },
  'Движение добавлено на скрытый слой. Включите его видимость для предпросмотра.': {
    en: 'Motion added to a hidden layer. Show the layer to preview it.',
    uk: 'Рух додано на прихований шар. Увімкніть його видимість для попереднього перегляду.',
  },
  'Переход добавлен. Все ключи можно изменить в таймлайне.': {
    en: 'Transition added. You can edit all its keyframes in the timeline.',
    uk: 'Перехід додано. Усі ключі можна змінити на таймлайні.',
  },

  'Создать копию': { en: 'Make a copy', uk: 'Створити копію' },
  'Не сохранено на устройстве': { en: 'Not saved on this device', uk: 'Не збережено на пристрої' },
  'Чтобы не потерять работу, сохраните файл проекта через «Экспорт».': {
    en: 'To keep your work, save a project file with “Export”.',
    uk: 'Щоб не втратити роботу, збережіть файл проєкту через «Експорт».',
  },
  'Не удалось сохранить проект на устройстве. Проект остаётся открыт.': {
    en: 'Couldn’t save the project on this device. It stays open.',
    uk: 'Не вдалося зберегти проєкт на пристрої. Він залишається відкритим.',
  },
} satisfies AreaTexts;
