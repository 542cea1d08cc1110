/*
 * Draws a component made by `remembered` in a browser and counts its draws, first with the same
 * name again, then after a change of language.
 */
import { afterEach, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import '../index';
import { updatePreferences } from '../preferences/preferencesStore';
import { translate } from '../texts/translate';
import { remembered } from './remembered';

afterEach(() => updatePreferences({ language: 'ru' }));

test('a remembered component is drawn again for a new language alone', async () => {
  let drawn = 0;
  const Notice = remembered(({ name }: { name: string }) => {
    drawn++;
    return <p>{`${name}: ${translate('Сервер недоступен')}`}</p>;
  });
  const screen = await render(<Notice name="Анна" />);
  await screen.rerender(<Notice name="Анна" />);
  expect(drawn).toBe(1);
  // No property changes here, so the English text can only come from the subscription to
  // preferences inside `remembered`.
  updatePreferences({ language: 'en' });
  await expect.element(screen.getByText('Анна: The server is unavailable')).toBeVisible();
});
