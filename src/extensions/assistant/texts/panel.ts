import type { AreaTexts } from '#platform';

/** The conversation, and the proposal in it. */
export default {
  'AI · текущий проект': { en: 'AI · current project', uk: 'ШІ · поточний проєкт' },
  'Подключение AI': { en: 'AI connection', uk: 'Підключення ШІ' },
  'Подключите API OpenAI или Anthropic. Нужны API-ключ и доступ к модели в кабинете провайдера. Кредиты API зависят от вашего аккаунта. Ключ хранится только до закрытия этого чата.':
    {
      en: 'Connect the OpenAI or Anthropic API. You need an API key and access to a model in the provider’s console. API credits depend on your account there. The key is only kept until you close this chat.',
      uk: 'Підключіть API OpenAI або Anthropic. Потрібні API-ключ і доступ до моделі в кабінеті провайдера. Кредити API залежать від вашого акаунта. Ключ зберігається лише до закриття цього чату.',
    },
  Провайдер: { en: 'Provider', uk: 'Провайдер' },
  Модель: { en: 'Model', uk: 'Модель' },
  'ID модели из кабинета API': { en: 'Model ID from the API console', uk: 'ID моделі з кабінету API' },
  'API-ключ': { en: 'API key', uk: 'API-ключ' },
  'Workspace ID (необязательно)': { en: 'Workspace ID (optional)', uk: 'Workspace ID (необов’язково)' },
  'Нужен, если API-ключ Anthropic не привязан к рабочему пространству.': {
    en: 'Needed if your Anthropic API key doesn’t belong to a workspace.',
    uk: 'Потрібен, якщо API-ключ Anthropic не прив’язаний до робочого простору.',
  },
  'При отправке структура активной композиции и запрос передаются выбранному провайдеру через сервер студии. Медиафайлы, другие проекты и аккаунты не передаются.':
    {
      en: 'Your request and the structure of the open composition go to the chosen provider through the studio’s server. Media files, other projects and accounts don’t.',
      uk: 'Під час надсилання структура активної композиції та запит передаються вибраному провайдеру через сервер студії. Медіафайли, інші проєкти й акаунти не передаються.',
    },
  'Чтобы отправить запрос, укажите модель и API-ключ.': {
    en: 'To send a request, fill in the model and the API key.',
    uk: 'Щоб надіслати запит, укажіть модель і API-ключ.',
  },
  'Такой план ИИ не сработает, и в проекте ничего не изменилось. Уточните запрос.': {
    en: 'The assistant’s plan doesn’t work, and nothing in the project has changed. Put your request in other words.',
    uk: 'Такий план ШІ не спрацює, і в проєкті нічого не змінилося. Уточніть запит.',
  },
  'Анимация не приложена.': {
    en: 'The animation isn’t attached.',
    uk: 'Анімацію не додано.',
  },
  Сервер: { en: 'Server', uk: 'Сервер' },

  'Чат проекта': { en: 'Project chat', uk: 'Чат проєкту' },
  'Что анимируем?': { en: 'What should we animate?', uk: 'Що анімуємо?' },
  'Опишите движение, слои и ключевые кадры. AI подготовит изменения — вы решаете, применять ли их.': {
    en: 'Describe the motion, the layers and the keyframes. AI prepares the changes, and you decide whether to apply them.',
    uk: 'Опишіть рух, шари та ключові кадри. ШІ підготує зміни — ви вирішуєте, чи застосовувати їх.',
  },
  'Плавно появиться за секунду': { en: 'Fade in over one second', uk: 'Плавно з’явитися за секунду' },
  'Создай пульсацию выделенного слоя': { en: 'Make the selected layer pulse', uk: 'Створи пульсацію виділеного шару' },
  'Добавь прикреплённый стикер': { en: 'Add the attached sticker', uk: 'Додай прикріплений стикер' },
  Вы: { en: 'You', uk: 'Ви' },
  'Готовлю изменения…': { en: 'Preparing changes…', uk: 'Готую зміни…' },

  'Отправить заново': { en: 'Send again', uk: 'Надіслати знову' },
  'Предложение · {count}': { en: 'Proposal · {count}', uk: 'Пропозиція · {count}' },
  'Будут заменены или удалены существующие ключи ({count}).': {
    en: 'Existing keyframes will be replaced or deleted ({count}).',
    uk: 'Буде замінено або видалено наявні ключі ({count}).',
  },
  'Проект изменился. Отправьте запрос заново, чтобы не затереть правки.': {
    en: 'The project has changed. Send your request again, so that no edits are lost.',
    uk: 'Проєкт змінився. Надішліть запит знову, щоб не затерти правки.',
  },
  'Применить к проекту': { en: 'Apply to the project', uk: 'Застосувати до проєкту' },
  Отклонить: { en: 'Reject', uk: 'Відхилити' },
  'Готово. Все изменения можно отменить одним действием.': {
    en: 'Done. You can undo all changes in one step.',
    uk: 'Готово. Усі зміни можна скасувати однією дією.',
  },

  'До 3 анимаций, каждая не больше 8 МБ.': {
    en: 'Up to 3 animations, each up to 8 MB.',
    uk: 'До 3 анімацій, кожна не більша за 8 МБ.',
  },
  'Убрать вложение': { en: 'Remove the attachment', uk: 'Прибрати вкладення' },
  'Запрос AI': { en: 'AI request', uk: 'Запит ШІ' },
  'Например: перемести слой в центр и добавь два ключа…': {
    en: 'For example: move the layer to the center and add two keyframes…',
    uk: 'Наприклад: перемісти шар у центр і додай два ключі…',
  },
  Отправить: { en: 'Send', uk: 'Надіслати' },
  Остановить: { en: 'Stop', uk: 'Зупинити' },
} satisfies AreaTexts;
