import type { AreaTexts } from '#platform';

/** Why projects could not be kept, read or deleted on this device, or not be brought in step with the server. */
export default {
  'Не удалось сохранить проект на устройстве.': {
    en: 'Couldn’t save the project on this device.',
    uk: 'Не вдалося зберегти проєкт на пристрої.',
  },
  'Сохранение на устройстве прервано.': {
    en: 'Saving on this device was interrupted.',
    uk: 'Збереження на пристрої перервано.',
  },
  'В другом окне открыта новая версия студии. Загрузите эту страницу заново.': {
    en: 'A newer version of the studio is open in another window. Reload this page.',
    uk: 'В іншому вікні відкрито нову версію студії. Перезавантажте цю сторінку.',
  },
  'Браузер не разрешает этому сайту хранить данные. Разрешите это в его настройках, иначе работа не сохранится.': {
    en: 'The browser doesn’t let this site store data. Allow it in its settings, or your work won’t be saved.',
    uk: 'Браузер не дозволяє цьому сайту зберігати дані. Дозвольте це в його налаштуваннях, інакше робота не збережеться.',
  },
  'На устройстве закончилось место. Освободите его и закройте работу: она сохранится.': {
    en: 'This device is out of space. Free some up and close your work: that saves it.',
    uk: 'На пристрої закінчилося місце. Звільніть його й закрийте роботу: вона збережеться.',
  },
  'Последние правки в «{v0}» ждут на этом устройстве, пока там не появится место. Освободите его и откройте студию снова.':
    {
      en: 'Your last edits of “{v0}” wait on this device until it has space for them. Free some up and open the studio again.',
      uk: 'Останні правки в «{v0}» чекають на цьому пристрої, доки там не з’явиться місце. Звільніть його та відкрийте студію знову.',
    },
  'Не удалось прочитать проекты на устройстве.': {
    en: 'Couldn’t read the projects on this device.',
    uk: 'Не вдалося прочитати проєкти на пристрої.',
  },
  'Этот проект сейчас не читается на устройстве. Загрузите страницу заново.': {
    en: 'This project can’t be read on the device right now. Reload the page.',
    uk: 'Цей проєкт зараз не читається на пристрої. Перезавантажте сторінку.',
  },
  'Прежняя копия проекта не читается на этом устройстве. Здесь открыта новая.': {
    en: 'The former copy of this project can’t be read on this device. A new one is open here.',
    uk: 'Попередня копія проєкту не читається на цьому пристрої. Тут відкрито нову.',
  },
  'Не удалось удалить проект.': { en: 'Couldn’t delete the project.', uk: 'Не вдалося видалити проєкт.' },
  'Проект изменился. Откройте его ещё раз.': {
    en: 'The project has changed. Open it again.',
    uk: 'Проєкт змінився. Відкрийте його ще раз.',
  },
  'Некорректный список проектов.': { en: 'The list of projects is invalid.', uk: 'Некоректний список проєктів.' },
} satisfies AreaTexts;
