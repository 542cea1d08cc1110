import { type AreaTexts, englishSources } from '#platform';

/** Why an edit can't be made just now. */
export const editFaultTexts: AreaTexts = {
  'Недостаточно места для всех эффектов. Удалите лишние эффекты на слое или в проекте.': [
    'There’s no room for all the effects. Delete some on the layer or in the project.',
    'Недостатньо місця для всіх ефектів. Видаліть зайві ефекти на шарі або в проєкті.',
  ],
  'Ключи эффекта выходят за конец композиции. Увеличьте её длительность.': [
    'The effect has keyframes past the end of the composition. Make the composition longer.',
    'Ключі ефекту виходять за кінець композиції. Збільште її тривалість.',
  ],
  'Превышен лимит ключей проекта. Удалите лишние ключи.': [
    'The project has too many keyframes. Delete some.',
    'Перевищено ліміт ключів проєкту. Видаліть зайві ключі.',
  ],
  'Выберите существующие слои для группировки.': [
    'Choose existing layers to group.',
    'Виберіть наявні шари для групування.',
  ],

  ...englishSources({
    'Keyframes require a finite value and a non-negative time.': [
      'Ключу нужны обычное число и время не раньше начала композиции.',
      'Ключу потрібні звичайне число й час не раніше початку композиції.',
    ],
    'Motion presets require a finite, non-negative duration.': [
      'Для движения нужна композиция с обычной длительностью.',
      'Для руху потрібна композиція зі звичайною тривалістю.',
    ],
    'Motion presets require a finite base {v0}.': [
      'Движению нужно обычное число в свойстве {v0}.',
      'Рухові потрібне звичайне число у властивості {v0}.',
    ],
    'Motion preset exceeds finite numeric limits.': [
      'Значения движения слишком велики. Уменьшите его силу.',
      'Значення руху завеликі. Зменште його силу.',
    ],
    'Unknown motion preset: {v0}': ['Неизвестное движение: {v0}', 'Невідомий рух: {v0}'],
    'Unknown shape: {v0}': ['Неизвестная фигура: {v0}', 'Невідома фігура: {v0}'],
  }),
};
