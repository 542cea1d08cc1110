/*
 * Holds the wording of the privacy page in Russian, English and Ukrainian, as plain data without
 * any logic. The three versions run in parallel: the same seven sections in the same order, with
 * the same number of paragraphs in each. The one value taken from elsewhere is `sessionDays`, put
 * into the cookie section when the module loads, so that the stated length of a session follows
 * the constant. The remaining statements are written by hand and don't change by themselves when
 * the studio or server starts to behave differently.
 */
import { sessionDays } from '../accounts/sessions';
import type { PageLanguage } from './pageLanguage';

/**
 * A section is a tuple whose first text is the heading and whose further texts are paragraphs, so
 * `['A', 'b', 'c']` is the heading A with two paragraphs. The type asks for a heading but sets no
 * number of paragraphs, and it doesn't compare languages: a section added to one and forgotten in
 * another still compiles.
 */
interface PrivacyTexts {
  title: string;
  sections: [heading: string, ...paragraphs: string[]][];
  /** The link to the notices of all packages. */
  licenses: string;
}

/**
 * The `Record` type demands an entry for each key of `pageLanguages`, so adding a language there
 * fails to compile until its texts exist here. A changed statement has to be changed in all three
 * languages. The words after `sessionDays` are fixed plural forms: the Russian and Ukrainian ones
 * suit a number such as 30, but 21 or 22 would need another form. The apostrophes within the texts
 * are typographic ones; a straight one would end a single-quoted string.
 */
export const privacyTexts: Record<PageLanguage, PrivacyTexts> = {
  ru: {
    title: 'Конфиденциальность',
    sections: [
      [
        'Что остаётся на устройстве',
        'Проекты и дизайны хранятся на вашем устройстве. Без входа в аккаунт студия никуда их не отправляет, если вы не обращаетесь к ИИ-ассистенту.',
        'После выхода из аккаунта его работы остаются в браузере. Другим студия их не показывает, но прочитать их может каждый, кто откроет в этом браузере инструменты разработчика. На чужом или общем устройстве удалите после выхода данные этого сайта в настройках браузера. Вместе с ними пропадёт то, чего ещё нет в облаке, и всё, что создано здесь без входа.',
      ],
      [
        'ИИ-ассистент',
        'Ваш запрос, последние сообщения чата и открытая композиция с её текстами идут через этот сервер провайдеру, чей ключ вы ввели: OpenAI или Anthropic. Так и без входа в аккаунт. Из приложенных анимаций уходят только название, длительность и число слоёв, а изображения, другие проекты и данные аккаунта не передаются. Сервер ничего из этого не хранит; что хранит провайдер, сказано в его правилах.',
      ],
      [
        'Что хранит сервер',
        'После входа — вашу почту, профиль, проекты и дизайны, ваши действия в совместных проектах и всё, что вы публикуете, сохраняете и блокируете в комьюнити или на что жалуетесь. Пароль хранится только в виде хеша, прочитать его нельзя. Данные лежат на компьютере, где запущен этот сервер, и доступны тому, кто им управляет.',
        'Если вы пожалуетесь на публикацию, вместе с жалобой до её рассмотрения хранится зашифрованный отпечаток вашего сетевого адреса: по нему несколько жалоб из одной сети считаются за одну.',
      ],
      [
        'Файлы cookie',
        `Их два, и появляются они только при входе. frestovane-session держит вас в аккаунте ${sessionDays} дней или до выхода; если выйти без сети, сервер завершит сеанс, когда студия снова откроется в этом браузере с сетью. frestovane-browser нужен только странице входа: год после последнего входа она узнаёт по нему этот браузер, чтобы чужие попытки подобрать пароль не мешали вам войти. Ни один из них не следит за тем, что вы делаете.`,
      ],
      [
        'Что видят другие',
        'То, что вы публикуете, и ваш профиль автора. Участники совместных проектов видят там и ваше имя, изменения, комментарии и место, где вы сейчас работаете. Почту не видит никто из них.',
      ],
      [
        'Статистика',
        'Просмотры и установки учитываются, только если вы это разрешили. Запретить учёт и удалить собранное можно в настройках.',
      ],
      [
        'Удаление',
        'Удалите аккаунт в настройках — и сервер сразу удалит вашу почту, пароль, профиль, работы, публикации и комментарии, а студия — копии работ в этом браузере. В других браузерах копии остаются, пока вы не удалите там данные сайта.',
        'Ваши изменения в чужих совместных проектах останутся там без имени. Участники ваших совместных проектов получат их копии. У других останется и то, что они взяли из ваших публикаций.',
        'Место удалённых работ в файле сервера перезаписывается постепенно, новыми данными. В резервных копиях, которые сделал владелец сервера, остаётся всё, пока он их не удалит.',
      ],
    ],
    licenses: 'Лицензии программ и шрифтов, которые есть в студии',
  },
  en: {
    title: 'Privacy',
    sections: [
      [
        'What stays on your device',
        'Projects and designs are kept on your device. Until you sign in, the studio sends them nowhere, unless you ask the AI assistant.',
        'After you sign out, the account’s works stay in the browser. The studio doesn’t show them to others, but anyone who opens this browser’s developer tools can read them. On a device that others use, delete this site’s data in the browser’s settings once you have signed out. That also deletes what isn’t in the cloud yet, and everything made here without an account.',
      ],
      [
        'AI assistant',
        'Your request, the latest messages of the chat and the open composition with its texts go through this server to the provider whose key you entered: OpenAI or Anthropic. This is also so without an account. Of attached animations only the name, the length and the number of layers are sent; images, other projects and account data aren’t. The server keeps none of it; what the provider keeps, its own terms say.',
      ],
      [
        'What the server keeps',
        'Once you sign in: your email, profile, projects and designs, what you do in shared projects, and what you publish, save, block or report in the community. Your password is kept only as a hash that can’t be read back. The data is on the computer that runs this server, and whoever manages it has access.',
        'If you report a publication, a keyed hash of your network address is kept with the report until it’s answered, so that several reports from one network count as one.',
      ],
      [
        'Cookies',
        `There are two, and only once you sign in. frestovane-session keeps you signed in for ${sessionDays} days, or until you sign out; if you do that without a network, the server ends the session when the studio next opens in this browser with one. frestovane-browser is for the sign-in page alone: for a year after your last sign-in, that page knows this browser by it, so that others who guess at your password don’t keep you out. Neither follows what you do.`,
      ],
      [
        'What others see',
        'What you publish and your creator profile. In shared projects, members also see your name, your changes and comments, and where you are working at the moment. None of them sees your email.',
      ],
      [
        'Statistics',
        'Views and installs are counted only if you allow it. You can stop this and delete what was collected in Settings.',
      ],
      [
        'Deletion',
        'Delete your account in Settings, and the server deletes your email, password, profile, works, publications and comments at once, and the studio deletes the copies of your works in this browser. In other browsers they stay until you delete the site’s data there.',
        'What you have changed in other people’s shared projects stays there without your name. Members of your shared projects get copies of them. Others also keep what they have taken from your publications.',
        'The space of deleted works in the server’s file is overwritten little by little, by new data. Backups that the server’s owner has made keep everything until the owner deletes them.',
      ],
    ],
    licenses: 'Licenses of the software and fonts in the studio',
  },
  uk: {
    title: 'Конфіденційність',
    sections: [
      [
        'Що залишається на пристрої',
        'Проєкти й дизайни зберігаються на вашому пристрої. Без входу в акаунт студія нікуди їх не надсилає, якщо ви не звертаєтеся до ШІ-асистента.',
        'Після виходу з акаунта його роботи залишаються в браузері. Іншим студія їх не показує, але прочитати їх може кожен, хто відкриє в цьому браузері інструменти розробника. На чужому або спільному пристрої видаліть після виходу дані цього сайту в налаштуваннях браузера. Разом із ними зникне те, чого ще немає в хмарі, і все, що створено тут без входу.',
      ],
      [
        'ШІ-асистент',
        'Ваш запит, останні повідомлення чату й відкрита композиція з її текстами йдуть через цей сервер провайдеру, чий ключ ви ввели: OpenAI або Anthropic. Так і без входу в акаунт. З доданих анімацій надсилаються лише назва, тривалість і кількість шарів, а зображення, інші проєкти й дані акаунта не передаються. Сервер нічого з цього не зберігає; що зберігає провайдер, сказано в його правилах.',
      ],
      [
        'Що зберігає сервер',
        'Після входу — вашу пошту, профіль, проєкти й дизайни, ваші дії в спільних проєктах і все, що ви публікуєте, зберігаєте й блокуєте в ком’юніті або на що скаржитеся. Пароль зберігається лише як хеш, прочитати його неможливо. Дані лежать на комп’ютері, де працює цей сервер, і доступні тому, хто ним керує.',
        'Якщо ви поскаржитеся на публікацію, разом зі скаргою до її розгляду зберігається зашифрований відбиток вашої мережевої адреси: за ним кілька скарг з однієї мережі рахуються як одна.',
      ],
      [
        'Файли cookie',
        `Їх два, і з’являються вони лише під час входу. frestovane-session тримає вас в акаунті ${sessionDays} днів або до виходу; якщо вийти без мережі, сервер завершить сеанс, коли студія знову відкриється в цьому браузері з мережею. frestovane-browser потрібен лише сторінці входу: рік після останнього входу вона впізнає за ним цей браузер, щоб чужі спроби підібрати пароль не заважали вам увійти. Жоден із них не стежить за тим, що ви робите.`,
      ],
      [
        'Що бачать інші',
        'Те, що ви публікуєте, і ваш профіль автора. Учасники спільних проєктів бачать там і ваше ім’я, зміни, коментарі та місце, де ви зараз працюєте. Пошту не бачить ніхто з них.',
      ],
      [
        'Статистика',
        'Перегляди та встановлення враховуються, лише якщо ви це дозволили. Заборонити облік і видалити зібране можна в налаштуваннях.',
      ],
      [
        'Видалення',
        'Видаліть акаунт у налаштуваннях — і сервер одразу видалить вашу пошту, пароль, профіль, роботи, публікації та коментарі, а студія — копії робіт у цьому браузері. В інших браузерах копії залишаються, доки ви не видалите там дані сайту.',
        'Ваші зміни в чужих спільних проєктах залишаться там без імені. Учасники ваших спільних проєктів отримають їхні копії. В інших залишиться й те, що вони взяли з ваших публікацій.',
        'Місце видалених робіт у файлі сервера перезаписується поступово, новими даними. У резервних копіях, які зробив власник сервера, залишається все, доки він їх не видалить.',
      ],
    ],
    licenses: 'Ліцензії програм і шрифтів, які є в студії',
  },
};
