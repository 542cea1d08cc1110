import type { AreaTexts } from '#platform';

/** What people read while they share a project. */
export default {
  'Undo: {label}': { ru: 'Отмена: {label}', uk: 'Скасування: {label}' },
  'Redo: {label}': { ru: 'Возврат: {label}', uk: 'Повернення: {label}' },
  'Опорная точка X': { en: 'Anchor X', uk: 'Опорна точка X' },
  'Опорная точка Y': { en: 'Anchor Y', uk: 'Опорна точка Y' },
  'Ширина обводки': { en: 'Stroke width', uk: 'Ширина обведення' },
  'Студия обновилась. Откройте страницу заново.': {
    en: 'The studio was updated. Reload the page.',
    uk: 'Студія оновилася. Відкрийте сторінку заново.',
  },
  'Прокси или сеть перед сервером не пропускает WebSocket, без которого нельзя работать вместе. Изменения остаются на этом устройстве.':
    {
      en: 'A proxy or network in front of the server blocks WebSockets, which working together needs. Your changes stay on this device.',
      uk: 'Проксі або мережа перед сервером не пропускає WebSocket, без якого не можна працювати разом. Зміни залишаються на цьому пристрої.',
    },
  'Элемент изменён другим участником.': {
    en: 'Another member has changed this.',
    uk: 'Елемент змінено іншим учасником.',
  },
  'Родительский элемент удалён или изменён.': {
    en: 'What it belonged to was deleted or changed.',
    uk: 'Батьківський елемент видалено або змінено.',
  },
  'Изменилась частота кадров или некорректное время ключа.': {
    en: 'The frame rate has changed, or the keyframe has no valid time.',
    uk: 'Змінилася частота кадрів або некоректний час ключа.',
  },
  'На этом кадре уже существует другой ключ.': {
    en: 'There is another keyframe on this frame.',
    uk: 'На цьому кадрі вже є інший ключ.',
  },
  'Аккаунт изменился. Откройте проект заново.': {
    en: 'The account has changed. Open the project again.',
    uk: 'Акаунт змінився. Відкрийте проєкт знову.',
  },
  'Аккаунт или сервер изменился. Откройте проект заново.': {
    en: 'The account or server has changed. Open the project again.',
    uk: 'Акаунт або сервер змінився. Відкрийте проєкт знову.',
  },
  'Аккаунт изменился. Локальные изменения остались в прежнем аккаунте.': {
    en: 'The account has changed. Your local changes stay with the earlier account.',
    uk: 'Акаунт змінився. Локальні зміни залишилися в попередньому акаунті.',
  },
  'Права изменились. Сохраните локальную копию изменений.': {
    en: 'Your access has changed. Save a local copy of your changes.',
    uk: 'Права змінилися. Збережіть локальну копію змін.',
  },
  'Сессия закончилась или доступ отозван. Сохраните локальную копию.': {
    en: 'The session ended or access was taken away. Save a local copy.',
    uk: 'Сесія завершилася або доступ відкликано. Збережіть локальну копію.',
  },
  'Владелец архивировал проект, его копия — среди ваших проектов. Последние правки сохраните в локальную копию.': {
    en: 'The owner archived the project; its copy is among your projects. Save a local copy of your latest changes.',
    uk: 'Власник архівував проєкт, його копія — серед ваших проєктів. Останні зміни збережіть у локальну копію.',
  },
  'Сервер вернулся к более раннему состоянию проекта. Сохраните свою версию как копию.': {
    en: 'The server went back to an earlier state of the project. Save your version as a copy.',
    uk: 'Сервер повернувся до попереднього стану проєкту. Збережіть свою версію як копію.',
  },
  'Сессия изменилась.': { en: 'The session has changed.', uk: 'Сесія змінилася.' },
  'Совместная сессия закрыта.': { en: 'The shared project is closed.', uk: 'Спільну сесію закрито.' },
  'Сначала сохраните локальную копию или согласуйте конфликт.': {
    en: 'First save a local copy or resolve the conflict.',
    uk: 'Спочатку збережіть локальну копію або узгодьте конфлікт.',
  },
  'Сначала синхронизируйте очередь изменений.': {
    en: 'First let your changes reach the server.',
    uk: 'Спочатку синхронізуйте чергу змін.',
  },
  'Очередь заполнена. Подключитесь к серверу или сохраните локальную копию.': {
    en: 'Too many changes are waiting. Connect to the server or save a local copy.',
    uk: 'Чергу заповнено. Під’єднайтеся до сервера або збережіть локальну копію.',
  },
  'Очередь заполнена. Сохраните локальную копию.': {
    en: 'Too many changes are waiting. Save a local copy.',
    uk: 'Чергу заповнено. Збережіть локальну копію.',
  },
  'В совместном проекте может быть до 512 разных изображений. Удалите лишние.': {
    en: 'A shared project can have up to 512 different images. Delete some.',
    uk: 'У спільному проєкті може бути до 512 різних зображень. Видаліть зайві.',
  },
  'изображений: {v0}': { en: 'images: {v0}', uk: 'зображень: {v0}' },
  'Локальная очередь превышает допустимый объём памяти.': {
    en: 'The changes kept on this device take too much memory.',
    uk: 'Локальна черга перевищує дозволений обсяг пам’яті.',
  },
  'Локальная очередь превышает допустимый размер.': {
    en: 'This device keeps too many changes.',
    uk: 'Локальна черга перевищує дозволений розмір.',
  },
  'Часть совместных проектов сейчас не читается на этом устройстве. Загрузите страницу заново.': {
    en: 'Some shared projects can’t be read on this device right now. Reload the page.',
    uk: 'Частина спільних проєктів зараз не читається на цьому пристрої. Перезавантажте сторінку.',
  },
  'Нельзя создать цикл следования.': {
    en: 'You can’t follow someone who follows others, or yourself.',
    uk: 'Не можна створити цикл стеження.',
  },
} satisfies AreaTexts;
