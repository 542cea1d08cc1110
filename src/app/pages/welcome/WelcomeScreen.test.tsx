/*
 * Renders the welcome screen in a browser and reads it back as a list of button labels. One test
 * goes through sets of providers and compares the buttons offered; the other holds a sign-in open,
 * then makes it fail. Both start from the same helper, which turns off the providers that a test
 * doesn't name.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type SignInProviders, WelcomeScreen } from './WelcomeScreen';

const none: SignInProviders = { email: false, telegram: false, google: false, apple: false };

async function openScreen(providers: Partial<SignInProviders>, onLogin = async () => {}) {
  const onContinue = vi.fn();
  const screen = await render(
    <WelcomeScreen
      language="ru"
      providers={{ ...none, ...providers }}
      busy={null}
      error=""
      onLanguage={() => {}}
      onLogin={onLogin}
      onContinue={onContinue}
    />,
  );
  // Reads the page anew at each call, in document order. No onClose is passed above, so a close
  // button doesn't join the list.
  const buttons = () =>
    screen
      .getByRole('button')
      .elements()
      .map((button) => `${button.textContent}${button.matches(':disabled, [aria-disabled="true"]') ? ' (off)' : ''}`);
  return { screen, onContinue, buttons };
}

const start = 'Начать без входа';

// The second and third rows show that email takes the place of Telegram when a server has both.
test.each<[Partial<SignInProviders>, string[]]>([
  [{}, [start]],
  [{ telegram: true }, ['Продолжить в Telegram', start]],
  [{ telegram: true, email: true }, ['Войти по почте', start]],
  [{ email: true, apple: true }, ['Войти по почте', 'Войти с Apple', 'Войти с Google (off)', start]],
  [{ google: true }, ['Войти с Apple (off)', 'Войти с Google', start]],
])('a server with %o offers %o', async (providers, expected) => {
  const { screen, buttons } = await openScreen(providers);
  expect(buttons()).toEqual(expected);
  const hasNone = Object.keys(providers).length === 0;
  expect(screen.getByText('Облачный вход пока недоступен').elements()).toHaveLength(hasNone ? 1 : 0);
});

test('while one sign-in runs nothing else can be begun, and its failure is told', async () => {
  // Replaced by the promise's own reject once the click calls onLogin.
  let fail = (_: unknown) => {};
  const onLogin = vi.fn(() => new Promise<void>((_, reject) => (fail = reject)));
  const { screen, buttons } = await openScreen({ email: true }, onLogin);
  await userEvent.click(screen.getByRole('button', { name: 'Войти по почте' }));
  expect(buttons()).toEqual(['Войти по почте (off)', `${start} (off)`]);
  // An empty message leaves nothing to show, so the screen's own fallback text has to appear.
  fail(new Error(''));
  await expect.element(screen.getByRole('alert')).toHaveTextContent('Не удалось начать вход. Попробуйте ещё раз.');
  expect(buttons()).toEqual(['Войти по почте', start]);
  expect(onLogin).toHaveBeenCalledExactlyOnceWith('email');
});
