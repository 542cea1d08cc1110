import type { AreaTexts } from '../AreaTexts';

/** A request got no answer. */
const noConnection = {
  ru: 'Нет связи с сервером. Проверьте подключение и повторите действие.',
  en: 'Can’t reach the server. Check your connection and try again.',
  uk: 'Немає зв’язку із сервером. Перевірте підключення й повторіть дію.',
};

/** Why the host shell, the server or a sign-in didn't do what was asked. */
export default {
  'Сохранено на устройстве. Проверьте облачное подключение.': {
    en: 'Saved on this device. Check your cloud connection.',
    uk: 'Збережено на пристрої. Перевірте з’єднання з хмарою.',
  },
  'Устройство не ответило. Повторите действие.': {
    en: 'The device didn’t respond. Try again.',
    uk: 'Пристрій не відповів. Повторіть дію.',
  },
  'Действие отменено': { en: 'Canceled', uk: 'Дію скасовано' },
  'Сохранение отменено. Файл не сохранён.': {
    en: 'Saving was canceled. The file wasn’t saved.',
    uk: 'Збереження скасовано. Файл не збережено.',
  },
  'Студия открыта внутри другого приложения, и файл мог не сохраниться. Откройте её в обычном браузере. С аккаунтом ваши работы будут и там.':
    {
      en: 'The studio is open within another app, and the file may not have been saved. Open it in your browser. With an account, your works are there, too.',
      uk: 'Студію відкрито всередині іншого застосунку, і файл міг не зберегтися. Відкрийте її у звичайному браузері. З акаунтом ваші роботи будуть і там.',
    },
  'Не удалось выполнить действие на устройстве.': {
    en: 'The device couldn’t do this.',
    uk: 'Не вдалося виконати дію на пристрої.',
  },
  'Мост приложения ещё не готов. Откройте редактор заново.': {
    en: 'The app isn’t ready yet. Open the editor again.',
    uk: 'Застосунок ще не готовий. Відкрийте редактор знову.',
  },
  'Мост приложения не вернул идентификатор операции.': {
    en: 'The app didn’t start the action.',
    uk: 'Застосунок не розпочав дію.',
  },
  'Кодирование MP4 недоступно на этом устройстве.': {
    en: 'This device can’t encode MP4.',
    uk: 'Кодування MP4 недоступне на цьому пристрої.',
  },

  'Сервер недоступен': { en: 'The server is unavailable', uk: 'Сервер недоступний' },
  'Прокси или сеть перед сервером не пропускает такой большой запрос. Работа остаётся на этом устройстве.': {
    en: 'A proxy or network in front of the server blocks requests this large. Your work stays on this device.',
    uk: 'Проксі або мережа перед сервером не пропускає такий великий запит. Робота залишається на цьому пристрої.',
  },
  'Сервер не ответил вовремя. Повторите действие.': {
    en: 'The server took too long to respond. Try again.',
    uk: 'Сервер не відповів вчасно. Повторіть дію.',
  },
  'Облачный сервер ещё не подключён. Редактор и экспорт работают на устройстве.': {
    en: 'No cloud server is connected yet. The editor and export work on this device.',
    uk: 'Хмарний сервер ще не підключено. Редактор і експорт працюють на пристрої.',
  },
  'Ожидались JSON-данные для сервера.': { en: 'The server needs JSON data.', uk: 'Для сервера потрібні JSON-дані.' },
  'Укажите адрес сервера полностью, вместе с https://': {
    en: 'Enter the server’s full address, including https://',
    uk: 'Укажіть адресу сервера повністю, разом із https://',
  },
  'Укажите только адрес сервера, без пути, пароля и параметров.': {
    en: 'Enter only the server’s address, without a path, password, or parameters.',
    uk: 'Укажіть лише адресу сервера, без шляху, пароля та параметрів.',
  },
  'Для подключения приложения нужен HTTPS-адрес сервера.': {
    en: 'The app can only connect to an HTTPS address.',
    uk: 'Для підключення застосунку потрібна HTTPS-адреса сервера.',
  },
  'Используйте HTTPS или локальный адрес тестового сервера.': {
    en: 'Use HTTPS or the local address of a test server.',
    uk: 'Використовуйте HTTPS або локальну адресу тестового сервера.',
  },
  'Server changed during deletion': {
    ru: 'Во время удаления подключён другой сервер. Повторите действие.',
    en: 'Another server was connected during the deletion. Try again.',
    uk: 'Під час видалення підключено інший сервер. Повторіть дію.',
  },

  'Сначала подключите сервер в настройках.': {
    en: 'Connect a server in Settings first.',
    uk: 'Спочатку підключіть сервер у налаштуваннях.',
  },
  'Update the app to use this sign-in provider': {
    ru: 'Обновите приложение, чтобы войти этим способом',
    en: 'Update the app to sign in this way',
    uk: 'Оновіть застосунок, щоб увійти цим способом',
  },
  'Sign-in cancelled': { ru: 'Вход отменён', en: 'Sign-in canceled', uk: 'Вхід скасовано' },
  'Sign-in cancelled. Try again.': {
    ru: 'Вход отменён. Повторите попытку.',
    en: 'Sign-in was canceled. Try again.',
    uk: 'Вхід скасовано. Повторіть спробу.',
  },
  'Sign-in verification failed. Try again.': {
    ru: 'Не удалось подтвердить вход. Повторите попытку.',
    en: 'Couldn’t verify the sign-in. Try again.',
    uk: 'Не вдалося підтвердити вхід. Повторіть спробу.',
  },
  'Sign-in expired. Try again.': {
    ru: 'Время входа истекло. Повторите попытку.',
    en: 'The sign-in expired. Try again.',
    uk: 'Час входу минув. Повторіть спробу.',
  },
  'Sign-in request timed out': {
    ru: 'Сервер не ответил вовремя. Повторите вход.',
    en: 'The server took too long to respond. Sign in again.',
    uk: 'Сервер не відповів вчасно. Повторіть вхід.',
  },
  'Account server changed during sign-in': {
    ru: 'Во время входа подключён другой сервер. Войдите ещё раз.',
    en: 'Another server was connected during sign-in. Sign in again.',
    uk: 'Під час входу підключено інший сервер. Увійдіть ще раз.',
  },
  'Invalid sign-in address': {
    ru: 'Сервер прислал неверный адрес входа.',
    en: 'The server sent an invalid sign-in address.',
    uk: 'Сервер надіслав неправильну адресу входу.',
  },
  'Invalid sign-in response': {
    ru: 'Сервер прислал неверный ответ. Повторите вход.',
    en: 'The server sent an invalid response. Sign in again.',
    uk: 'Сервер надіслав неправильну відповідь. Повторіть вхід.',
  },

  // What Chromium, Safari and Firefox say when a request gets no answer.
  'Failed to fetch': noConnection,
  'Load failed': noConnection,
  'NetworkError when attempting to fetch resource.': noConnection,
  // And when a part of the studio that is needed for the first time can't be loaded.
  'Failed to fetch dynamically imported module: {address}': noConnection,
  "Failed to execute 'compile' on 'WebAssembly': HTTP status code is not ok": noConnection,
  'Importing a module script failed.': noConnection,
  'error loading dynamically imported module: {address}': noConnection,
  'Unable to preload CSS for {address}': noConnection,
} satisfies AreaTexts;
