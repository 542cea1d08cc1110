import type { AreaTexts } from '#platform';

/** The tools for bringing one's own things into the studio, with their guides. */
export default {
  'Инструменты Frestovane': { en: 'Frestovane tools', uk: 'Інструменти Frestovane' },
  'Figma → Frestovane': { en: 'Figma → Frestovane', uk: 'Figma → Frestovane' },
  'Инструмент Frestovane': { en: 'A tool by Frestovane', uk: 'Інструмент Frestovane' },
  'Перенесите фрейм или UI Kit из Figma. Выберите компоненты, сохраните векторные слои и добавьте движение в Frestovane.':
    {
      en: 'Bring over a frame or a UI kit from Figma. Select components, keep their vector layers and set them in motion here.',
      uk: 'Перенесіть фрейм або UI Kit із Figma. Виберіть компоненти, збережіть векторні шари й додайте рух тут.',
    },
  'Скачать плагин Figma': { en: 'Download Figma plugin', uk: 'Завантажити плагін Figma' },
  'Как подключить Figma': { en: 'How to connect Figma', uk: 'Як підключити Figma' },
  'Убрать Figma из Saved': { en: 'Remove Figma from saved', uk: 'Прибрати Figma зі збережених' },
  'Сохранить Figma в Saved': { en: 'Save Figma', uk: 'Зберегти Figma' },
  'Создать дополнение': { en: 'Make an add-on', uk: 'Створити доповнення' },
  'Фигуры, эффекты и пресеты': { en: 'Shapes, effects and presets', uk: 'Фігури, ефекти й пресети' },
  'Соберите свой набор из слоя или начните с готового файла-шаблона.': {
    en: 'Build your own from a layer, or start with a template file.',
    uk: 'Зберіть власний набір із шару або почніть із готового файлу-шаблону.',
  },
  'Открыть гайд': { en: 'Open the guide', uk: 'Відкрити посібник' },
  'Скачать подробный гайд': { en: 'Download the full guide', uk: 'Завантажити докладний посібник' },
  'Скачать шаблон дополнения': { en: 'Download the template', uk: 'Завантажити шаблон доповнення' },
  'Плагин Figma': { en: 'Figma plugin', uk: 'Плагін Figma' },
  Гайд: { en: 'Guide', uk: 'Посібник' },
  'Шаблон дополнения': { en: 'Add-on template', uk: 'Шаблон доповнення' },
  'Файл сейчас недоступен. Попробуйте ещё раз.': {
    en: 'The file isn’t available right now. Try again.',
    uk: 'Файл зараз недоступний. Спробуйте ще раз.',
  },
  'Не удалось загрузить файл целиком. Попробуйте ещё раз.': {
    en: 'The download was interrupted. Try again.',
    uk: 'Не вдалося завантажити файл повністю. Спробуйте ще раз.',
  },
  'Не удалось скачать файл.': { en: 'Couldn’t download the file.', uk: 'Не вдалося завантажити файл.' },
  '{v0}: файл сохранён.': { en: '{v0}: the file is saved.', uk: '{v0}: файл збережено.' },
  '{v0}: скачивание началось.': { en: '{v0}: the download has started.', uk: '{v0}: завантаження почалося.' },

  'Четыре шага — и ваш набор готов к повторному использованию.': {
    en: 'Four steps, and your add-on is ready to be used again and again.',
    uk: 'Чотири кроки — і ваш набір готовий до повторного використання.',
  },
  'Подготовьте слой': { en: 'Prepare a layer', uk: 'Підготуйте шар' },
  'Добавьте фигуру, ключи и нужные эффекты. Выберите этот слой в редакторе.': {
    en: 'Add a shape, keyframes and the effects that you need. Select this layer in the editor.',
    uk: 'Додайте фігуру, ключі й потрібні ефекти. Виберіть цей шар у редакторі.',
  },
  'Создайте пакет': { en: 'Make the add-on', uk: 'Створіть пакет' },
  'Откройте Install → Дополнения → Сохранить слой как дополнение. Набор появится в Yours и Saved.': {
    ru: 'Откройте «Добавить» → «Дополнения» → «Сохранить слой как дополнение». Набор появится в разделе «Комьюнити» → «Дополнения», под фильтрами «Мои публикации» и «Сохранённые».',
    en: 'Open Add → Add-ons → Save layer as add-on. It appears under Community → Add-ons, with the filters “My publications” and “Saved”.',
    uk: 'Відкрийте «Додати» → «Доповнення» → «Зберегти шар як доповнення». Набір з’явиться в розділі «Ком’юніті» → «Доповнення», під фільтрами «Мої публікації» та «Збережені».',
  },
  'Выгрузите файл': { en: 'Export the file', uk: 'Вивантажте файл' },
  'Нажмите «Выгрузить файл дополнения». Фигура, её ключи и эффекты сохранятся в .vuxplugin.json.': {
    en: 'Press “Download the add-on’s file”. The shape, its keyframes and effects are saved in a .vuxplugin.json file.',
    uk: 'Натисніть «Вивантажити файл доповнення». Фігура, її ключі й ефекти збережуться в .vuxplugin.json.',
  },
  'Проверьте и поделитесь': { en: 'Try it and share it', uk: 'Перевірте й поділіться' },
  'Импортируйте файл через Community → Дополнения → Импорт. Установленный набор доступен из Shapes и Effects.': {
    ru: 'Импортируйте файл через «Комьюнити» → «Дополнения» → «Импорт». Установленный набор доступен среди фигур и эффектов.',
    en: 'Import the file under Community → Add-ons → Import. Once installed, it stands among the shapes and effects.',
    uk: 'Імпортуйте файл через «Ком’юніті» → «Доповнення» → «Імпорт». Установлений набір доступний серед фігур та ефектів.',
  },
  'Пакет .vuxplugin.json содержит фигуры и пресеты; JavaScript в Vux не выполняется. Yours и Saved хранят набор на устройстве.':
    {
      ru: 'Пакет .vuxplugin.json содержит фигуры и пресеты, JavaScript в нём не выполняется. Набор хранится на этом устройстве.',
      en: 'A .vuxplugin.json file holds shapes and presets; no JavaScript runs. It stays on this device.',
      uk: 'Пакет .vuxplugin.json містить фігури й пресети; JavaScript у ньому не виконується. Набір зберігається на цьому пристрої.',
    },

  'Frestovane Figma Bridge — отдельный плагин для переноса векторных слоёв из Figma.': {
    en: 'The Frestovane Figma Bridge is a plugin for Figma that brings over vector layers.',
    uk: 'Frestovane Figma Bridge — окремий плагін для перенесення векторних шарів із Figma.',
  },
  'Подключите в Figma': { en: 'Connect it in Figma', uk: 'Підключіть у Figma' },
  'Скачайте и распакуйте архив. В Figma Desktop выберите Plugins → Development → Import plugin from manifest и откройте manifest.json.':
    {
      en: 'Download and unpack the archive. In Figma Desktop choose Plugins → Development → Import plugin from manifest, and open manifest.json.',
      uk: 'Завантажте й розпакуйте архів. У Figma Desktop виберіть Plugins → Development → Import plugin from manifest і відкрийте manifest.json.',
    },
  'Выберите фрейм': { en: 'Select a frame', uk: 'Виберіть фрейм' },
  'Выделите один фрейм, группу или векторную фигуру. Несколько объектов сначала объедините в группу.': {
    en: 'Select one frame, group or vector shape. Group several objects first.',
    uk: 'Виділіть один фрейм, групу або векторну фігуру. Кілька об’єктів спершу об’єднайте в групу.',
  },
  'Выгрузите слои': { en: 'Export the layers', uk: 'Вивантажте шари' },
  'В Frestovane Figma Bridge нажмите «Подготовить выделение», затем «Скачать .vuxfigma.json».': {
    en: 'In the Frestovane Figma Bridge press “Prepare selection”, then “Download .vuxfigma.json”.',
    uk: 'У Frestovane Figma Bridge натисніть «Підготувати виділене», потім «Завантажити .vuxfigma.json».',
  },
  'Проверьте предупреждения': { en: 'Read the warnings', uk: 'Перевірте попередження' },
  'Нажмите в Frestovane «Импорт из Figma» и выберите файл. Прочитайте предупреждения: маски, градиенты и сложные эффекты пока не переносятся.':
    {
      en: 'Press “Import from Figma” here and choose the file. Read the warnings: masks, gradients and complex effects don’t come over yet.',
      uk: 'Натисніть тут «Імпорт із Figma» і виберіть файл. Прочитайте попередження: маски, градієнти й складні ефекти поки що не переносяться.',
    },
  'Импортируйте UI Kit': { en: 'Import a UI kit', uk: 'Імпортуйте UI Kit' },
  'Для библиотеки выберите в Figma Bridge «UI Kit · компоненты», отметьте нужные элементы и скачайте .vuxkit.json. В Frestovane откройте Community → UI Kits → Import, а в редакторе — Install → UI Kits.':
    {
      ru: 'Для библиотеки выберите в Figma Bridge «UI Kit · компоненты», отметьте нужные элементы и скачайте .vuxkit.json. Импортируйте его здесь через «Комьюнити» → UI Kits, а в редакторе — через «Добавить» → UI Kits.',
      en: 'For a library choose “UI kit · components” in the Figma Bridge, tick what you need and download the .vuxkit.json file. Import it here under Community → UI Kits, or in the editor under Add → UI Kits.',
      uk: 'Для бібліотеки виберіть у Figma Bridge «UI Kit · компоненти», позначте потрібні елементи й завантажте .vuxkit.json. Імпортуйте його тут через «Ком’юніті» → UI Kits, а в редакторі — «Додати» → UI Kits.',
    },
  'Создайте проект': { en: 'Create the project', uk: 'Створіть проєкт' },
  'Нажмите «Создать проект из Figma». Векторные слои откроются в новом проекте — теперь можно добавить ключи и движение.':
    {
      en: 'Press “Create project from Figma”. The vector layers open in a new project, ready for keyframes and motion.',
      uk: 'Натисніть «Створити проєкт із Figma». Векторні шари відкриються в новому проєкті — тепер можна додати ключі й рух.',
    },
  'Плагин для Figma Desktop. Проверка запуска в самом Figma ещё не завершена.': {
    en: 'A plugin for Figma Desktop. It hasn’t been fully tried in Figma itself yet.',
    uk: 'Плагін для Figma Desktop. Перевірку запуску в самій Figma ще не завершено.',
  },
} satisfies AreaTexts;
