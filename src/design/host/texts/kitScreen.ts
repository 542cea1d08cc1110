import type { AreaTexts } from '#platform';

/** The screen of UI kits. */
export default {
  'На текущий холст': { en: 'Add to canvas', uk: 'На поточне полотно' },
  'Компоненты для дизайна': { en: 'Components for designs', uk: 'Компоненти для дизайну' },
  'Компоненты для движения': { en: 'Components for motion', uk: 'Компоненти для руху' },
  'Откройте .fig или выберите компоненты UI-кита. Они появятся в разделе «Дизайн».': {
    en: 'Open a .fig file or select components of a UI kit. They appear under “Design”.',
    uk: 'Відкрийте .fig або виберіть компоненти UI-кіта. Вони з’являться в розділі «Дизайн».',
  },
  'Соберите холст из нужных частей UI-кита. Каждый элемент остаётся векторным и доступным для анимации.': {
    en: 'Build your canvas from the parts of a UI kit. Each stays a vector that you can animate.',
    uk: 'Зберіть полотно з потрібних частин UI-кіта. Кожен елемент лишається векторним і доступним для анімації.',
  },
  'Поиск UI Kits': { en: 'Search UI kits', uk: 'Пошук UI Kits' },
  'Найти UI Kit': { en: 'Find a UI kit', uk: 'Знайти UI Kit' },
  'Импорт UI Kit': { en: 'Import a UI kit', uk: 'Імпорт UI Kit' },
  'Обновить на устройстве': { en: 'Update on this device', uk: 'Оновити на пристрої' },
  'На устройстве': { en: 'On this device', uk: 'На пристрої' },
  'Сохранённые наборы появятся здесь.': { en: 'Saved kits appear here.', uk: 'Збережені набори з’являться тут.' },
  'Импортируйте .vuxkit.json из Figma Bridge или скачайте набор из комьюнити.': {
    en: 'Import a .vuxkit.json file from the Figma Bridge, or download a kit from the community.',
    uk: 'Імпортуйте .vuxkit.json із Figma Bridge або завантажте набір із ком’юніті.',
  },
  Маски: { en: 'Masks', uk: 'Маски' },
  Градиенты: { en: 'Gradients', uk: 'Градієнти' },
  Паттерны: { en: 'Patterns', uk: 'Патерни' },
  'Загружаем описания наборов…': { en: 'Loading the kits…', uk: 'Завантажуємо описи наборів…' },
  'Комьюнити недоступно. Локальные наборы работают.': {
    en: 'The community isn’t available. The kits on this device work.',
    uk: 'Ком’юніті недоступне. Локальні набори працюють.',
  },
  'Войдите в аккаунт, чтобы открыть библиотеку.': {
    en: 'Sign in to open your library.',
    uk: 'Увійдіть в акаунт, щоб відкрити бібліотеку.',
  },
  'Здесь пока нет опубликованных наборов.': {
    en: 'No kits are published here yet.',
    uk: 'Тут поки що немає опублікованих наборів.',
  },
  'Ваши публикации': { en: 'Your publications', uk: 'Ваші публікації' },
  'Открыть .fig в дизайне': { en: 'Opens its .fig file as a design', uk: 'Відкрити .fig у дизайні' },
  'Выбрать компоненты': { en: 'Select components', uk: 'Вибрати компоненти' },
  'Компоненты офлайн': { en: 'Components offline', uk: 'Компоненти офлайн' },
  'На устройство': { en: 'Keep on device', uk: 'На пристрій' },
  'В Saved': { en: 'Save', uk: 'Зберегти' },
  'Убрать из Saved': { en: 'Remove from saved', uk: 'Прибрати зі збережених' },
  'Снять публикацию: {v0}': { en: 'Unpublish: {v0}', uk: 'Зняти публікацію: {v0}' },
  'Набор больше не находится на устройстве. Импортируйте его ещё раз.': {
    en: 'The kit is no longer on this device. Import it again.',
    uk: 'Набору більше немає на пристрої. Імпортуйте його ще раз.',
  },
  'UI Kit добавлен на устройство. Выберите нужные компоненты.': {
    en: 'The UI kit is on this device. Select the components that you need.',
    uk: 'UI Kit додано на пристрій. Виберіть потрібні компоненти.',
  },
  'Для сохранения войдите в аккаунт.': { en: 'Sign in to save kits.', uk: 'Щоб зберегти, увійдіть в акаунт.' },
  'Набор скачан на устройство и доступен офлайн.': {
    en: 'The kit is on this device and works offline.',
    uk: 'Набір завантажено на пристрій, він доступний офлайн.',
  },
  'Для публикации войдите в аккаунт в настройках.': {
    en: 'To publish, sign in under Settings.',
    uk: 'Щоб опублікувати, увійдіть в акаунт у налаштуваннях.',
  },
  'UI Kit отправлен на проверку. После одобрения он появится в комьюнити.': {
    en: 'The UI kit was sent for review. Once approved, it appears in the community.',
    uk: 'UI Kit надіслано на перевірку. Після схвалення він з’явиться в ком’юніті.',
  },
  'UI Kit опубликован в комьюнити.': {
    en: 'The UI kit is published in the community.',
    uk: 'UI Kit опубліковано в ком’юніті.',
  },
  'Удалить с устройства': { en: 'Delete from device', uk: 'Видалити з пристрою' },
  'Удалить «{name}» из комьюнити? Уже вставленные в проекты компоненты сохранятся.': {
    en: 'Remove “{name}” from the community? Components already in projects stay there.',
    uk: 'Видалити «{name}» із ком’юніті? Уже вставлені в проєкти компоненти збережуться.',
  },
  'Удалить «{name}» из локальной библиотеки? Уже вставленные в проекты компоненты сохранятся.': {
    en: 'Delete “{name}” from this device? Components already in projects stay there.',
    uk: 'Видалити «{name}» із локальної бібліотеки? Уже вставлені в проєкти компоненти збережуться.',
  },
  'Удалить набор': { en: 'Delete kit', uk: 'Видалити набір' },
  'Выберите компоненты для вставки. Исходный набор остаётся в библиотеке.': {
    en: 'Select what to insert. The kit itself stays in the library.',
    uk: 'Виберіть компоненти для вставлення. Сам набір лишається в бібліотеці.',
  },
  'Поиск компонентов': { en: 'Search components', uk: 'Пошук компонентів' },
  'Найти компонент': { en: 'Find a component', uk: 'Знайти компонент' },
  'Выбрано:': { en: 'Selected:', uk: 'Вибрано:' },
  'Снять выбор': { en: 'Clear selection', uk: 'Зняти вибір' },
  'Выбрать найденные': { en: 'Select all found', uk: 'Вибрати знайдені' },
  'Компонент: {v0}': { en: 'Component: {v0}', uk: 'Компонент: {v0}' },
  'Опубликовать UI Kit': { en: 'Publish UI kit', uk: 'Опублікувати UI Kit' },
  '«{name}» станет доступен всем в комьюнити. Под публикацией появится ваш профиль Frestovane. Другие пользователи смогут сохранять и изменять копии компонентов.':
    {
      en: 'Everybody in the community will see “{name}” with your profile below it. Others can save copies of its components and change them.',
      uk: '«{name}» стане доступним усім у ком’юніті. Під публікацією з’явиться ваш профіль. Інші користувачі зможуть зберігати й змінювати копії компонентів.',
    },
  'Прикрепить .fig к набору': { en: 'Attach a .fig file', uk: 'Додати .fig до набору' },
  'Убрать файл .fig': { en: 'Remove the .fig file', uk: 'Прибрати файл .fig' },
  'Необязательно: исходный дизайн до 6 МиБ откроется в разделе «Дизайн».': {
    en: 'Optional: a source design of up to 6 MiB, which opens under “Design”.',
    uk: 'Необов’язково: початковий дизайн до 6 МіБ відкриється в розділі «Дизайн».',
  },
  'Опубликовать набор': { en: 'Publish kit', uk: 'Опублікувати набір' },
  'Локальный векторный набор': { en: 'Vector kit on this device', uk: 'Локальний векторний набір' },
  'Скачать UI Kit: {v0}': { en: 'Download UI kit: {v0}', uk: 'Завантажити UI Kit: {v0}' },
  'Опубликовать UI Kit: {v0}': { en: 'Publish UI kit: {v0}', uk: 'Опублікувати UI Kit: {v0}' },
  'Удалить локальный UI Kit: {v0}': {
    en: 'Delete UI kit from device: {v0}',
    uk: 'Видалити локальний UI Kit: {v0}',
  },
} satisfies AreaTexts;
