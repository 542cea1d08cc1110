import type { AreaTexts } from '#platform';

/** The dialogs for compositions and their settings. */
export const compositionTexts: AreaTexts = {
  'Добавить композицию': ['Add composition', 'Додати композицію'],
  'Экземпляры связаны: изменения внутри композиции появятся во всех её копиях.': [
    'Instances are linked: a change inside a composition appears wherever it’s used.',
    'Екземпляри пов’язані: зміни всередині композиції з’являться в усіх її копіях.',
  ],
  'Главная композиция': ['Main composition', 'Головна композиція'],
  Добавить: ['Add', 'Додати'],
  Открыть: ['Open', 'Відкрити'],
  'Добавить композицию {v0}': ['Add composition {v0}', 'Додати композицію {v0}'],
  'Открыть композицию {v0}': ['Open composition {v0}', 'Відкрити композицію {v0}'],
  'Создайте композицию, добавьте фигуры и ключи, затем вставьте её на другой холст через Install.': {
    ru: 'Создайте композицию, добавьте фигуры и ключи, затем вставьте её на другой холст кнопкой «Добавить».',
    en: 'Create a composition, add shapes and keyframes, then insert it into another canvas with “Add”.',
    uk: 'Створіть композицію, додайте фігури та ключі, а потім вставте її на інше полотно кнопкою «Додати».',
  },
  'Название новой композиции': ['Name of the new composition', 'Назва нової композиції'],
  'Создать и открыть': ['Create and open', 'Створити й відкрити'],
  'Параметры текущей композиции': ['Current composition settings', 'Параметри поточної композиції'],

  'Параметры композиции': ['Composition settings', 'Параметри композиції'],
  Применить: ['Apply', 'Застосувати'],
  'Название проекта': ['Project name', 'Назва проєкту'],
  'При изменении длительности ключи растягиваются пропорционально. Размер холста не меняет геометрию фигур.': [
    'When the duration changes, keyframes stretch with it. The canvas size doesn’t change the shapes.',
    'Коли змінюється тривалість, ключі розтягуються пропорційно. Розмір полотна не змінює геометрію фігур.',
  ],
  'Пресет Telegram: 512 × 512, 3 сек, 60 FPS': {
    ru: 'Пресет Telegram: 512 × 512, 3 сек, 60 fps',
    en: 'Telegram preset: 512 × 512, 3 s, 60 fps',
    uk: 'Пресет Telegram: 512 × 512, 3 с, 60 fps',
  },
};
