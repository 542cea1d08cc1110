/*
 * Holds the wording of the welcome screen in Russian, English and Ukrainian, as one record of
 * plain strings for each language. The screen picks a record by its language prop and reads the
 * texts from it directly, without translate. The keys telegram, email, google and apple are also
 * looked up by provider id, so they must stay spelled like the ids. The failure text is the
 * fallback for a sign-in error, and vector, keys and together are joined into one line under the
 * picture.
 */
import type { Language } from '#platform';

/** The welcome screen's own texts. They follow the language that it is given, which the user may choose right there. */
export const welcomeTexts: Record<Language, WelcomeTexts> = {
  ru: {
    headline: 'Идеи в движении.',
    intro: 'Создавайте векторную анимацию. Настраивайте каждое движение. Творите вместе.',
    needed: 'Для этого нужен аккаунт. После входа вы продолжите с того же места.',
    vector: 'Вектор',
    keys: 'Ключи',
    together: 'Вместе',
    telegram: 'Продолжить в Telegram',
    email: 'Войти по почте',
    google: 'Войти с Google',
    apple: 'Войти с Apple',
    offline: 'Начать без входа',
    local: 'Войдите для синхронизации между устройствами. Гостевые проекты хранятся отдельно на этом устройстве.',
    language: 'Язык приложения',
    unavailable: 'Этот способ входа пока не подключён.',
    noProviders: 'Облачный вход пока недоступен. Локальный редактор готов к работе.',
    failure: 'Не удалось начать вход. Попробуйте ещё раз.',
    close: 'Закрыть приветствие',
  },
  en: {
    headline: 'Ideas in motion.',
    intro: 'Create vector animation. Shape every movement. Make it together.',
    needed: 'You need an account for this. After you sign in, you can go on right here.',
    vector: 'Vector',
    keys: 'Keyframes',
    together: 'Together',
    telegram: 'Continue with Telegram',
    email: 'Sign in with email',
    google: 'Sign in with Google',
    apple: 'Sign in with Apple',
    offline: 'Start without signing in',
    local: 'Sign in to sync across devices. Guest projects stay separate on this device.',
    language: 'App language',
    unavailable: 'This sign-in method is not connected yet.',
    noProviders: 'Cloud sign-in is currently unavailable. The local editor is ready to use.',
    failure: 'Could not start sign-in. Please try again.',
    close: 'Close welcome screen',
  },
  uk: {
    headline: 'Ідеї в русі.',
    intro: 'Створюйте векторну анімацію. Налаштовуйте кожен рух. Творіть разом.',
    needed: 'Для цього потрібен акаунт. Після входу ви продовжите з того самого місця.',
    vector: 'Вектор',
    keys: 'Ключі',
    together: 'Разом',
    telegram: 'Продовжити в Telegram',
    email: 'Увійти поштою',
    google: 'Увійти з Google',
    apple: 'Увійти з Apple',
    offline: 'Почати без входу',
    local: 'Увійдіть для синхронізації між пристроями. Гостьові проєкти зберігаються окремо на цьому пристрої.',
    language: 'Мова застосунку',
    unavailable: 'Цей спосіб входу ще не підключено.',
    noProviders: 'Хмарний вхід поки недоступний. Локальний редактор готовий до роботи.',
    failure: 'Не вдалося почати вхід. Спробуйте ще раз.',
    close: 'Закрити привітання',
  },
};

/**
 * The closed list of keys that each language must fill. A key added here is a type error until all
 * three records have it, and a key added to a record alone is an error too, so no language can
 * fall behind unnoticed. The screen's tests compare several of the Russian strings word for word,
 * so a change to those has to be made there as well.
 */
type WelcomeTexts = Record<
  | 'headline'
  | 'intro'
  | 'needed'
  | 'vector'
  | 'keys'
  | 'together'
  | 'telegram'
  | 'email'
  | 'google'
  | 'apple'
  | 'offline'
  | 'local'
  | 'language'
  | 'unavailable'
  | 'noProviders'
  | 'failure'
  | 'close',
  string
>;
