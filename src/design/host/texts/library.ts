import type { AreaTexts } from '#platform';

/** The library of designs. */
export default {
  Дизайн: { en: 'Design', uk: 'Дизайн' },
  'Создавайте интерфейсы. Превращайте их в анимации.': {
    en: 'Design interfaces. Turn them into animations.',
    uk: 'Створюйте інтерфейси. Перетворюйте їх на анімації.',
  },
  'Новый дизайн': { en: 'New design', uk: 'Новий дизайн' },
  'Импорт .fig': { en: 'Import .fig', uk: 'Імпорт .fig' },
  'Найти дизайн': { en: 'Find a design', uk: 'Знайти дизайн' },
  'Синхронизировать дизайны': { en: 'Sync designs', uk: 'Синхронізувати дизайни' },
  'Автоматическая синхронизация включена': { en: 'Syncs automatically', uk: 'Автоматичну синхронізацію ввімкнено' },
  'Дизайны сохраняются на этом устройстве': {
    en: 'Designs are saved on this device',
    uk: 'Дизайни зберігаються на цьому пристрої',
  },
  'Дизайны синхронизированы': { en: 'Designs are synced', uk: 'Дизайни синхронізовано' },
  'Ваши дизайны': { en: 'Your designs', uk: 'Ваші дизайни' },
  'Дизайны не найдены': { en: 'No designs found', uk: 'Дизайни не знайдено' },
  'Попробуйте другое название.': { en: 'Try another name.', uk: 'Спробуйте іншу назву.' },
  'Ваш следующий экран начинается здесь': {
    en: 'Your next screen begins here',
    uk: 'Ваш наступний екран починається тут',
  },
  'Откройте файл .fig или создайте дизайн с нуля. Страницы и слои останутся редактируемыми.': {
    en: 'Open a .fig file, or begin with an empty design. Pages and layers stay editable.',
    uk: 'Відкрийте файл .fig або створіть дизайн з нуля. Сторінки й шари можна буде редагувати.',
  },
  'Фреймы, текст, векторы, компоненты и авторазметка. Выберите элементы и нажмите «Анимировать», чтобы продолжить в Frestovane.':
    {
      en: 'Frames, text, vectors, components and auto layout. Select elements and press “Animate” to go on with them as an animation.',
      uk: 'Фрейми, текст, вектори, компоненти й автолейаут. Виберіть елементи й натисніть «Анімувати», щоб продовжити з ними в анімації.',
    },
  'Открываем редактор дизайна…': { en: 'Opening the design editor…', uk: 'Відкриваємо редактор дизайну…' },
  'Дизайн изменён и в другом месте. Ваши правки открыты здесь как копия.': {
    en: 'The design was also changed elsewhere. Your edits are open here as a copy.',
    uk: 'Дизайн змінено й в іншому місці. Ваші правки відкрито тут як копію.',
  },
  'Дизайн изменён на другом устройстве. Выберите снова, что анимировать.': {
    en: 'This design was changed on another device. Select again what to animate.',
    uk: 'Дизайн змінено на іншому пристрої. Виберіть ще раз, що анімувати.',
  },
  'Ваши правки открыты здесь как копия.': {
    en: 'Your edits are open here as a copy.',
    uk: 'Ваші правки відкрито тут як копію.',
  },
  'Создать копию': { en: 'Make a copy', uk: 'Створити копію' },
  'Дизайн удалён.': { en: 'This design was deleted.', uk: 'Дизайн видалено.' },
  'Дизайн удалён в другом окне. Здесь открыта его копия.': {
    en: 'The design was deleted in another window. This is a copy of it.',
    uk: 'Дизайн видалено в іншому вікні. Тут відкрито його копію.',
  },
  'Скачать .fig': { en: 'Download .fig', uk: 'Завантажити .fig' },
  'Копировать дизайн': { en: 'Copy design', uk: 'Копіювати дизайн' },
  'Удалить дизайн': { en: 'Delete design', uk: 'Видалити дизайн' },
  'Исходный .fig': { en: 'Original .fig', uk: 'Початковий .fig' },
  'Есть разные версии · создайте копию': {
    en: 'Versions differ · make a copy',
    uk: 'Є різні версії · створіть копію',
  },
  'Удалён на другом устройстве · создайте копию': {
    en: 'Deleted on another device · make a copy',
    uk: 'Видалено на іншому пристрої · створіть копію',
  },
  'Локальные правки': { en: 'Changed on this device', uk: 'Локальні правки' },
  'В облаке': { en: 'In the cloud', uk: 'У хмарі' },
  'На устройстве · ожидает синхронизации': {
    en: 'On this device · waiting to sync',
    uk: 'На пристрої · очікує синхронізації',
  },
  Копия: { en: 'Copy', uk: 'Копія' },
  'Удалится только локальная копия дизайна. Последние правки есть только в ней. Это нельзя отменить.': {
    en: 'Only this device’s copy of the design is deleted. Your latest edits are only there. This can’t be undone.',
    uk: 'Видалиться лише локальна копія дизайну. Останні зміни є тільки в ній. Це не можна скасувати.',
  },
  'Дизайн будет удалён из библиотеки и облака. Это нельзя отменить. Анимации, созданные из него, сохранятся.': {
    en: 'The design is deleted from the library and the cloud. This can’t be undone. Animations made of it stay.',
    uk: 'Дизайн буде видалено з бібліотеки та хмари. Це не можна скасувати. Анімації, створені з нього, збережуться.',
  },
  'Аккаунт изменился. Откройте проект ещё раз.': {
    en: 'The account has changed. Open the project again.',
    uk: 'Акаунт змінився. Відкрийте проєкт ще раз.',
  },
  'Дизайн недоступен на устройстве. Подключитесь к облаку.': {
    en: 'The design isn’t on this device. Connect to the cloud.',
    uk: 'Дизайн недоступний на пристрої. Підключіться до хмари.',
  },
  'Для удаления облачного дизайна подключитесь к серверу.': {
    en: 'Connect to the server to delete a design from the cloud.',
    uk: 'Щоб видалити дизайн із хмари, підключіться до сервера.',
  },
  'Файлы .fig добавлены в список дизайнов.': {
    en: 'The .fig files are in your list of designs.',
    uk: 'Файли .fig додано до списку дизайнів.',
  },
  'Редактор не загрузился. Проверьте подключение и откройте дизайн ещё раз.': {
    en: 'The editor didn’t load. Check your connection, then open the design again.',
    uk: 'Редактор не завантажився. Перевірте підключення й відкрийте дизайн ще раз.',
  },
} satisfies AreaTexts;
