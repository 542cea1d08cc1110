import type { AreaTexts } from '#platform';

/** For whom plugins are, and where they come from. */
export default {
  'Возрастная группа': { en: 'Age group', uk: 'Вікова група' },
  'Укажите свою возрастную группу': { en: 'Declare your age group', uk: 'Укажіть свою вікову групу' },
  Подтвердить: { en: 'Confirm', uk: 'Підтвердити' },
  Отмена: { en: 'Cancel', uk: 'Скасувати' },
  'Храним только группу на время этой сессии, без даты рождения. Её можно изменить здесь.': {
    en: 'Only the group is stored for this session, without your birth date. You can change it here.',
    uk: 'Зберігаємо лише групу на час цієї сесії, без дати народження. Її можна змінити тут.',
  },
  'Возрастная классификация этого пакета не проверена. До проверки действует ограничение 18+. Это не подтверждение безопасности плагина.':
    {
      en: 'This package has no verified age classification. Access is restricted to 18+ until review. This does not certify plugin safety.',
      uk: 'Вікову класифікацію цього пакета не перевірено. До перевірки діє обмеження 18+. Це не підтвердження безпечності плагіна.',
    },
  'Доступ к плагину': { en: 'Plugin access', uk: 'Доступ до плагіна' },
  'Изменить возрастную группу': { en: 'Change age group', uk: 'Змінити вікову групу' },
  'Ваша возрастная группа не допускает запуск этого плагина.': {
    en: 'Your age group does not permit running this plugin.',
    uk: 'Ваша вікова група не дозволяє запуск цього плагіна.',
  },
  'Не удалось подтвердить возрастную классификацию плагина. Повторите позже.': {
    en: 'Could not verify the plugin age classification. Please try again later.',
    uk: 'Не вдалося підтвердити вікову класифікацію плагіна. Повторіть пізніше.',
  },
  'Плагин изменился или снят с публикации. Обновите его из комьюнити перед запуском.': {
    en: 'The plugin changed or was removed from publication. Update it from Community before running.',
    uk: 'Плагін змінився або знятий з публікації. Оновіть його зі спільноти перед запуском.',
  },
  'Этот плагин снят с публикации и больше не запускается. Найдите другой в комьюнити или импортируйте этот из файла, если он у вас есть.':
    {
      en: 'This plugin was taken out of Community and no longer runs. Look for another one there, or import this one from a file if you have it.',
      uk: 'Цей плагін знято з публікації, і він більше не запускається. Знайдіть інший у спільноті або імпортуйте цей із файлу, якщо він у вас є.',
    },
  'Для проверки установленного плагина подключитесь к его серверу комьюнити.': {
    en: 'Connect to this installed plugin’s Community server to verify it.',
    uk: 'Підключіться до сервера спільноти цього плагіна для перевірки.',
  },
  'Классификация не проверена': { en: 'Classification unverified', uk: 'Класифікацію не перевірено' },
} satisfies AreaTexts;
