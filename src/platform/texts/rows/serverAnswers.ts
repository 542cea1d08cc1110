import type { AreaTexts } from '../AreaTexts';

/** Why the studio's server refused a request. */
export default {
  'На сервере произошла ошибка. Повторите действие позже.': {
    en: 'Something went wrong on the server. Try again later.',
    uk: 'На сервері сталася помилка. Повторіть дію пізніше.',
  },
  'Сервер не смог прочитать запрос. Обновите страницу и повторите действие.': {
    en: 'The server couldn’t read the request. Reload the page and try again.',
    uk: 'Сервер не зміг прочитати запит. Оновіть сторінку й повторіть дію.',
  },
  'Провайдер ИИ не ответил: {reason}': {
    en: 'The AI provider didn’t answer: {reason}',
    uk: 'Провайдер ШІ не відповів: {reason}',
  },
  'Сервер не дозвонился до провайдера ИИ. Повторите запрос позже.': {
    en: 'The server couldn’t reach the AI provider. Ask again later.',
    uk: 'Сервер не зміг зв’язатися з провайдером ШІ. Повторіть запит пізніше.',
  },
  'ИИ думал слишком долго. Попросите о меньшем или выберите модель побыстрее.': {
    en: 'The AI thought for too long. Ask for less, or choose a faster model.',
    uk: 'ШІ думав надто довго. Попросіть про менше або виберіть швидшу модель.',
  },
  'В API-ключе есть знаки, которых в ключах не бывает, например русские буквы или пробелы. Скопируйте ключ заново.': {
    en: 'The API key has characters that keys don’t have, such as Cyrillic letters or spaces. Copy it again.',
    uk: 'В API-ключі є знаки, яких у ключах не буває, наприклад українські літери чи пробіли. Скопіюйте ключ знову.',
  },
  'В Workspace ID есть знаки, которых в нём не бывает. Скопируйте его заново.': {
    en: 'The workspace ID has characters that such IDs don’t have. Copy it again.',
    uk: 'У Workspace ID є знаки, яких у ньому не буває. Скопіюйте його знову.',
  },
  'План не поместился в один ответ провайдера ИИ. Попросите о меньшем.': {
    en: 'The plan didn’t fit into one answer of the AI provider. Ask for less.',
    uk: 'План не вмістився в одну відповідь провайдера ШІ. Попросіть про менше.',
  },
  'Компоненты набора вместе рисуются слишком долго, чтобы показать их другим. Уменьшите широкие линии или разделите набор.':
    {
      en: 'The kit’s components together take too long to draw to be shown to others. Make wide strokes thinner, or split the kit.',
      uk: 'Компоненти набору разом малюються надто довго, щоб показати їх іншим. Зменште широкі лінії або розділіть набір.',
    },
  'Проект показывает сразу слишком много больших изображений, широких линий или цветов в градиентах. Уменьшите их, чтобы он не останавливал страницы других.':
    {
      en: 'The project shows too many large images, wide strokes or gradient colors at once. Reduce them, so that it doesn’t stop other people’s pages.',
      uk: 'Проєкт показує водночас забагато великих зображень, широких ліній або кольорів у градієнтах. Зменште їх, щоб він не зупиняв сторінки інших.',
    },
  'ИИ ответил без плана: {reason}': {
    en: 'The AI answered without a plan: {reason}',
    uk: 'ШІ відповів без плану: {reason}',
  },
  'Провайдер ИИ ответил без плана. Повторите запрос.': {
    en: 'The AI provider answered without a plan. Ask again.',
    uk: 'Провайдер ШІ відповів без плану. Повторіть запит.',
  },
  'Сервер принимает до 12 МБ за раз. Уменьшите файл и повторите.': {
    en: 'The server takes up to 12 MB at a time. Make the file smaller and try again.',
    uk: 'Сервер приймає до 12 МБ за раз. Зменште файл і повторіть.',
  },
  'Текст слишком длинный. Сократите его и повторите.': {
    en: 'The text is too long. Shorten it and try again.',
    uk: 'Текст задовгий. Скоротіть його й повторіть.',
  },
  'На сервере закончилось место. Ваши изменения остались на устройстве.': {
    en: 'The server is out of space. Your changes are still on this device.',
    uk: 'На сервері закінчилося місце. Ваші зміни залишилися на пристрої.',
  },
  'На сервере осталось мало места, а вы сегодня заняли уже много. Повторите завтра.': {
    en: 'The server has little space left, and you’ve taken a lot of it today. Try again tomorrow.',
    uk: 'На сервері лишилося мало місця, а ви сьогодні зайняли вже багато. Повторіть завтра.',
  },
  'Вход обновился. Обновите страницу и повторите действие.': {
    en: 'Your sign-in was renewed. Reload the page and try again.',
    uk: 'Вхід оновився. Оновіть сторінку й повторіть дію.',
  },
  'Вы вошли в другой аккаунт. Обновите страницу и повторите действие.': {
    en: 'You’re signed in to another account. Reload the page and try again.',
    uk: 'Ви увійшли в інший акаунт. Оновіть сторінку й повторіть дію.',
  },
  'Войдите в аккаунт, чтобы продолжить.': { en: 'Sign in to continue.', uk: 'Увійдіть в акаунт, щоб продовжити.' },
  'Этот способ входа на сервере не настроен. Войдите по почте.': {
    en: 'This way to sign in isn’t set up on the server. Sign in with email.',
    uk: 'Цей спосіб входу на сервері не налаштовано. Увійдіть поштою.',
  },

  'В облаке уже другая версия. Обновите список и повторите действие.': {
    en: 'The cloud already has another version. Refresh the list and try again.',
    uk: 'У хмарі вже інша версія. Оновіть список і повторіть дію.',
  },
  'Проекта больше нет в облаке.': {
    en: 'The project is no longer in the cloud.',
    uk: 'Проєкту більше немає у хмарі.',
  },
  'Дизайн не найден. Обновите список.': {
    en: 'The design wasn’t found. Refresh the list.',
    uk: 'Дизайн не знайдено. Оновіть список.',
  },
  'В облаке может быть до 100 дизайнов. Удалите ненужные и повторите.': {
    en: 'The cloud holds up to 100 designs. Delete some and try again.',
    uk: 'У хмарі може бути до 100 дизайнів. Видаліть непотрібні й повторіть.',
  },
  'Выберите файл дизайна .fig.': { en: 'Choose a .fig design file.', uk: 'Виберіть файл дизайну .fig.' },
  'Прикрепите файл .fig размером до 6 МиБ.': {
    en: 'Attach a .fig file of up to 6 MiB.',
    uk: 'Додайте файл .fig розміром до 6 МіБ.',
  },
  'У этого набора нет файла дизайна.': {
    en: 'This kit has no design file.',
    uk: 'Цей набір не має файлу дизайну.',
  },
  'Для облака нужен файл до 6 МиБ.': {
    en: 'The cloud takes files of up to 6 MiB.',
    uk: 'Для хмари потрібен файл до 6 МіБ.',
  },
  'Название дизайна должно содержать от 1 до 140 символов.': {
    en: 'A design’s name needs 1 to 140 characters.',
    uk: 'Назва дизайну має містити від 1 до 140 символів.',
  },

  'Публикация не найдена.': { en: 'The publication wasn’t found.', uk: 'Публікацію не знайдено.' },
  'Ответ провайдера ИИ слишком длинный.': {
    en: 'The AI provider’s answer is too long.',
    uk: 'Відповідь провайдера ШІ надто довга.',
  },
  'Снять публикацию может только её автор.': {
    en: 'Only its creator can unpublish this.',
    uk: 'Зняти публікацію може лише її автор.',
  },
  'Примите правила комьюнити и повторите.': {
    en: 'Accept the community rules and try again.',
    uk: 'Прийміть правила ком’юніті й повторіть.',
  },
  'Проекта ещё нет в облаке. Сохраните его и повторите.': {
    en: 'The project isn’t in the cloud yet. Save it and try again.',
    uk: 'Проєкту ще немає в хмарі. Збережіть його й повторіть.',
  },
  'В проекте есть данные, которые студия не может показать другим.': {
    en: 'The project holds data that the studio can’t show to others.',
    uk: 'У проєкті є дані, які студія не може показати іншим.',
  },
  'Проект слишком тяжёлый для показа другим. Уберите часть копий вложенных композиций.': {
    en: 'The project is too heavy to show to others. Remove some copies of nested compositions.',
    uk: 'Проєкт надто важкий для показу іншим. Приберіть частину копій вкладених композицій.',
  },
  'Скругление запутанных контуров рисуется слишком долго, чтобы показать проект другим. Уберите его или упростите контуры.':
    {
      en: 'Rounding the corners of tangled outlines takes too long to show the project to others. Remove the rounding or simplify the outlines.',
      uk: 'Заокруглення заплутаних контурів малюється надто довго, щоб показати проєкт іншим. Приберіть його або спростіть контури.',
    },
  'Эффекты проекта рисуются слишком долго, чтобы показать его другим. Уменьшите их силу или масштаб слоёв либо выключите лишние.':
    {
      en: 'The project’s effects take too long to draw to show it to others. Make them weaker, scale the layers down, or turn some off.',
      uk: 'Ефекти проєкту малюються надто довго, щоб показати його іншим. Зменште їхню силу чи масштаб шарів або вимкніть зайві.',
    },
  'Сначала добавьте в проект фигуру или изображение.': {
    en: 'Add a shape or an image to the project first.',
    uk: 'Спочатку додайте до проєкту фігуру або зображення.',
  },
  'Назовите шаблон.': { en: 'Name the template.', uk: 'Назвіть шаблон.' },
  'Название может быть не длиннее 100 символов.': {
    en: 'The name can have up to 100 characters.',
    uk: 'Назва може мати не більше 100 символів.',
  },
  'Описание может быть не длиннее 1000 символов.': {
    en: 'The description can have up to 1,000 characters.',
    uk: 'Опис може мати не більше 1000 символів.',
  },
  'Ваша возрастная группа не допускает запуск этого плагина.': {
    en: 'Your age group does not permit running this plugin.',
    uk: 'Ваша вікова група не дозволяє запуск цього плагіна.',
  },
  'Не удалось прочитать пакет. Проверьте его название, описание и версию.': {
    en: 'Couldn’t read the add-on. Check its name, description and version.',
    uk: 'Не вдалося прочитати пакет. Перевірте його назву, опис і версію.',
  },

  'Автор не найден.': { en: 'The creator wasn’t found.', uk: 'Автора не знайдено.' },
  'Себя заблокировать нельзя.': { en: 'You can’t block yourself.', uk: 'Себе заблокувати не можна.' },
  'Имя может быть не длиннее 64 символов.': {
    en: 'The name can have up to 64 characters.',
    uk: 'Ім’я може мати не більше 64 символів.',
  },
  'Описание может быть не длиннее 240 символов.': {
    en: 'The description can have up to 240 characters.',
    uk: 'Опис може мати не більше 240 символів.',
  },

  'Владелец архивировал этот проект. Его копия — среди ваших проектов.': {
    en: 'The owner archived this project. Its copy is among your projects.',
    uk: 'Власник архівував цей проєкт. Його копія — серед ваших проєктів.',
  },
  'Этот совместный проект вам недоступен.': {
    en: 'You don’t have access to this shared project.',
    uk: 'Цей спільний проєкт вам недоступний.',
  },
  'Для этого действия не хватает прав. Попросите владельца проекта.': {
    en: 'You don’t have the rights for this. Ask the project’s owner.',
    uk: 'Для цієї дії бракує прав. Попросіть власника проєкту.',
  },
  'Приглашение больше не действует. Попросите новое.': {
    en: 'This invitation no longer works. Ask for a new one.',
    uk: 'Запрошення більше не діє. Попросіть нове.',
  },
  'Владелец не может покинуть проект. Архивируйте его.': {
    en: 'The owner can’t leave the project. Archive it instead.',
    uk: 'Власник не може вийти з проєкту. Заархівуйте його.',
  },
  'Проект в архиве. Обновите страницу, если хотите удалить его.': {
    en: 'The project is archived. Reload the page if you want to delete it.',
    uk: 'Проєкт в архіві. Оновіть сторінку, якщо хочете видалити його.',
  },
  'Удалить можно только свой проект из архива.': {
    en: 'You can only delete your own project, once it is archived.',
    uk: 'Видалити можна лише власний проєкт з архіву.',
  },
  'Участник не найден. Обновите список.': {
    en: 'The member wasn’t found. Refresh the list.',
    uk: 'Учасника не знайдено. Оновіть список.',
  },
  'В совместном проекте может быть до 100 участников.': {
    en: 'A shared project can have up to 100 members.',
    uk: 'У спільному проєкті може бути до 100 учасників.',
  },
  'В проекте может быть до 50 приглашений. Отзовите ненужные.': {
    en: 'A project can have up to 50 invitations. Revoke some and try again.',
    uk: 'У проєкті може бути до 50 запрошень. Відкличте непотрібні.',
  },
  'Копии ваших прежних проектов у их участников заняли всё место. Удалите участников этого проекта, потом архивируйте его.':
    {
      en: 'Copies of your earlier projects that their members have take all the space. Remove the members of this one, then archive it.',
      uk: 'Копії ваших попередніх проєктів у їхніх учасників зайняли все місце. Видаліть учасників цього проєкту, потім архівуйте його.',
    },
  'В архиве нет места. Откройте в нём ненужные проекты и удалите их.': {
    en: 'The archive is full. Open the projects there that you don’t need and delete them.',
    uk: 'В архіві немає місця. Відкрийте в ньому непотрібні проєкти й видаліть їх.',
  },
  'У вас уже 200 совместных проектов. Архивируйте ненужные.': {
    en: 'You already have 200 shared projects. Archive those you don’t need.',
    uk: 'У вас уже 200 спільних проєктів. Архівуйте непотрібні.',
  },
  'Изображение не найдено на сервере.': {
    en: 'The image wasn’t found on the server.',
    uk: 'Зображення не знайдено на сервері.',
  },
  'Изображения ещё нет на сервере. Повторите действие.': {
    en: 'The image isn’t on the server yet. Try again.',
    uk: 'Зображення ще немає на сервері. Повторіть дію.',
  },
  'Загрузка изображения прервалась. Повторите.': {
    en: 'The image’s upload was interrupted. Try again.',
    uk: 'Завантаження зображення перервалося. Повторіть.',
  },
  'Изображение повредилось по дороге. Повторите загрузку.': {
    en: 'The image was damaged on its way. Upload it again.',
    uk: 'Зображення пошкодилося дорогою. Завантажте його ще раз.',
  },
  'Изображение больше 2 МБ. Уменьшите его.': {
    en: 'The image is larger than 2 MB. Make it smaller.',
    uk: 'Зображення більше за 2 МБ. Зменште його.',
  },
  'Проекты аккаунта заняли всё место на сервере. Удалите ненужные; до тех пор новое остаётся на этом устройстве.': {
    en: 'The account’s projects fill all of their space on the server. Delete some; until then new work stays on this device.',
    uk: 'Проєкти акаунта зайняли все місце на сервері. Видаліть непотрібні; доти нове залишається на цьому пристрої.',
  },
  'Совместные проекты владельца заняли всё место на сервере. Удалите контрольные версии.': {
    en: 'The owner’s shared projects fill all of their space on the server. Delete some checkpoints.',
    uk: 'Спільні проєкти власника зайняли все місце на сервері. Видаліть контрольні версії.',
  },
  'Контрольная версия не найдена. Обновите список.': {
    en: 'The checkpoint wasn’t found. Refresh the list.',
    uk: 'Контрольну версію не знайдено. Оновіть список.',
  },
  'В проекте может быть до 100 контрольных версий. Удалите ненужные.': {
    en: 'A project can have up to 100 checkpoints. Delete some and try again.',
    uk: 'У проєкті може бути до 100 контрольних версій. Видаліть непотрібні.',
  },
  'Версия без названия': { en: 'Untitled checkpoint', uk: 'Версія без назви' },
  'Вариант без названия': { en: 'Untitled variant', uk: 'Варіант без назви' },
  'До новых изменений': { en: 'Before further changes', uk: 'До нових змін' },
  'До восстановления версии': { en: 'Before a checkpoint was restored', uk: 'До відновлення версії' },
  'До применения варианта': { en: 'Before a variant was applied', uk: 'До застосування варіанта' },
  'Восстановление контрольной версии': { en: 'Restored a checkpoint', uk: 'Відновлення контрольної версії' },
  'Применение варианта': { en: 'Applied a variant', uk: 'Застосування варіанта' },
  'Вариант не найден. Обновите список.': {
    en: 'The variant wasn’t found. Refresh the list.',
    uk: 'Варіант не знайдено. Оновіть список.',
  },
  'Изменить вариант может только его автор или владелец проекта.': {
    en: 'Only the variant’s author or the project’s owner can change it.',
    uk: 'Змінити варіант може лише його автор або власник проєкту.',
  },
  'В проекте может быть до 200 вариантов. Удалите ненужные.': {
    en: 'A project can have up to 200 variants. Delete some and try again.',
    uk: 'У проєкті може бути до 200 варіантів. Видаліть непотрібні.',
  },
  'Слой уже удалён. Выберите другой.': {
    en: 'The layer has been deleted. Choose another one.',
    uk: 'Шар уже видалено. Виберіть інший.',
  },
  'Слой удалён. Вариант сохранён в истории.': {
    en: 'The layer was deleted. The variant is still in the history.',
    uk: 'Шар видалено. Варіант збережено в історії.',
  },
  'Вариант уже изменён. Откройте его ещё раз.': {
    en: 'The variant has changed since. Open it again.',
    uk: 'Варіант уже змінено. Відкрийте його ще раз.',
  },
  'Вариант хранит другой слой.': { en: 'The variant is of another layer.', uk: 'Варіант зберігає інший шар.' },
  'Комментарий не найден. Обновите список.': {
    en: 'The comment wasn’t found. Refresh the list.',
    uk: 'Коментар не знайдено. Оновіть список.',
  },
  'В проекте может быть до 3000 комментариев и ответов. Удалите ненужные.': {
    en: 'A project can have up to 3,000 comments and replies. Delete some and try again.',
    uk: 'У проєкті може бути до 3000 коментарів і відповідей. Видаліть непотрібні.',
  },
  'Удалить текст может только его автор или владелец проекта.': {
    en: 'Only the author or the project’s owner can delete this text.',
    uk: 'Видалити текст може лише його автор або власник проєкту.',
  },
  'Сегодня вы отправили много жалоб. Продолжите завтра.': {
    en: 'You have sent many reports today. Continue tomorrow.',
    uk: 'Сьогодні ви надіслали багато скарг. Продовжте завтра.',
  },
  'За последний час вы написали много комментариев. Продолжите через час.': {
    en: 'You have written many comments in the last hour. Continue in an hour.',
    uk: 'За останню годину ви написали багато коментарів. Продовжте за годину.',
  },
  'За последний час вы отправили много публикаций. Продолжите через час.': {
    en: 'You have sent many publications in the last hour. Continue in an hour.',
    uk: 'За останню годину ви надіслали багато публікацій. Продовжте за годину.',
  },
  'В одном изменении слишком много изображений.': {
    en: 'There are too many images in one change.',
    uk: 'В одній зміні забагато зображень.',
  },
} satisfies AreaTexts;
