/*
 * Checks in a browser with emulated touch that tabs shown as dots don't overflow their container.
 */
import { expect, onTestFinished, test } from 'vitest';
import { cdp } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Tabs } from './Tabs';

test('on a phone the room around the last dot makes no page wider', async () => {
  const emulateTouch = (enabled: boolean) => cdp().send('Emulation.setTouchEmulationEnabled', { enabled });
  // Registered before the emulation starts, so that it is also switched off when an assertion
  // fails.
  onTestFinished(async () => void (await emulateTouch(false)));
  await emulateTouch(true);
  const tabs = ['Недавние', 'Сохранённые', 'Опубликованные'].map((name) => ({ id: name, name }));
  const screen = await render(
    <main style={{ display: 'flex', justifyContent: 'end', width: 300, padding: 16, overflow: 'hidden' }}>
      <Tabs asDots label="Проекты" tabs={tabs} chosen="Недавние" onChoose={() => {}} />
    </main>,
  );
  // Without a coarse pointer, the comparison below would say nothing about phones.
  expect(matchMedia('(pointer: coarse)').matches).toBe(true);
  // What `overflow: hidden` cuts off still counts in `scrollWidth`.
  const { scrollWidth, clientWidth } = screen.getByRole('main').element();
  expect(scrollWidth).toBe(clientWidth);
});
