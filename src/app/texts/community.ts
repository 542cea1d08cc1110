import type { AreaTexts } from '#platform';

/** The community page with its works and the add-ons on this device. */
export default {
  'Frestovane - Community': { en: 'Frestovane - Community', uk: 'Frestovane - Community' },
  'Лента шаблонов': { en: 'Template feed', uk: 'Стрічка шаблонів' },
  'Раздел комьюнити': { en: 'Community section', uk: 'Розділ ком’юніті' },
  Works: { ru: 'Работы', uk: 'Роботи' },
  Плагины: { en: 'Plugins', uk: 'Плагіни' },
  Дополнения: { en: 'Add-ons', uk: 'Доповнення' },
  'UI Kits': { en: 'UI kits', uk: 'UI Kits' },
  'Поиск в комьюнити': { en: 'Search the community', uk: 'Пошук у ком’юніті' },
  'Показать в комьюнити': { en: 'Show in the community', uk: 'Показати в ком’юніті' },
  'Все публикации': { en: 'All publications', uk: 'Усі публікації' },
  Сохранённые: { en: 'Saved', uk: 'Збережені' },
  'Мои публикации': { en: 'My publications', uk: 'Мої публікації' },
  'Кабинет автора': { en: 'Your profile', uk: 'Кабінет автора' },

  'Работы сообщества': { en: 'Community works', uk: 'Роботи спільноти' },
  Загрузка: { en: 'Loading', uk: 'Завантаження' },
  'Комьюнити пока недоступно. Шаблоны и ваши файлы работают офлайн.': {
    en: 'The community is unavailable right now. Templates and your files work offline.',
    uk: 'Ком’юніті поки що недоступне. Шаблони та ваші файли працюють офлайн.',
  },
  'По этому запросу пока ничего нет': {
    en: 'Nothing found',
    uk: 'За цим запитом поки що нічого немає',
  },
  'Попробуйте другое название или очистите поиск.': {
    en: 'Try another name or clear the search.',
    uk: 'Спробуйте іншу назву або очистьте пошук.',
  },
  'Поделитесь первой работой с сообществом': {
    en: 'Share the first work with the community',
    uk: 'Поділіться першою роботою зі спільнотою',
  },
  'Опубликуйте шаблон из меню своего проекта.': {
    en: 'Publish a template from the menu of one of your projects.',
    uk: 'Опублікуйте шаблон із меню свого проєкту.',
  },
  'Мои проекты': { en: 'My projects', uk: 'Мої проєкти' },
  'Publish a work': { ru: 'Опубликовать работу', uk: 'Опублікувати роботу' },

  Сохранено: { en: 'Saved', uk: 'Збережено' },
  Сохранить: { en: 'Save', uk: 'Зберегти' },
  'Создать свою версию': { en: 'Make your own version', uk: 'Створити свою версію' },
  'Снять публикацию': { en: 'Unpublish', uk: 'Зняти публікацію' },

  'Открыть в дизайне': { en: 'Open in design', uk: 'Відкрити в дизайні' },
  'Пакеты на устройстве': { en: 'Add-ons on this device', uk: 'Пакети на пристрої' },
  Import: { ru: 'Импорт', uk: 'Імпорт' },
  'Нет сохранённых дополнений': { en: 'No saved add-ons', uk: 'Немає збережених доповнень' },
  'Импортируйте первое дополнение': { en: 'Import your first add-on', uk: 'Імпортуйте перше доповнення' },
  'Найти дополнения': { en: 'Find add-ons', uk: 'Знайти доповнення' },
  'Import .vuxplugin.json': { ru: 'Импортировать .vuxplugin.json', uk: 'Імпортувати .vuxplugin.json' },
  'Сохранение и установка работают без аккаунта. Импортируйте пакеты друзей или делитесь файлом дополнения. Здесь показаны локальные пакеты и инструменты Frestovane.':
    {
      en: 'Saving and installing work without an account. Import your friends’ add-ons or share an add-on’s file. You see the add-ons on this device and Frestovane’s own tools.',
      uk: 'Збереження та встановлення працюють без акаунта. Імпортуйте пакети друзів або діліться файлом доповнення. Тут показано локальні пакети та інструменти Frestovane.',
    },

  'О дополнении {v0}': { en: 'About the add-on {v0}', uk: 'Про доповнення {v0}' },
  Installed: { ru: 'Установлено', uk: 'Встановлено' },
  Install: { ru: 'Установить', uk: 'Встановити' },
  Отключить: { en: 'Turn off', uk: 'Вимкнути' },
  Установить: { en: 'Install', uk: 'Встановити' },
  'Опубликовать дополнение': { en: 'Publish add-on', uk: 'Опублікувати доповнення' },
  'Сохранить дополнение': { en: 'Save add-on', uk: 'Зберегти доповнення' },
  'Убрать из Saved': { en: 'Remove from saved', uk: 'Прибрати зі збережених' },
  'Сохранить в Saved': { en: 'Save', uk: 'Зберегти' },

  Version: { ru: 'Версия', uk: 'Версія' },
  'Shapes ·': { ru: 'Фигуры ·', uk: 'Фігури ·' },
  'Effects ·': { ru: 'Эффекты ·', uk: 'Ефекти ·' },
  'Motion ·': { ru: 'Движения ·', uk: 'Рухи ·' },
  'Эффекты подходят для видео, PNG и SVG. Для векторных Lottie/TGS их нужно отключить.': {
    en: 'Effects work in video, PNG and SVG. Turn them off for vector Lottie and TGS.',
    uk: 'Ефекти підходять для відео, PNG і SVG. Для векторних Lottie/TGS їх потрібно вимкнути.',
  },
  'Отключить дополнение': { en: 'Turn off add-on', uk: 'Вимкнути доповнення' },
  'Установить дополнение': { en: 'Install add-on', uk: 'Встановити доповнення' },
  'Экспорт .vuxplugin.json': { en: 'Export .vuxplugin.json', uk: 'Експорт .vuxplugin.json' },
  'Удалить «{name}»? Добавленные из него слои в проектах сохранятся, сам пакет вернёт только его файл.': {
    en: 'Delete “{name}”? Layers that came from it stay in your projects. Only its file brings the add-on back.',
    uk: 'Видалити «{name}»? Додані з нього шари в проєктах залишаться, сам пакет поверне лише його файл.',
  },
  'Убрать «{title}» из комьюнити? Версии, которые из неё уже сделали, останутся.': {
    en: 'Take “{title}” out of the community? Versions that others have made of it stay.',
    uk: 'Прибрати «{title}» зі спільноти? Версії, які з неї вже зробили, залишаться.',
  },
  'Удалить пакет с устройства': { en: 'Delete add-on from this device', uk: 'Видалити пакет із пристрою' },
} satisfies AreaTexts;
