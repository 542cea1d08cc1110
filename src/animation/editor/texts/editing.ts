import type { AreaTexts } from '#platform';

/** What came of edits to layers and keys, and of saving. */
export const editingTexts: AreaTexts = {
  'Easy Ease применён': ['Easy Ease applied', 'Easy Ease застосовано'],
  'Hold переключён': ['Hold toggled', 'Hold перемкнено'],
  'Нет свободного места для ключей': ['No free space for the keyframes', 'Немає вільного місця для ключів'],
  'После ключа нет свободного кадра': ['No free frame after the keyframe', 'Після ключа немає вільного кадру'],

  'Только просмотр': ['View only', 'Лише перегляд'],
  'Слой разрезан': ['Layer split', 'Шар розрізано'],
  'Группа {v0}': ['Group {v0}', 'Група {v0}'],
  'Группа размещена на месте верхнего выбранного слоя. Слои между выбранными остались под группой.': [
    'The group took the place of the top selected layer. Layers that lay between are now below the group.',
    'Групу розміщено на місці верхнього вибраного шару. Шари між вибраними залишилися під групою.',
  ],
  'На одном слое может быть до 12 эффектов.': [
    'A layer can have up to 12 effects.',
    'На одному шарі може бути до 12 ефектів.',
  ],
  'Сначала выберите незаблокированный слой': ['First select an unlocked layer', 'Спершу виберіть незаблокований шар'],
  'Слой находится вне композиции. Сначала измените его начало или конец.': [
    'The layer lies outside the composition. First change its start or end.',
    'Шар розташований поза композицією. Спершу змініть його початок або кінець.',
  ],
  'Движение добавлено. Ключи можно изменить в таймлайне.': [
    'Motion added. You can edit its keyframes in the timeline.',
    'Рух додано. Ключі можна змінити на таймлайні.',
  ],
  'Движение добавлено на скрытый слой. Включите его видимость для предпросмотра.': [
    'Motion added to a hidden layer. Show the layer to preview it.',
    'Рух додано на прихований шар. Увімкніть його видимість для попереднього перегляду.',
  ],
  'Переход добавлен. Все ключи можно изменить в таймлайне.': [
    'Transition added. You can edit all its keyframes in the timeline.',
    'Перехід додано. Усі ключі можна змінити на таймлайні.',
  ],

  'Не сохранено на устройстве': ['Not saved on this device', 'Не збережено на пристрої'],
  'Сохранено на устройстве. Проверьте облачное подключение.': [
    'Saved on this device. Check your cloud connection.',
    'Збережено на пристрої. Перевірте з’єднання з хмарою.',
  ],
  'Не удалось сохранить проект на устройстве. Проект остаётся открыт.': [
    'Couldn’t save the project on this device. It stays open.',
    'Не вдалося зберегти проєкт на пристрої. Він залишається відкритим.',
  ],
};
