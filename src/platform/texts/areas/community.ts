import type { AreaTexts } from '../TranslationEntry';

/** The community page with its works and the add-ons on this device. */
export const communityTexts: AreaTexts = {
  'Vux - Community': { ru: 'Vux - Community', en: 'Vux - Community', uk: 'Vux - Community' },
  'Лента шаблонов': ['Template feed', 'Стрічка шаблонів'],
  'Раздел комьюнити': ['Community section', 'Розділ ком’юніті'],
  Works: { ru: 'Работы', en: 'Works', uk: 'Роботи' },
  Плагины: ['Plugins', 'Плагіни'],
  Дополнения: ['Add-ons', 'Доповнення'],
  'UI Kits': { ru: 'UI Kits', en: 'UI kits', uk: 'UI Kits' },
  'Поиск в комьюнити': ['Search the community', 'Пошук у ком’юніті'],
  'Показать в комьюнити': ['Show in the community', 'Показати в ком’юніті'],
  'Все публикации': ['All publications', 'Усі публікації'],
  Сохранённые: ['Saved', 'Збережені'],
  'Мои публикации': ['My publications', 'Мої публікації'],
  'Кабинет автора': ['Creator page', 'Кабінет автора'],

  'Работы сообщества': ['Community works', 'Роботи спільноти'],
  Загрузка: ['Loading', 'Завантаження'],
  'Комьюнити пока недоступно. Шаблоны и ваши файлы работают офлайн.': [
    'The community is unavailable right now. Templates and your files work offline.',
    'Ком’юніті поки недоступне. Шаблони та ваші файли працюють офлайн.',
  ],
  'По этому запросу пока ничего нет': ['Nothing found for this search yet', 'За цим запитом поки нічого немає'],
  'Попробуйте другое название или очистите поиск.': [
    'Try another name or clear the search.',
    'Спробуйте іншу назву або очистьте пошук.',
  ],
  'Поделитесь первой работой с сообществом': [
    'Share the first work with the community',
    'Поділіться першою роботою зі спільнотою',
  ],
  'Опубликуйте шаблон из меню своего проекта.': [
    'Publish a template from the menu of one of your projects.',
    'Опублікуйте шаблон із меню свого проєкту.',
  ],
  'Мои проекты': ['My projects', 'Мої проєкти'],
  'Publish a work': { ru: 'Опубликовать работу', en: 'Publish a work', uk: 'Опублікувати роботу' },

  Сохранено: ['Saved', 'Збережено'],
  Сохранить: ['Save', 'Зберегти'],
  'Создать свою версию': ['Make your own version', 'Створити свою версію'],
  'Снять публикацию': ['Withdraw publication', 'Зняти публікацію'],

  'Открыть в дизайне': ['Open in design', 'Відкрити в дизайні'],
  'Пакеты на устройстве': ['Packs on this device', 'Пакети на пристрої'],
  Import: { ru: 'Импорт', en: 'Import', uk: 'Імпорт' },
  'Нет сохранённых дополнений': ['No saved add-ons', 'Немає збережених доповнень'],
  'Импортируйте первое дополнение': ['Import your first add-on', 'Імпортуйте перше доповнення'],
  'Найти дополнения': ['Find add-ons', 'Знайти доповнення'],
  'Import .vuxplugin.json': {
    ru: 'Импортировать .vuxplugin.json',
    en: 'Import .vuxplugin.json',
    uk: 'Імпортувати .vuxplugin.json',
  },
  'Сохранение и установка работают без аккаунта. Импортируйте пакеты друзей или делитесь файлом дополнения. Здесь показаны локальные пакеты и инструменты Frestovane.':
    [
      'Saving and installing work without an account. Import your friends’ packs or share an add-on’s file. You see the packs on this device and Frestovane’s own tools.',
      'Збереження та встановлення працюють без акаунта. Імпортуйте пакети друзів або діліться файлом доповнення. Тут показано локальні пакети та інструменти Frestovane.',
    ],

  'О дополнении {v0}': ['About the add-on {v0}', 'Про доповнення {v0}'],
  Installed: { ru: 'Установлено', en: 'Installed', uk: 'Встановлено' },
  Install: { ru: 'Установить', en: 'Install', uk: 'Встановити' },
  'фигур ·': ['shapes ·', 'фігур ·'],
  пресетов: ['presets', 'пресетів'],
  Отключить: ['Turn off', 'Вимкнути'],
  Установить: ['Install', 'Встановити'],
  'Опубликовать дополнение': ['Publish add-on', 'Опублікувати доповнення'],
  'Сохранить дополнение': ['Save add-on', 'Зберегти доповнення'],
  'Убрать из Saved': ['Remove from saved', 'Прибрати зі збережених'],
  'Сохранить в Saved': ['Save', 'Зберегти'],

  Version: { ru: 'Версия', en: 'Version', uk: 'Версія' },
  'Shapes ·': { ru: 'Фигуры ·', en: 'Shapes ·', uk: 'Фігури ·' },
  'Effects ·': { ru: 'Эффекты ·', en: 'Effects ·', uk: 'Ефекти ·' },
  'Motion ·': { ru: 'Движения ·', en: 'Motion ·', uk: 'Рухи ·' },
  'Эффекты подходят для видео, PNG и SVG. Для векторных Lottie/TGS их нужно отключить.': [
    'Effects work in video, PNG and SVG. Turn them off for vector Lottie and TGS.',
    'Ефекти підходять для відео, PNG і SVG. Для векторних Lottie/TGS їх потрібно вимкнути.',
  ],
  'Отключить дополнение': ['Turn off add-on', 'Вимкнути доповнення'],
  'Установить дополнение': ['Install add-on', 'Встановити доповнення'],
  'Экспорт .vuxplugin.json': ['Export .vuxplugin.json', 'Експорт .vuxplugin.json'],
  'Удалить пакет с устройства': ['Delete pack from this device', 'Видалити пакет із пристрою'],
};
