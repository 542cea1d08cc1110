import type { AreaTexts } from '#platform';

/** Why an edit can't be made just now. */
export default {
  'Недостаточно места для всех эффектов. Удалите лишние эффекты на слое или в проекте.': {
    en: 'There’s no room for all the effects. Delete some on the layer or in the project.',
    uk: 'Недостатньо місця для всіх ефектів. Видаліть зайві ефекти на шарі або в проєкті.',
  },
  'Ключи эффекта выходят за конец композиции. Увеличьте её длительность.': {
    en: 'The effect has keyframes past the end of the composition. Make the composition longer.',
    uk: 'Ключі ефекту виходять за кінець композиції. Збільште її тривалість.',
  },
  'Превышен лимит ключей проекта. Удалите лишние ключи.': {
    en: 'The project has too many keyframes. Delete some.',
    uk: 'Перевищено ліміт ключів проєкту. Видаліть зайві ключі.',
  },
  'Выберите существующие слои для группировки.': {
    en: 'Choose existing layers to group.',
    uk: 'Виберіть наявні шари для групування.',
  },

  'Keyframes require a finite value and a non-negative time.': {
    ru: 'Ключу нужны обычное число и время не раньше начала композиции.',
    uk: 'Ключу потрібні звичайне число й час не раніше початку композиції.',
  },
  'Motion presets require a finite, non-negative duration.': {
    ru: 'Для движения нужна композиция с обычной длительностью.',
    uk: 'Для руху потрібна композиція зі звичайною тривалістю.',
  },
  'Motion presets require a finite base {v0}.': {
    ru: 'Движению нужно обычное число в свойстве {v0}.',
    uk: 'Рухові потрібне звичайне число у властивості {v0}.',
  },
  'Motion preset exceeds finite numeric limits.': {
    ru: 'Значения движения слишком велики. Уменьшите его силу.',
    uk: 'Значення руху завеликі. Зменште його силу.',
  },
  'Unknown motion preset: {v0}': { ru: 'Неизвестное движение: {v0}', uk: 'Невідомий рух: {v0}' },
  'Unknown shape: {v0}': { ru: 'Неизвестная фигура: {v0}', uk: 'Невідома фігура: {v0}' },
} satisfies AreaTexts;
