/*
 * Draws the dock in a browser and works it as a user would, by clicks and arrow keys, then checks
 * what it asks of its owner. `Owner` stands in for that owner and keeps the chosen group, without
 * which the tabs could not change.
 */
import { type ComponentProps, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createLayer, createProject, type KeyframeGroup, toggleKeyframesAt } from '#animation/document';
import { KeyframeDock } from './KeyframeDock';

/**
 * Only the scale has keys, at 0 s, so the group that is open at first has none to ease.
 */
const { layer, refs } = toggleKeyframesAt(createLayer('star', createProject()), 'scale', 0, 60);
/**
 * Shared by all callbacks but `onGroup`, so comparing its full list of calls also proves that
 * nothing else was asked.
 */
const asked = vi.fn();
/**
 * Time stands still at 1 s, after the scale's keys.
 */
const time = { now: () => 1, subscribe: () => () => {} };

function Owner(change: Partial<ComponentProps<typeof KeyframeDock>>) {
  const [group, onGroup] = useState<KeyframeGroup>('position');
  return (
    <KeyframeDock
      layer={layer}
      group={group}
      onGroup={onGroup}
      fps={60}
      time={time}
      autoKey={false}
      onToggleKeys={asked}
      onEase={asked}
      onOpenGraph={asked}
      onJump={asked}
      {...change}
    />
  );
}

test('the arrow keys go from group to group, and a ready-made curve goes to all keys of the group', async () => {
  const page = await render(<Owner />);
  const curve = page.getByRole('button', { name: 'Отскок' });
  const toggle = page.getByRole('button', { name: 'Кривая' });
  await userEvent.click(toggle);
  await expect.element(curve).toBeDisabled();
  // In a narrow dock the curves lie where the groups are.
  await userEvent.click(toggle);
  // Gives the focus to the first tab; two steps to the right then pass the rotation and reach the
  // scale.
  await userEvent.click(page.getByRole('tab', { name: 'Позиция' }));
  await userEvent.keyboard('{ArrowRight}{ArrowRight}');
  await expect.element(page.getByRole('tab', { name: 'Масштаб' })).toHaveFocus();
  await expect.element(page.getByText('Авто-ключи выключены')).toBeVisible();
  await userEvent.click(toggle);
  await userEvent.click(curve);
  expect(asked.mock.calls).toEqual([[refs, { easing: 'linear', bezier: [0.34, 1.56, 0.64, 1] }]]);
});

test('the curve editor opens for the coordinate that moves', async () => {
  const keyed = [0, 1].reduce((layer, time) => toggleKeyframesAt(layer, 'position', time, 60).layer, layer);
  const { y = [] } = keyed.tracks;
  // The y keys get the values 0 and 1 while those of x stay equal, so the editor has to skip x,
  // though it comes first.
  const leaping = { ...keyed, tracks: { ...keyed.tracks, y: y.map((key, k) => ({ ...key, value: k })) } };
  const opened = vi.fn();
  const page = await render(<Owner layer={leaping} onOpenGraph={opened} />);
  await userEvent.click(page.getByRole('button', { name: 'Кривая' }));
  await userEvent.click(page.getByRole('button', { name: 'Редактор кривых' }));
  expect(opened.mock.calls).toEqual([['y']]);
});
