import type { AreaTexts } from '#platform';

/** What others have published, and how one publishes. */
export default {
  'Публикации сообщества': { en: 'Community publications', uk: 'Публікації спільноти' },
  'Публикации пока недоступны. Локальная библиотека остаётся доступной.': {
    en: 'Publications can’t be loaded now. The library on this device is still there.',
    uk: 'Публікації поки що недоступні. Локальна бібліотека залишається доступною.',
  },
  'Войдите в аккаунт, чтобы открыть свои публикации.': {
    en: 'Sign in to see your publications.',
    uk: 'Увійдіть в акаунт, щоб відкрити свої публікації.',
  },
  'Здесь появятся проверенные публикации авторов.': {
    en: 'Reviewed publications by creators will appear here.',
    uk: 'Тут з’являться перевірені публікації авторів.',
  },
  'Убрать «{name}» из комьюнити? У всех, кто установил этот плагин, он перестанет работать.': {
    en: 'Take “{name}” out of the community? It will stop working for everybody who installed it.',
    uk: 'Прибрати «{name}» зі спільноти? У всіх, хто встановив цей плагін, він перестане працювати.',
  },
  'Убрать «{name}» из комьюнити? У тех, кто уже установил это дополнение, оно останется.': {
    en: 'Take “{name}” out of the community? Those who have installed it already keep it.',
    uk: 'Прибрати «{name}» зі спільноти? У тих, хто вже встановив це доповнення, воно залишиться.',
  },
  'Обновить плагин': { en: 'Update plugin', uk: 'Оновити плагін' },
  'Обновить дополнение': { en: 'Update add-on', uk: 'Оновити доповнення' },
  'Убрать из сохранённых': { en: 'Remove from saved', uk: 'Прибрати зі збережених' },
  'Добавлено в редактор': { en: 'Added to the editor', uk: 'Додано в редактор' },
  'Публикация не найдена.': { en: 'The publication wasn’t found.', uk: 'Публікацію не знайдено.' },
  'Тип публикации изменился. Откройте её ещё раз.': {
    en: 'This publication has become another kind. Open it again.',
    uk: 'Тип публікації змінився. Відкрийте її ще раз.',
  },
  Версия: { en: 'Version', uk: 'Версія' },
  'Создатели в Telegram': { en: 'Creators on Telegram', uk: 'Автори в Telegram' },
  'Плагин запускается только по вашей команде и работает с текущим документом. Установка не запускает его код.': {
    en: 'A plugin runs only when you tell it to, and works on the open document. Installing it doesn’t run its code.',
    uk: 'Плагін запускається лише за вашою командою та працює з поточним документом. Встановлення не запускає його код.',
  },

  'Опубликовать плагин': { en: 'Publish plugin', uk: 'Опублікувати плагін' },
  'Опубликовать дополнение': { en: 'Publish add-on', uk: 'Опублікувати доповнення' },
  'Публикация появится в комьюнити после проверки. Другие участники смогут добавить её в свой редактор.': {
    en: 'It will appear in the community after a review. Others can then add it to their editor.',
    uk: 'Публікація з’явиться в ком’юніті після перевірки. Інші учасники зможуть додати її у свій редактор.',
  },
  'Публикация сразу появится в комьюнити. Другие участники смогут добавить её в свой редактор.': {
    en: 'It will appear in the community at once. Others can then add it to their editor.',
    uk: 'Публікація одразу з’явиться в ком’юніті. Інші учасники зможуть додати її у свій редактор.',
  },
  'Ваш профиль Frestovane прикрепится к публикации автоматически.': {
    en: 'Your Frestovane profile is attached to it automatically.',
    uk: 'Ваш профіль Frestovane буде додано до публікації автоматично.',
  },
  'Необязательно: до 8 юзернеймов или ссылок t.me через запятую. Это указанные автором контакты, без подтверждения соавторства.':
    {
      en: 'Optional: up to 8 usernames or t.me links, separated by commas. These are contacts that you name; nobody checks that they took part.',
      uk: 'Необов’язково: до 8 юзернеймів або посилань t.me через кому. Це вказані автором контакти, без підтвердження співавторства.',
    },
  'Укажите до 8 корректных Telegram-юзернеймов или ссылок t.me.': {
    en: 'Enter up to 8 valid Telegram usernames or t.me links.',
    uk: 'Вкажіть до 8 коректних Telegram-юзернеймів або посилань t.me.',
  },
  'Отправить на проверку': { en: 'Send for review', uk: 'Надіслати на перевірку' },
  Опубликовать: { en: 'Publish', uk: 'Опублікувати' },
} satisfies AreaTexts;
