import type { AreaTexts } from '#platform';

/** What this room tells its users. */
export default {
  Загрузка: { en: 'Loading', uk: 'Завантаження' },
  'Слои: {count}': { en: 'Layers: {count}', uk: 'Шари: {count}' },
  Обновить: { en: 'Refresh', uk: 'Оновити' },

  'Профиль автора': { en: 'Creator profile', uk: 'Профіль автора' },
  'Профиль автора: {name}': { en: 'Creator profile: {name}', uk: 'Профіль автора: {name}' },
  'Автор в Telegram': { en: 'Creator on Telegram', uk: 'Автор у Telegram' },
  'Telegram-канал': { en: 'Telegram channel', uk: 'Telegram-канал' },
  'Открыть канал @{username}': { en: 'Open channel @{username}', uk: 'Відкрити канал @{username}' },
  'Открыть @{username} в Telegram': { en: 'Open @{username} in Telegram', uk: 'Відкрити @{username} у Telegram' },

  'Профиль и публикации': { en: 'Profile and publications', uk: 'Профіль і публікації' },
  'Изменить профиль': { en: 'Edit profile', uk: 'Змінити профіль' },
  'Статистика публикаций': { en: 'Publication statistics', uk: 'Статистика публікацій' },
  'Профиль сохранён': { en: 'Profile saved', uk: 'Профіль збережено' },
  'Имя и описание видны рядом с вашими публикациями. Фото и username берутся из Telegram.': {
    en: 'Your name and bio are shown beside your publications. Your photo and username come from Telegram.',
    uk: 'Ім’я та опис видно поруч із вашими публікаціями. Фото й username беруться з Telegram.',
  },
  'Имя и описание видны рядом с вашими публикациями.': {
    en: 'Your name and bio are shown beside your publications.',
    uk: 'Ім’я та опис видно поруч із вашими публікаціями.',
  },
  'Имя в комьюнити': { en: 'Community name', uk: 'Ім’я в ком’юніті' },
  'О себе': { en: 'About you', uk: 'Про себе' },
  'Укажите публичный канал. Ссылка появится в вашем профиле автора.': {
    en: 'Enter a public channel. The link will appear in your creator profile.',
    uk: 'Вкажіть публічний канал. Посилання з’явиться у вашому профілі автора.',
  },
  'Укажите публичный Telegram-канал: @username или {example}.': {
    en: 'Enter a public Telegram channel: @username or {example}.',
    uk: 'Вкажіть публічний Telegram-канал: @username або {example}.',
  },
  'Сохранить профиль': { en: 'Save profile', uk: 'Зберегти профіль' },

  'Загружаем статистику': { en: 'Loading statistics', uk: 'Завантажуємо статистику' },
  Просмотры: { en: 'Views', uk: 'Перегляди' },
  'Установки и копии': { en: 'Installs and copies', uk: 'Встановлення й копії' },
  Сохранения: { en: 'Saves', uk: 'Збереження' },
  Публикации: { en: 'Publications', uk: 'Публікації' },
  'Считаем открытия и добавления только у тех, кто включил в настройках «Помогать авторам статистикой». Ваши действия не увеличивают собственные показатели.':
    {
      en: 'We only count views and installs by people who have switched on “Help creators with statistics” in their settings. Your own actions don’t add to your figures.',
      uk: 'Рахуємо відкриття та додавання лише тих, хто ввімкнув у налаштуваннях «Допомагати авторам статистикою». Ваші дії не збільшують власні показники.',
    },
  'Статистика собирается с': { en: 'Statistics have been collected since', uk: 'Статистика збирається з' },
  'Здесь появится история ваших публикаций': {
    en: 'The history of your publications will appear here',
    uk: 'Тут з’явиться історія ваших публікацій',
  },
  'Поделитесь работой, плагином, дополнением или UI Kit в комьюнити.': {
    en: 'Share a work, a plugin, an add-on or a UI kit with the community.',
    uk: 'Поділіться роботою, плагіном, доповненням або UI Kit у ком’юніті.',
  },
  Работа: { en: 'Work', uk: 'Робота' },
  'UI Kit': { en: 'UI kit', uk: 'UI Kit' },
  Плагин: { en: 'Plugin', uk: 'Плагін' },
  Дополнение: { en: 'Add-on', uk: 'Доповнення' },
  'На проверке': { en: 'In review', uk: 'На перевірці' },
  Опубликовано: { en: 'Published', uk: 'Опубліковано' },
  Отклонено: { en: 'Rejected', uk: 'Відхилено' },

  'Запрещены незаконные материалы, травля, спам и нарушение авторских прав. Публикуйте только то, на что у вас есть права.':
    {
      en: 'Illegal content, harassment, spam and copyright infringement aren’t allowed. Publish only what you have the rights to.',
      uk: 'Заборонено незаконні матеріали, цькування, спам і порушення авторських прав. Публікуйте лише те, на що маєте права.',
    },
  'Новые публикации проходят проверку перед показом другим участникам.': {
    en: 'New publications are reviewed before others can see them.',
    uk: 'Нові публікації перевіряються, перш ніж їх побачать інші учасники.',
  },
  'Принимаю правила комьюнити и разрешаю сохранять и изменять копии этой работы.': {
    en: 'I accept the community rules and allow others to save and edit copies of this work.',
    uk: 'Приймаю правила ком’юніті й дозволяю зберігати та змінювати копії цієї роботи.',
  },
  'Жалоба и блокировка': { en: 'Report and block', uk: 'Скарга й блокування' },
  'Для жалобы или блокировки войдите в аккаунт в настройках.': {
    en: 'To report or block, sign in to your account in Settings.',
    uk: 'Щоб поскаржитися або заблокувати, увійдіть в акаунт у налаштуваннях.',
  },
  'Причина жалобы': { en: 'Reason', uk: 'Причина скарги' },
  'Опасный или оскорбительный контент': {
    en: 'Dangerous or offensive content',
    uk: 'Небезпечний або образливий контент',
  },
  'Нарушение авторских прав': { en: 'Copyright infringement', uk: 'Порушення авторських прав' },
  Спам: { en: 'Spam', uk: 'Спам' },
  'Другая причина': { en: 'Another reason', uk: 'Інша причина' },
  'Заблокировать автора': { en: 'Block creator', uk: 'Заблокувати автора' },
  'Отправить жалобу': { en: 'Send report', uk: 'Надіслати скаргу' },
  'Жалоба сохранена для проверки': { en: 'Report saved for review', uk: 'Скаргу збережено для перевірки' },
  'Автор заблокирован': { en: 'Creator blocked', uk: 'Автора заблоковано' },

  'Заблокированные авторы': { en: 'Blocked creators', uk: 'Заблоковані автори' },
  Разблокировать: { en: 'Unblock', uk: 'Розблокувати' },
  'Список пуст': { en: 'The list is empty', uk: 'Список порожній' },
  'Удалить аккаунт': { en: 'Delete account', uk: 'Видалити акаунт' },
  'Удалить аккаунт?': { en: 'Delete account?', uk: 'Видалити акаунт?' },
  'В ваших совместных проектах участвуют другие: {titles}. Они получат копии.': {
    en: 'Others take part in your shared projects: {titles}. They will get copies.',
    uk: 'У ваших спільних проєктах беруть участь інші: {titles}. Вони отримають копії.',
  },
  'Совместные проекты, в которых больше никого нет, будут удалены: {titles}.': {
    en: 'Shared projects that nobody else is in will be deleted: {titles}.',
    uk: 'Спільні проєкти, у яких більше нікого немає, буде видалено: {titles}.',
  },
  'Будут удалены профиль Frestovane, облачные проекты и дизайны, публикации, сохранения и копии проектов и дизайнов этого аккаунта на данном устройстве. Гостевые проекты и экспортированные файлы останутся. Это действие нельзя отменить. Сначала сохраните нужные работы через резервные копии.':
    {
      en: 'This deletes your Frestovane profile, cloud projects and designs, publications, saved works and this account’s copies of projects and designs on this device. Guest projects and exported files stay. You can’t undo this. First save the works you need with a backup.',
      uk: 'Буде видалено профіль Frestovane, хмарні проєкти та дизайни, публікації, збереження й копії проєктів і дизайнів цього акаунта на цьому пристрої. Гостьові проєкти й експортовані файли залишаться. Цю дію не можна скасувати. Спершу збережіть потрібні роботи через резервні копії.',
    },
  'Введите DELETE для подтверждения': { en: 'Type DELETE to confirm', uk: 'Введіть DELETE, щоб підтвердити' },
  'Удалить аккаунт навсегда': { en: 'Delete account forever', uk: 'Видалити акаунт назавжди' },

  'Лента шаблонов': { en: 'Template feed', uk: 'Стрічка шаблонів' },
  'Создать шаблон': { en: 'Create template', uk: 'Створити шаблон' },
  'Поиск шаблонов': { en: 'Search templates', uk: 'Пошук шаблонів' },
  'Очистить поиск': { en: 'Clear search', uk: 'Очистити пошук' },
  'Показать шаблоны': { en: 'Show templates', uk: 'Показати шаблони' },
  'Все шаблоны': { en: 'All templates', uk: 'Усі шаблони' },
  Сохранённые: { en: 'Saved', uk: 'Збережені' },
  'Обновить ленту': { en: 'Refresh feed', uk: 'Оновити стрічку' },
  'Шаблоны сообщества': { en: 'Community templates', uk: 'Шаблони спільноти' },
  'Загрузка шаблонов…': { en: 'Loading templates…', uk: 'Завантаження шаблонів…' },
  'Лента пока недоступна': { en: 'The feed is unavailable right now', uk: 'Стрічка поки що недоступна' },
  'Ваши проекты на устройстве доступны. Попробуйте обновить ленту позже.': {
    en: 'Your projects on this device are available. Try refreshing the feed later.',
    uk: 'Ваші проєкти на пристрої доступні. Спробуйте оновити стрічку пізніше.',
  },
  'Указатель ленты устарел. Обновите список.': {
    en: 'This place in the feed is out of date. Refresh the list.',
    uk: 'Покажчик стрічки застарів. Оновіть список.',
  },
  'Шаблоны не найдены': { en: 'No templates found', uk: 'Шаблонів не знайдено' },
  'Попробуйте другое название или очистите поиск.': {
    en: 'Try another name or clear the search.',
    uk: 'Спробуйте іншу назву або очистьте пошук.',
  },
  'Здесь будут ваши находки': { en: 'Your finds will be here', uk: 'Тут будуть ваші знахідки' },
  'Нажмите закладку на понравившемся шаблоне — он останется здесь.': {
    en: 'Press the bookmark on a template you like to keep it here.',
    uk: 'Натисніть закладку на шаблоні, що сподобався, — він залишиться тут.',
  },
  'Смотреть шаблоны': { en: 'Browse templates', uk: 'Переглянути шаблони' },
  'Поделитесь первым шаблоном': { en: 'Share the first template', uk: 'Поділіться першим шаблоном' },
  'Шаблоны участников появятся в этой ленте.': {
    en: 'Members’ templates will appear in this feed.',
    uk: 'Шаблони учасників з’являться в цій стрічці.',
  },
  'Ещё шаблоны': { en: 'More templates', uk: 'Ще шаблони' },
  'Вы посмотрели все шаблоны': { en: 'You’ve seen all the templates', uk: 'Ви переглянули всі шаблони' },
  'Превью шаблона': { en: 'Template preview', uk: 'Прев’ю шаблону' },
  'Не удалось загрузить превью': { en: 'Couldn’t load the preview', uk: 'Не вдалося завантажити прев’ю' },
  'Использовать шаблон': { en: 'Use template', uk: 'Використати шаблон' },
  'Сохранить шаблон': { en: 'Save template', uk: 'Зберегти шаблон' },
  'Убрать шаблон из сохранённых': { en: 'Remove template from saved', uk: 'Прибрати шаблон зі збережених' },
  'Шаблон сохранён': { en: 'Template saved', uk: 'Шаблон збережено' },
  'Шаблон убран из сохранённых': { en: 'Template removed from saved', uk: 'Шаблон прибрано зі збережених' },
  'Редактируемый шаблон для вашей анимации.': {
    en: 'An editable template for your animation.',
    uk: 'Редагований шаблон для вашої анімації.',
  },

  'Начните новую анимацию или поделитесь готовым проектом.': {
    en: 'Start a new animation or share a finished project.',
    uk: 'Почніть нову анімацію або поділіться готовим проєктом.',
  },
  Стикер: { en: 'Sticker', uk: 'Стикер' },
  Пост: { en: 'Post', uk: 'Допис' },
  История: { en: 'Story', uk: 'Сторіс' },
  'Выберите проект': { en: 'Choose a project', uk: 'Виберіть проєкт' },
  'Найти свой проект': { en: 'Find your project', uk: 'Знайти свій проєкт' },
  'Проекты не найдены': { en: 'No projects found', uk: 'Проєктів не знайдено' },
  'Пока нет проектов. Выберите формат выше и создайте свою анимацию.': {
    en: 'No projects yet. Choose a format above and create your animation.',
    uk: 'Поки що немає проєктів. Виберіть формат вище та створіть свою анімацію.',
  },

  'Открыть в редакторе': { en: 'Open in editor', uk: 'Відкрити в редакторі' },
  'Сначала добавьте фигуру или изображение в редакторе.': {
    en: 'First add a shape or an image in the editor.',
    uk: 'Спершу додайте фігуру або зображення в редакторі.',
  },
  'Название шаблона': { en: 'Template title', uk: 'Назва шаблону' },
  'Как использовать': { en: 'How to use it', uk: 'Як використовувати' },
  'Что можно заменить: текст, цвет, картинку…': {
    en: 'What can be replaced: text, color, picture…',
    uk: 'Що можна замінити: текст, колір, картинку…',
  },
  необязательно: { en: 'optional', uk: 'необов’язково' },
  'Слои и ключи сохранятся. У каждого участника будет своя редактируемая копия; ваш исходник останется у вас.': {
    en: 'Layers and keyframes are kept. Everyone gets an editable copy of their own; your original stays with you.',
    uk: 'Шари та ключі збережуться. Кожен учасник матиме власну редаговану копію; ваш оригінал залишиться у вас.',
  },
  'Проект рисуется слишком долго: в ленте вместо него будет значок. Упростите рисунок.': {
    en: 'The project takes too long to draw: the feed will show an icon in its place. Simplify the drawing.',
    uk: 'Проєкт малюється надто довго: у стрічці замість нього буде значок. Спростіть малюнок.',
  },
  'Проверьте название и согласие с правилами.': {
    en: 'Check the title and that you accept the rules.',
    uk: 'Перевірте назву та згоду з правилами.',
  },
  'Проект уже опубликован как «{title}». Новая публикация заменит эту, также у тех, кто её сохранил.': {
    en: 'This project is already published as “{title}”. Publishing it again replaces that template, also for those who saved it.',
    uk: 'Проєкт уже опубліковано як «{title}». Нова публікація замінить цю, також у тих, хто її зберіг.',
  },
  'Удерживайте для отправки': { en: 'Hold to send', uk: 'Утримуйте, щоб надіслати' },
  'Отправляем шаблон…': { en: 'Sending template…', uk: 'Надсилаємо шаблон…' },
  'Шаблон отправлен на проверку': { en: 'Template sent for review', uk: 'Шаблон надіслано на перевірку' },
  'Шаблон опубликован': { en: 'Template published', uk: 'Шаблон опубліковано' },
  'Повторить публикацию': { en: 'Publish again', uk: 'Повторити публікацію' },
  'Для подтверждения удерживайте кнопку 1,2 секунды.': {
    en: 'Hold the button for 1.2 seconds to confirm.',
    uk: 'Для підтвердження утримуйте кнопку 1,2 секунди.',
  },
  'Отпустите, чтобы отменить': { en: 'Release to cancel', uk: 'Відпустіть, щоб скасувати' },
  'Отправить без удержания': { en: 'Send without holding', uk: 'Надіслати без утримання' },
  'Шаблон сразу появится в ленте.': {
    en: 'The template will appear in the feed at once.',
    uk: 'Шаблон одразу з’явиться у стрічці.',
  },
  'После одобрения шаблон появится в ленте.': {
    en: 'The template will appear in the feed once approved.',
    uk: 'Після схвалення шаблон з’явиться у стрічці.',
  },
} satisfies AreaTexts;
