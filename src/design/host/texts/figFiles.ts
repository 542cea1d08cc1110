import type { AreaTexts } from '#platform';

/** Why a .fig can't be opened or written, and what of it the design lacks. */
export default {
  'Выберите .fig размером до 16 МБ.': {
    en: 'Choose a .fig of up to 16 MB.',
    uk: 'Виберіть .fig розміром до 16 МБ.',
  },
  'Выберите локальный .fig размером до 16 МБ.': {
    en: 'Choose a .fig of up to 16 MB from this device.',
    uk: 'Виберіть локальний .fig розміром до 16 МБ.',
  },
  'Выберите локальный файл .fig, сохранённый в Figma.': {
    en: 'Choose a .fig file that was saved from Figma.',
    uk: 'Виберіть локальний файл .fig, збережений у Figma.',
  },
  'Импорт отменён.': { en: 'Import canceled.', uk: 'Імпорт скасовано.' },
  'Не удалось открыть .fig.': { en: 'Couldn’t open the .fig.', uk: 'Не вдалося відкрити .fig.' },
  'Не удалось запустить обработку .fig. Обновите приложение.': {
    en: 'Couldn’t start reading the .fig. Update the app.',
    uk: 'Не вдалося запустити обробку .fig. Оновіть застосунок.',
  },
  'Не удалось получить документ из обработчика .fig.': {
    en: 'Reading the .fig gave no document.',
    uk: 'Не вдалося отримати документ з обробника .fig.',
  },
  'Для импорта .fig нужен браузер с поддержкой Web Workers.': {
    en: 'Importing a .fig takes a browser with Web Workers.',
    uk: 'Для імпорту .fig потрібен браузер із підтримкою Web Workers.',
  },
  'Разбор .fig занял слишком много времени. Попробуйте экспортировать отдельную страницу.': {
    en: 'Reading the .fig took too long. Try to export a single page.',
    uk: 'Розбір .fig тривав занадто довго. Спробуйте експортувати окрему сторінку.',
  },
  'Некоторые ресурсы Figma не поддерживаются движком дизайна. Оригинал .fig сохранён.': {
    en: 'Some things from Figma don’t work here. The original .fig is kept.',
    uk: 'Деякі ресурси Figma не підтримуються рушієм дизайну. Оригінал .fig збережено.',
  },
  'Некоторые связи с переменными Figma не удалось восстановить.': {
    en: 'Some links to Figma variables couldn’t be restored.',
    uk: 'Деякі зв’язки зі змінними Figma не вдалося відновити.',
  },
  'У некоторых слоёв больше 50 заливок, обводок или эффектов. Открыты верхние 50.': {
    en: 'Some layers have more than 50 fills, strokes or effects. The top 50 were opened.',
    uk: 'Деякі шари мають понад 50 заливок, обведень або ефектів. Відкрито верхні 50.',
  },
  'Некоторые переопределения компонентов Figma не удалось восстановить.': {
    en: 'Some changes in instances of Figma components couldn’t be restored.',
    uk: 'Деякі перевизначення компонентів Figma не вдалося відновити.',
  },
  'Некоторые назначения компонентов Figma не удалось восстановить.': {
    en: 'Some properties of Figma components couldn’t be restored.',
    uk: 'Деякі призначення компонентів Figma не вдалося відновити.',
  },
  'В .fig отсутствуют исходники некоторых компонентов.': {
    en: 'The .fig lacks some main components.',
    uk: 'У .fig немає вихідних даних деяких компонентів.',
  },
  'В .fig отсутствует содержимое некоторых слотов компонентов.': {
    en: 'The .fig lacks what some component slots hold.',
    uk: 'У .fig немає вмісту деяких слотів компонентів.',
  },
  'В дизайне больше 10 000 слоёв. Разделите его на несколько файлов.': {
    en: 'The design has more than 10,000 layers. Split it into several files.',
    uk: 'У дизайні понад 10 000 шарів. Розділіть його на кілька файлів.',
  },
  'В дизайне больше 10 000 слоёв после раскрытия компонентов.': {
    en: 'With all that its instances show, the design has more than 10,000 layers.',
    uk: 'У дизайні понад 10 000 шарів після розкриття компонентів.',
  },
  'В .fig больше 10 000 записей слоёв.': {
    en: 'The .fig has more than 10,000 layer records.',
    uk: 'У .fig понад 10 000 записів шарів.',
  },
  'В .fig слишком много элементов. Максимум — 10 000 слоёв.': {
    en: 'The .fig holds too much. The limit is 10,000 layers.',
    uk: 'У .fig забагато елементів. Максимум — 10 000 шарів.',
  },
  'В дизайне слишком много дочерних слоёв.': {
    en: 'A layer of the design holds too many others.',
    uk: 'У дизайні забагато дочірніх шарів.',
  },
  'Вложенность дизайна превышает 64 уровня.': {
    en: 'The design is more than 64 levels deep.',
    uk: 'Вкладеність дизайну перевищує 64 рівні.',
  },
  'В дизайне нет страниц.': { en: 'The design has no pages.', uk: 'У дизайні немає сторінок.' },
  'В дизайне есть некорректные координаты.': {
    en: 'The design has invalid coordinates.',
    uk: 'У дизайні є некоректні координати.',
  },
  'У слоя может быть до 50 заливок, 50 обводок и 50 эффектов.': {
    en: 'A layer can have up to 50 fills, 50 strokes and 50 effects.',
    uk: 'Шар може мати до 50 заливок, 50 обведень і 50 ефектів.',
  },
  'В дизайне нарушена иерархия слоёв.': {
    en: 'The design’s layer structure is damaged.',
    uk: 'У дизайні порушено ієрархію шарів.',
  },
  'В дизайне больше 10 000 слоёв и переменных. Разделите его на несколько файлов.': {
    en: 'The design has more than 10,000 layers and variables. Split it into several files.',
    uk: 'У дизайні понад 10 000 шарів і змінних. Розділіть його на кілька файлів.',
  },
  'Дизайн занял бы {v0} МБ, а может занимать до 16 МБ. Уменьшите картинки, упростите рисунки или вынесите часть в другой дизайн.':
    {
      en: 'The design would have {v0} MB; it can have up to 16. Make pictures smaller, simplify drawings, or move some of it to another design.',
      uk: 'Дизайн зайняв би {v0} МБ, а може займати до 16 МБ. Зменште зображення, спростіть малюнки або винесіть частину в інший дизайн.',
    },
  'Тексты и контуры дизайна не поместятся в его файл. Упростите их или вынесите часть в другой дизайн.': {
    en: 'The design’s texts and outlines don’t fit into its file. Simplify them, or move some to another design.',
    uk: 'Тексти та контури дизайну не помістяться в його файл. Спростіть їх або винесіть частину в інший дизайн.',
  },
  'В дизайне больше 2045 разных картинок. Разделите его на несколько файлов.': {
    en: 'The design has more than 2,045 different pictures. Split it into several files.',
    uk: 'У дизайні понад 2045 різних зображень. Розділіть його на кілька файлів.',
  },
  'Уменьшите изображение до 16 Мп и 8192 px по стороне. Размеры должны быть больше нуля.': {
    en: 'Pictures may have up to 16 MP and 8192 px a side, and none may be empty.',
    uk: 'Зменште зображення до 16 Мп і 8192 px за стороною. Розміри мають бути більшими за нуль.',
  },
  'Изображения в дизайне превышают суммарный лимит 32 Мп. Уменьшите их или разделите документ.': {
    en: 'The pictures of the design have more than 32 MP together. Make them smaller or split the document.',
    uk: 'Зображення в дизайні перевищують сумарний ліміт 32 Мп. Зменште їх або розділіть документ.',
  },
  'вместе: {v0} Мп': { en: '{v0} MP together', uk: 'разом: {v0} Мп' },
  'В файле отсутствует настоящий векторный документ .fig.': {
    en: 'The file has no real vector document of a .fig.',
    uk: 'У файлі немає справжнього векторного документа .fig.',
  },
  'В .fig отсутствует canvas.fig.': { en: 'The .fig lacks its canvas.fig.', uk: 'У .fig немає canvas.fig.' },
  'В .fig найдено несколько документов canvas.': {
    en: 'The .fig has several canvas documents.',
    uk: 'У .fig знайдено кілька документів canvas.',
  },
  'Некорректный размер ресурса .fig.': {
    en: 'A resource of the .fig has an invalid size.',
    uk: 'Некоректний розмір ресурсу .fig.',
  },
  'Некорректный размер canvas.fig.': {
    en: 'canvas.fig has an invalid size.',
    uk: 'Некоректний розмір canvas.fig.',
  },
  'Некорректные имена ресурсов в .fig.': {
    en: 'The .fig has invalid resource names.',
    uk: 'Некоректні імена ресурсів у .fig.',
  },
  'Ресурс .fig пересекается с каталогом архива.': {
    en: 'A resource of the .fig overlaps its directory.',
    uk: 'Ресурс .fig перетинається з каталогом архіву.',
  },
  'Распакованный .fig превышает допустимый размер.': {
    en: 'The unpacked .fig is too large.',
    uk: 'Розпакований .fig перевищує допустимий розмір.',
  },
  'Распакованный .fig превышает 64 МБ.': {
    en: 'The unpacked .fig is larger than 64 MB.',
    uk: 'Розпакований .fig перевищує 64 МБ.',
  },
  'Зашифрованный или ZIP64-файл .fig не поддерживается.': {
    en: 'Encrypted and ZIP64 .fig files aren’t supported.',
    uk: 'Зашифрований або ZIP64-файл .fig не підтримується.',
  },
  'Многотомные и слишком большие ZIP-контейнеры .fig не поддерживаются.': {
    en: 'Split and oversized ZIP containers aren’t supported.',
    uk: 'Багатотомні та завеликі ZIP-контейнери .fig не підтримуються.',
  },
  'Несогласованные заголовки ZIP в .fig.': {
    en: 'The ZIP headers of the .fig contradict each other.',
    uk: 'Неузгоджені заголовки ZIP у .fig.',
  },
  'Повреждённый ZIP-контейнер .fig.': {
    en: 'The ZIP container of the .fig is damaged.',
    uk: 'Пошкоджений ZIP-контейнер .fig.',
  },
  'Повреждённый каталог .fig.': { en: 'The directory of the .fig is damaged.', uk: 'Пошкоджений каталог .fig.' },
  'Повреждённая запись каталога .fig.': {
    en: 'An entry in the directory of the .fig is damaged.',
    uk: 'Пошкоджений запис каталогу .fig.',
  },
  'Повреждённый .fig: данные выходят за границы файла.': {
    en: 'The .fig is damaged: its data reaches beyond the file.',
    uk: 'Пошкоджений .fig: дані виходять за межі файлу.',
  },
  'В контейнере .fig слишком много блоков.': {
    en: 'The container of the .fig has too many blocks.',
    uk: 'У контейнері .fig забагато блоків.',
  },
  'В контейнере .fig отсутствует схема или содержимое.': {
    en: 'The container of the .fig lacks its schema or its content.',
    uk: 'У контейнері .fig немає схеми або вмісту.',
  },
  'Повреждённая схема .fig.': { en: 'The schema of the .fig is damaged.', uk: 'Пошкоджена схема .fig.' },
  'Схема .fig слишком сложная.': {
    en: 'The schema of the .fig is too complex.',
    uk: 'Схема .fig занадто складна.',
  },
  'Некорректное имя в схеме .fig.': {
    en: 'The schema of the .fig has an invalid name.',
    uk: 'Некоректне ім’я у схемі .fig.',
  },
  'Некорректный тип определения в .fig.': {
    en: 'The .fig has a definition of an invalid type.',
    uk: 'Некоректний тип визначення у .fig.',
  },
  'Неизвестный тип в схеме .fig.': {
    en: 'The schema of the .fig has an unknown type.',
    uk: 'Невідомий тип у схемі .fig.',
  },
  'Повреждённый тип в схеме .fig.': {
    en: 'The schema of the .fig has a damaged type.',
    uk: 'Пошкоджений тип у схемі .fig.',
  },
  'Неизвестное поле в .fig.': { en: 'The .fig has an unknown field.', uk: 'Невідоме поле у .fig.' },
  'Лишние данные в документе .fig.': {
    en: 'The document of the .fig has data left over.',
    uk: 'Зайві дані в документі .fig.',
  },
  'Вложенность или сложность .fig превышает допустимую.': {
    en: 'The .fig is too deep or too complex.',
    uk: 'Вкладеність або складність .fig перевищує допустиму.',
  },
  'Повреждённый блок zstd в .fig.': {
    en: 'A zstd block of the .fig is damaged.',
    uk: 'Пошкоджений блок zstd у .fig.',
  },
  'Повреждённый заголовок zstd в .fig.': {
    en: 'A zstd header of the .fig is damaged.',
    uk: 'Пошкоджений заголовок zstd у .fig.',
  },
  'Неподдерживаемый контейнер zstd в .fig.': {
    en: 'The zstd container of the .fig isn’t supported.',
    uk: 'Непідтримуваний контейнер zstd у .fig.',
  },
  'Окно распаковки .fig слишком большое для этого устройства.': {
    en: 'Unpacking the .fig takes more memory than this device has.',
    uk: 'Вікно розпакування .fig завелике для цього пристрою.',
  },
  'Этот .fig использует zstd без указанного размера. Пересохраните локальную копию в Figma.': {
    en: 'This .fig was packed with zstd and doesn’t tell its size. Save a local copy in Figma once more.',
    uk: 'Цей .fig використовує zstd без зазначеного розміру. Збережіть локальну копію у Figma ще раз.',
  },
} satisfies AreaTexts;
