import type { AreaTexts } from '#platform';

/** What the assistant is going to do, and why it can't. */
export default {
  addLayer: { ru: 'Создать слой', en: 'Create a layer', uk: 'Створити шар' },
  updateLayer: { ru: 'Изменить слой', en: 'Change a layer', uk: 'Змінити шар' },
  removeLayer: { ru: 'Удалить слой', en: 'Delete a layer', uk: 'Видалити шар' },
  duplicateLayer: { ru: 'Скопировать слой', en: 'Duplicate a layer', uk: 'Скопіювати шар' },
  reorderLayer: { ru: 'Переместить слой', en: 'Move a layer in the stack', uk: 'Перемістити шар' },
  setKeyframes: { ru: 'Поставить ключи', en: 'Set keyframes', uk: 'Поставити ключі' },
  removeKeyframes: { ru: 'Удалить ключи', en: 'Delete keyframes', uk: 'Видалити ключі' },
  applyMotionPreset: { ru: 'Применить движение', en: 'Apply a motion', uk: 'Застосувати рух' },
  applyMotionRecipe: { ru: 'Применить переход', en: 'Apply a transition', uk: 'Застосувати перехід' },
  addEffect: { ru: 'Добавить эффект', en: 'Add an effect', uk: 'Додати ефект' },
  updateEffect: { ru: 'Настроить эффект', en: 'Adjust an effect', uk: 'Налаштувати ефект' },
  removeEffect: { ru: 'Удалить эффект', en: 'Delete an effect', uk: 'Видалити ефект' },
  setEffectKeyframes: { ru: 'Анимировать эффект', en: 'Animate an effect', uk: 'Анімувати ефект' },
  setDocument: { ru: 'Изменить композицию', en: 'Change the composition', uk: 'Змінити композицію' },
  importAnimation: { ru: 'Импорт анимации', en: 'Import an animation', uk: 'Імпорт анімації' },

  rectangle: { ru: 'Прямоугольник', en: 'Rectangle', uk: 'Прямокутник' },
  ellipse: { ru: 'Эллипс', en: 'Ellipse', uk: 'Еліпс' },
  triangle: { ru: 'Треугольник', en: 'Triangle', uk: 'Трикутник' },
  star: { ru: 'Звезда', en: 'Star', uk: 'Зірка' },
  polygon: { ru: 'Многоугольник', en: 'Polygon', uk: 'Багатокутник' },
  path: { ru: 'Контур', en: 'Path', uk: 'Контур' },
  'Удалить ключи эффекта': { en: 'Delete an effect’s keyframes', uk: 'Видалити ключі ефекту' },
  копия: { en: 'copy', uk: 'копія' },

  'Запрос отменён.': { en: 'The request was canceled.', uk: 'Запит скасовано.' },
  'К запросу можно приложить до трёх анимаций.': {
    en: 'You can attach up to three animations.',
    uk: 'До запиту можна додати до трьох анімацій.',
  },
  'Активная композиция не найдена.': {
    en: 'The open composition can’t be found.',
    uk: 'Активну композицію не знайдено.',
  },
  'Повторяющееся вложение.': { en: 'This is attached already.', uk: 'Повторюване вкладення.' },
  'Активная композиция слишком сложна для запроса ИИ. Откройте более простую композицию.': {
    en: 'The open composition is too complex for the assistant. Open a simpler one.',
    uk: 'Активна композиція надто складна для запиту ШІ. Відкрийте простішу композицію.',
  },
  'В активной композиции слишком много данных для одного запроса ИИ. Упростите её или откройте отдельную композицию.': {
    en: 'The open composition has too much in it for one request. Simplify it, or open a composition of its own.',
    uk: 'В активній композиції забагато даних для одного запиту ШІ. Спростіть її або відкрийте окрему композицію.',
  },
  'Для отправки ключа ИИ нужен HTTPS-сервер или localhost.': {
    en: 'Your AI key is only sent over HTTPS or to this computer.',
    uk: 'Щоб надіслати ключ ШІ, потрібен HTTPS-сервер або localhost.',
  },
  'Сервер не поддерживает /api/ai/project/plan. Обновите сервер студии.': {
    en: 'This server has no assistant yet. Update the studio’s server.',
    uk: 'Сервер не підтримує /api/ai/project/plan. Оновіть сервер студії.',
  },
  'ИИ не может работать с этим проектом ({fault}).': {
    en: 'The assistant can’t work with this project ({fault}).',
    uk: 'ШІ не може працювати з цим проєктом ({fault}).',
  },
  'ИИ предложил то, чего не может быть в проекте ({fault}). Изменения не применены.': {
    en: 'The assistant proposed something that a project can’t hold ({fault}). Nothing was changed.',
    uk: 'ШІ запропонував те, чого не може бути в проєкті ({fault}). Зміни не застосовано.',
  },
  'Ответ ИИ слишком большой.': { en: 'The assistant’s answer is too large.', uk: 'Відповідь ШІ завелика.' },
  'ИИ вернул некорректный JSON. Изменения не применены.': {
    en: 'The assistant’s answer can’t be read. Nothing was changed.',
    uk: 'ШІ повернув некоректний JSON. Зміни не застосовано.',
  },
  'ИИ предложил неизвестную команду или недопустимые параметры. Изменения не применены.': {
    en: 'The assistant proposed something that doesn’t exist here. Nothing was changed.',
    uk: 'ШІ запропонував невідому команду або недопустимі параметри. Зміни не застосовано.',
  },
  'ИИ предложил неизвестную команду или недопустимые параметры ({place}). Изменения не применены.': {
    en: 'The assistant proposed something that doesn’t exist here ({place}). Nothing was changed.',
    uk: 'ШІ запропонував невідому команду або недопустимі параметри ({place}). Зміни не застосовано.',
  },
  'ИИ предложил слишком много ключевых кадров. Уменьшите число слоёв или повторов.': {
    en: 'The assistant proposed too many keyframes. Ask for fewer layers or repetitions.',
    uk: 'ШІ запропонував забагато ключових кадрів. Зменште кількість шарів або повторів.',
  },
  'Ключи ИИ повторяются в одном моменте времени.': {
    en: 'The assistant put two keyframes at the same time.',
    uk: 'Ключі ШІ повторюються в один момент часу.',
  },
  'Проект изменился после запроса ИИ. Отправьте запрос заново.': {
    en: 'The project has changed since you asked. Send your request again.',
    uk: 'Проєкт змінився після запиту ШІ. Надішліть запит знову.',
  },
  'Ответ ИИ относится к другому проекту или запросу.': {
    en: 'This answer belongs to another project or request.',
    uk: 'Відповідь ШІ стосується іншого проєкту або запиту.',
  },
  'Слой отсутствует или заблокирован: «{name}».': {
    en: 'The layer is missing or locked: “{name}”.',
    uk: 'Шар відсутній або заблокований: «{name}».',
  },
  'Повторяющаяся ссылка нового слоя.': {
    en: 'Two new layers have the same reference.',
    uk: 'Повторюване посилання нового шару.',
  },
  'Повторяющаяся ссылка эффекта.': {
    en: 'Two new effects have the same reference.',
    uk: 'Повторюване посилання ефекту.',
  },
  'Эффект отсутствует на этом слое.': { en: 'The layer has no such effect.', uk: 'На цьому шарі немає такого ефекту.' },
  'Вложение отсутствует или уже добавлено.': {
    en: 'The attachment is missing or was added already.',
    uk: 'Вкладення відсутнє або вже додане.',
  },
  'В проекте может быть не более 200 слоёв.': {
    en: 'A project can have up to 200 layers.',
    uk: 'У проєкті може бути не більше 200 шарів.',
  },
  'Нельзя сократить длительность: заблокированный слой выходит за новую границу.': {
    en: 'The composition can’t be shortened: a locked layer lasts longer.',
    uk: 'Не можна скоротити тривалість: заблокований шар виходить за нову межу.',
  },
  'Фильтры блокируют векторный экспорт в Lottie/TGS. Для экспорта отключите их.': {
    en: 'With effects there is no vector export to Lottie and TGS. Switch them off to export.',
    uk: 'Фільтри блокують векторний експорт у Lottie/TGS. Для експорту вимкніть їх.',
  },
} satisfies AreaTexts;
