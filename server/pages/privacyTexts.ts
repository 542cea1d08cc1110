import type { PageLanguage } from './pageLanguage';

interface PrivacyTexts {
  title: string;
  sections: [heading: string, text: string][];
}

export const privacyTexts: Record<PageLanguage, PrivacyTexts> = {
  ru: {
    title: 'Конфиденциальность',
    sections: [
      [
        'Что остаётся на устройстве',
        'Проекты и дизайны хранятся на вашем устройстве. Без входа в аккаунт студия никуда их не отправляет.',
      ],
      [
        'Что хранит сервер',
        'После входа — вашу почту, профиль, проекты и дизайны. Пароль хранится только в виде хеша, прочитать его нельзя. Данные лежат на компьютере, где запущен этот сервер, и доступны тому, кто им управляет. Если вы пожалуетесь на публикацию, вместе с жалобой до её рассмотрения хранится зашифрованный отпечаток вашего сетевого адреса: по нему несколько жалоб из одной сети считаются за одну.',
      ],
      ['Что видят другие', 'Только то, что вы публикуете, и ваш профиль автора. Почту не видит никто из участников.'],
      [
        'Статистика',
        'Просмотры и установки учитываются, только если вы это разрешили. Запретить учёт и удалить собранное можно в настройках.',
      ],
      ['Удаление', 'Удалите аккаунт в настройках — и сервер сразу удалит всё, что хранил о вас.'],
    ],
  },
  en: {
    title: 'Privacy',
    sections: [
      [
        'What stays on your device',
        'Projects and designs are kept on your device. Until you sign in, the studio sends them nowhere.',
      ],
      [
        'What the server keeps',
        'Once you sign in: your email, profile, projects and designs. Your password is kept only as a hash that can’t be read back. The data is on the computer that runs this server, and whoever manages it has access. If you report a publication, a keyed hash of your network address is kept with the report until it’s answered, so that several reports from one network count as one.',
      ],
      ['What others see', 'Only what you publish and your creator profile. No other member sees your email.'],
      [
        'Statistics',
        'Views and installs are counted only if you allow it. You can stop this and delete what was collected in Settings.',
      ],
      ['Deletion', 'Delete your account in Settings, and the server deletes everything it kept about you at once.'],
    ],
  },
  uk: {
    title: 'Конфіденційність',
    sections: [
      [
        'Що залишається на пристрої',
        'Проєкти й дизайни зберігаються на вашому пристрої. Без входу в акаунт студія нікуди їх не надсилає.',
      ],
      [
        'Що зберігає сервер',
        'Після входу — вашу пошту, профіль, проєкти й дизайни. Пароль зберігається лише як хеш, прочитати його неможливо. Дані лежать на комп’ютері, де працює цей сервер, і доступні тому, хто ним керує. Якщо ви поскаржитеся на публікацію, разом зі скаргою до її розгляду зберігається зашифрований відбиток вашої мережевої адреси: за ним кілька скарг з однієї мережі рахуються як одна.',
      ],
      ['Що бачать інші', 'Лише те, що ви публікуєте, і ваш профіль автора. Пошту не бачить ніхто з учасників.'],
      [
        'Статистика',
        'Перегляди та встановлення враховуються, лише якщо ви це дозволили. Заборонити облік і видалити зібране можна в налаштуваннях.',
      ],
      ['Видалення', 'Видаліть акаунт у налаштуваннях — і сервер одразу видалить усе, що зберігав про вас.'],
    ],
  },
};
