import type { AreaTexts } from '#platform';

/** The dialogs for compositions and their settings. */
export default {
  'Добавить композицию': { en: 'Add composition', uk: 'Додати композицію' },
  'Экземпляры связаны: изменения внутри композиции появятся во всех её копиях.': {
    en: 'Instances are linked: a change inside a composition appears wherever it’s used.',
    uk: 'Екземпляри пов’язані: зміни всередині композиції з’являться в усіх її копіях.',
  },
  'Главная композиция': { en: 'Main composition', uk: 'Головна композиція' },
  Добавить: { en: 'Add', uk: 'Додати' },
  Открыть: { en: 'Open', uk: 'Відкрити' },
  'Добавить композицию {v0}': { en: 'Add composition {v0}', uk: 'Додати композицію {v0}' },
  'Открыть композицию {v0}': { en: 'Open composition {v0}', uk: 'Відкрити композицію {v0}' },
  'Удалить композицию {v0}': { en: 'Delete composition {v0}', uk: 'Видалити композицію {v0}' },
  'Создайте композицию, добавьте фигуры и ключи, затем вставьте её на другой холст через Install.': {
    ru: 'Создайте композицию, добавьте фигуры и ключи, затем вставьте её на другой холст кнопкой «Добавить».',
    en: 'Create a composition, add shapes and keyframes, then insert it into another canvas with “Add”.',
    uk: 'Створіть композицію, додайте фігури та ключі, а потім вставте її на інше полотно кнопкою «Додати».',
  },
  'Название новой композиции': { en: 'Name of the new composition', uk: 'Назва нової композиції' },
  'Создать и открыть': { en: 'Create and open', uk: 'Створити й відкрити' },
  'Параметры текущей композиции': { en: 'Current composition settings', uk: 'Параметри поточної композиції' },

  'Параметры композиции': { en: 'Composition settings', uk: 'Параметри композиції' },
  Применить: { en: 'Apply', uk: 'Застосувати' },
  'Название проекта': { en: 'Project name', uk: 'Назва проєкту' },
  'Уместить слои в новый размер': { en: 'Fit layers to the new size', uk: 'Умістити шари в новий розмір' },
  'Растягивать по времени': { en: 'Stretch in time', uk: 'Розтягувати в часі' },
  'При изменении длительности ключи, начала и концы слоёв растягиваются пропорционально. Размер холста не меняет геометрию фигур.':
    {
      en: 'When the duration changes, keyframes and the starts and ends of layers stretch with it. The canvas size doesn’t change the shapes.',
      uk: 'Коли змінюється тривалість, ключі, початки й кінці шарів розтягуються пропорційно. Розмір полотна не змінює геометрію фігур.',
    },
  'Всё сохраняет своё время, а готовые исчезновения остаются в конце слоёв. Что окажется за новым концом, обрезается. Размер холста не меняет геометрию фигур.':
    {
      en: 'Everything keeps its time, and ready-made exits stay at the end of their layers. What lies past the new end is cut off. The canvas size doesn’t change the shapes.',
      uk: 'Усе зберігає свій час, а готові зникнення лишаються в кінці шарів. Що опиниться за новим кінцем, обрізається. Розмір полотна не змінює геометрію фігур.',
    },
  'Пресет Telegram: 512 × 512, 3 сек, 60 FPS': {
    ru: 'Пресет Telegram: 512 × 512, 3 сек, 60 fps',
    en: 'Telegram preset: 512 × 512, 3 s, 60 fps',
    uk: 'Пресет Telegram: 512 × 512, 3 с, 60 fps',
  },
} satisfies AreaTexts;
