import type { AreaTexts } from '#platform';

/** The panel in which plugins run. */
export default {
  'Плагин «{name}»: {text}': { en: 'Plugin “{name}”: {text}', uk: 'Плагін «{name}»: {text}' },
  'Плагины редактора': { en: 'Editor plugins', uk: 'Плагіни редактора' },
  'Дополнительные инструменты и команды. Установленные плагины запускаются здесь и изменяют активную композицию.': {
    en: 'More tools and commands. Installed plugins run here and change the open composition.',
    uk: 'Додаткові інструменти та команди. Встановлені плагіни запускаються тут і змінюють активну композицію.',
  },
  'Импорт плагина': { en: 'Import plugin', uk: 'Імпорт плагіна' },
  'Плагин установлен.': { en: 'Plugin installed.', uk: 'Плагін встановлено.' },
  Пример: { en: 'Example', uk: 'Приклад' },
  'Плагины пока не установлены': { en: 'No plugins installed yet', uk: 'Плагіни ще не встановлено' },
  'Community → Плагины → Установить или импортируйте свой .vuxextension.json.': {
    en: 'Community → Plugins → Install, or import your own .vuxextension.json.',
    uk: 'Ком’юніті → Плагіни → Встановити, або імпортуйте свій .vuxextension.json.',
  },
  'Нажатие команды разрешает этому плагину прочитать и изменить активную композицию на один запуск. Аккаунт и остальные проекты недоступны.':
    {
      en: 'A press on a command lets this plugin read and change the open composition for one run. Your account and other projects stay out of its reach.',
      uk: 'Натискання команди дозволяє цьому плагіну прочитати й змінити активну композицію на один запуск. Акаунт та інші проєкти недоступні.',
    },
  'Остановить плагин': { en: 'Stop plugin', uk: 'Зупинити плагін' },
  'JavaScript работает в отдельном Worker без доступа к аккаунту, сети и файлам. Один успешный запуск — один шаг отмены. Наборы фигур и пресетов находятся в «Дополнениях».':
    {
      en: 'JavaScript runs in a Worker of its own, without access to your account, the network or files. One successful run is one step back. Packs of shapes and presets are in “Add-ons”.',
      uk: 'JavaScript працює в окремому Worker без доступу до акаунта, мережі та файлів. Один успішний запуск — один крок скасування. Набори фігур і пресетів містяться в «Доповненнях».',
    },
  'Команда выполнена. Изменения можно отменить.': {
    en: 'Done. The changes can be undone.',
    uk: 'Команду виконано. Зміни можна скасувати.',
  },
  'Команда выполнена. Новые слои лежат под всеми остальными. Изменения можно отменить.': {
    en: 'Done. The new layers are below all the others. The changes can be undone.',
    uk: 'Команду виконано. Нові шари лежать під усіма іншими. Зміни можна скасувати.',
  },
  'Композиция изменилась во время выполнения. Запустите команду ещё раз.': {
    en: 'The composition changed meanwhile. Run the command again.',
    uk: 'Композиція змінилася під час виконання. Запустіть команду ще раз.',
  },
} satisfies AreaTexts;
