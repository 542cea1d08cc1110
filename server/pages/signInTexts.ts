/*
 * Holds the words of the sign-in pages in Russian, English and Ukrainian. The page builders pick
 * one set by the language of the request and put its strings into their markup. The types tie the
 * sets together: a language without one of the texts, or a problem without its message, doesn't
 * compile. Limits and waiting times are written out in the sentences, so nothing here follows when
 * the rules behind them change.
 */
import type { SignInProblem } from '../accounts/emailAccounts';
import type { PageLanguage } from './pageLanguage';

export interface SignInTexts {
  /**
   * Stands on the main button of the sign-in form and on the tab that leads to it, so it has to
   * make sense in both places.
   */
  signIn: string;
  signUp: string;
  /** Headings. */
  signInTitle: string;
  /**
   * Gives way to appTitle when the form completes the sign-in of an app.
   */
  signUpTitle: string;
  email: string;
  password: string;
  /**
   * Shown only for a new account. It names the same minimum as problems.shortPassword, so the two
   * have to change together.
   */
  newPasswordNote: string;
  name: string;
  /**
   * Stands below the name field, which isn't required, and is shown only for a new account.
   */
  nameNote: string;
  /**
   * The text of a link that opens in a new tab, so the half-filled form stays where it is.
   */
  privacy: string;
  /** Completing the sign-in of an app. */
  appTitle: string;
  /**
   * Shown both above the form and on the page that asks somebody already signed in, because either
   * can sign the app in.
   */
  appWarning: string;
  /**
   * The name follows in bold, then a full stop, so the text itself ends without punctuation and
   * must read well with the name last.
   */
  signedInAs: string;
  /**
   * The button that passes on the sign-in of this browser without asking for the password again.
   */
  confirm: string;
  /**
   * A link right behind the full stop after the name, so it begins with a capital letter. It leads
   * to the form with e-mail and password.
   */
  otherAccount: string;
  /**
   * Used on the form for an app and on the page that asks for confirmation.
   */
  cancel: string;
  /** How such a sign-in ended. */
  doneTitle: string;
  /**
   * This and the next two pairs are looked up by outcome, as the name itself and the name with
   * "Title" behind it. Renaming a field means renaming the outcome too.
   */
  done: string;
  cancelledTitle: string;
  cancelled: string;
  /**
   * Shown when the app's request is no longer open as the page is asked for, and also when
   * completing it fails after the right password was given.
   */
  expiredTitle: string;
  expired: string;
  /**
   * The accounts report the problems of SignInProblem. The page's own handler adds "sendAgain"
   * when it can't tell that the form came from its own page. A new member of SignInProblem needs a
   * message in each language before this compiles.
   */
  problems: Record<SignInProblem | 'sendAgain', string>;
}

/**
 * The keys are the values that "lang" takes in an address: "uk" gives the Ukrainian set. The tests
 * look for some of the Russian sentences word for word.
 */
export const signInTexts: Record<PageLanguage, SignInTexts> = {
  ru: {
    signIn: 'Войти',
    signUp: 'Создать аккаунт',
    signInTitle: 'Вход',
    signUpTitle: 'Новый аккаунт',
    email: 'Почта',
    password: 'Пароль',
    newPasswordNote: 'Не короче 8 символов.',
    name: 'Имя',
    nameNote: 'Его увидят те, с кем вы работаете. Можно изменить позже.',
    privacy: 'Политика конфиденциальности',
    appTitle: 'Вход в приложение',
    appWarning: 'Продолжайте, только если вы сами только что начали вход в приложении Frestovane на этом устройстве.',
    signedInAs: 'Вы вошли как',
    confirm: 'Войти в приложение',
    otherAccount: 'Другой аккаунт',
    cancel: 'Отмена',
    doneTitle: 'Готово',
    done: 'Вернитесь в приложение: вход завершится сам. Эту страницу можно закрыть.',
    cancelledTitle: 'Вход отменён',
    cancelled: 'Эту страницу можно закрыть.',
    expiredTitle: 'Ссылка устарела',
    expired: 'Начните вход в приложении ещё раз.',
    problems: {
      badEmail: 'Проверьте адрес почты.',
      shortPassword: 'Придумайте пароль не короче 8 символов.',
      longPassword: 'Придумайте пароль не длиннее 200 символов.',
      wrongPassword:
        'Почта или пароль не подходят. Если вы здесь впервые, создайте аккаунт. Если вы забыли пароль, попросите новый у владельца студии.',
      emailTaken: 'С этой почтой уже есть аккаунт. Войдите с его паролем.',
      tooManyTries: 'Слишком много попыток. Повторите через 15 минут.',
      tooManyAccounts: 'Из вашей сети за последний час создали много аккаунтов. Повторите через час.',
      sendAgain:
        'Не удалось проверить запрос. Отправьте форму ещё раз. Если это повторяется, прокси перед сервером не передаёт Host, каким его прислал браузер.',
    },
  },
  en: {
    signIn: 'Sign in',
    signUp: 'Create account',
    signInTitle: 'Sign in',
    signUpTitle: 'New account',
    email: 'Email',
    password: 'Password',
    newPasswordNote: 'At least 8 characters.',
    name: 'Name',
    nameNote: 'People you work with see it. You can change it later.',
    privacy: 'Privacy policy',
    appTitle: 'Sign in to the app',
    appWarning: 'Continue only if you’ve just started signing in to the Frestovane app on this device.',
    signedInAs: 'You’re signed in as',
    confirm: 'Sign in to the app',
    otherAccount: 'Another account',
    cancel: 'Cancel',
    doneTitle: 'Done',
    done: 'Go back to the app: it signs you in automatically. You can close this page.',
    cancelledTitle: 'Sign-in canceled',
    cancelled: 'You can close this page.',
    expiredTitle: 'This link has expired',
    expired: 'Start signing in from the app again.',
    problems: {
      badEmail: 'Check the email address.',
      shortPassword: 'Choose a password of at least 8 characters.',
      longPassword: 'Choose a password of at most 200 characters.',
      wrongPassword:
        'The email or password doesn’t match. If you’re new here, create an account. If you forgot your password, ask the studio’s owner for a new one.',
      emailTaken: 'This email already has an account. Sign in with its password.',
      tooManyTries: 'Too many tries. Try again in 15 minutes.',
      tooManyAccounts: 'Many accounts were created from your network in the last hour. Try again in an hour.',
      sendAgain:
        'Couldn’t verify the request. Send the form again. If this keeps happening, the proxy in front of the server doesn’t pass on Host as the browser sent it.',
    },
  },
  uk: {
    signIn: 'Увійти',
    signUp: 'Створити акаунт',
    signInTitle: 'Вхід',
    signUpTitle: 'Новий акаунт',
    email: 'Пошта',
    password: 'Пароль',
    newPasswordNote: 'Щонайменше 8 символів.',
    name: 'Ім’я',
    nameNote: 'Його побачать ті, з ким ви працюєте. Можна змінити пізніше.',
    privacy: 'Політика конфіденційності',
    appTitle: 'Вхід у застосунок',
    appWarning: 'Продовжуйте, лише якщо ви самі щойно почали вхід у застосунку Frestovane на цьому пристрої.',
    signedInAs: 'Ви увійшли як',
    confirm: 'Увійти в застосунок',
    otherAccount: 'Інший акаунт',
    cancel: 'Скасувати',
    doneTitle: 'Готово',
    done: 'Поверніться до застосунку: вхід завершиться сам. Цю сторінку можна закрити.',
    cancelledTitle: 'Вхід скасовано',
    cancelled: 'Цю сторінку можна закрити.',
    expiredTitle: 'Посилання застаріло',
    expired: 'Почніть вхід у застосунку ще раз.',
    problems: {
      badEmail: 'Перевірте адресу пошти.',
      shortPassword: 'Придумайте пароль щонайменше з 8 символів.',
      longPassword: 'Придумайте пароль не довший за 200 символів.',
      wrongPassword:
        'Пошта або пароль не підходять. Якщо ви тут уперше, створіть акаунт. Якщо ви забули пароль, попросіть новий у власника студії.',
      emailTaken: 'Із цією поштою вже є акаунт. Увійдіть з його паролем.',
      tooManyTries: 'Забагато спроб. Повторіть через 15 хвилин.',
      tooManyAccounts: 'З вашої мережі за останню годину створили багато акаунтів. Повторіть через годину.',
      sendAgain:
        'Не вдалося перевірити запит. Надішліть форму ще раз. Якщо це повторюється, проксі перед сервером не передає Host таким, яким його надіслав браузер.',
    },
  },
};
