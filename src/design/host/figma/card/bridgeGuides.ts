/**
 * Holds the texts of the two guides as plain data: a title, an introduction, the steps in the
 * order in which they are to be done, and a closing note. Each step is a pair, where the position
 * tells the title from the text. `satisfies` checks both guides against the interface, so that a
 * missing note is a type error, while `as const` keeps the record read-only. Since the record
 * isn't widened to string keys, the names of the guides can be derived from it.
 */
interface Guide {
  title: string;
  about: string;
  steps: readonly (readonly [title: string, text: string])[];
  note: string;
}

/** How people bring their own things into the studio, step by step. */
export const bridgeGuides = {
  create: {
    title: 'Создать дополнение',
    about: 'Четыре шага — и ваш набор готов к повторному использованию.',
    steps: [
      ['Подготовьте слой', 'Добавьте фигуру, ключи и нужные эффекты. Выберите этот слой в редакторе.'],
      [
        'Создайте пакет',
        'Откройте Install → Дополнения → Сохранить слой как дополнение. Набор появится в Yours и Saved.',
      ],
      [
        'Выгрузите файл',
        'Нажмите «Выгрузить файл дополнения». Фигура, её ключи и эффекты сохранятся в .vuxplugin.json.',
      ],
      [
        'Проверьте и поделитесь',
        'Импортируйте файл через Community → Дополнения → Импорт. Установленный набор доступен из Shapes и Effects.',
      ],
    ],
    note: 'Пакет .vuxplugin.json содержит фигуры и пресеты; JavaScript в Vux не выполняется. Yours и Saved хранят набор на устройстве.',
  },
  figma: {
    title: 'Figma → Frestovane',
    about: 'Frestovane Figma Bridge — отдельный плагин для переноса векторных слоёв из Figma.',
    steps: [
      [
        'Подключите в Figma',
        'Скачайте и распакуйте архив. В Figma Desktop выберите Plugins → Development → Import plugin from manifest и откройте manifest.json.',
      ],
      [
        'Выберите фрейм',
        'Выделите один фрейм, группу или векторную фигуру. Несколько объектов сначала объедините в группу.',
      ],
      ['Выгрузите слои', 'В Frestovane Figma Bridge нажмите «Подготовить выделение», затем «Скачать .vuxfigma.json».'],
      [
        'Проверьте предупреждения',
        'Нажмите в Frestovane «Импорт из Figma» и выберите файл. Прочитайте предупреждения: маски, градиенты и сложные эффекты пока не переносятся.',
      ],
      [
        'Импортируйте UI Kit',
        'Для библиотеки выберите в Figma Bridge «UI Kit · компоненты», отметьте нужные элементы и скачайте .vuxkit.json. В Frestovane откройте Community → UI Kits → Import, а в редакторе — Install → UI Kits.',
      ],
      [
        'Создайте проект',
        'Нажмите «Создать проект из Figma». Векторные слои откроются в новом проекте — теперь можно добавить ключи и движение.',
      ],
    ],
    note: 'Плагин для Figma Desktop. Проверка запуска в самом Figma ещё не завершена.',
  },
} as const satisfies Record<string, Guide>;

/**
 * Comes to 'create' | 'figma'. A guide added above widens it by itself, but the card takes each
 * name other than 'create' for the Figma guide when it chooses the buttons, so that choice has to
 * grow along.
 */
export type BridgeGuideName = keyof typeof bridgeGuides;
