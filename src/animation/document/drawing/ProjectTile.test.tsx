/*
 * Checks that a tile keeps its element under the pointer when `animate` is switched on, since a
 * press and its release on different elements would not make a click on that element.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { ProjectTile } from './ProjectTile';

test('what a mouse presses on a tile is still there when its picture begins to play', async () => {
  const empty = createProject();
  const project = { ...empty, layers: [createLayer('star', empty)] };
  const { container, rerender } = await render(<ProjectTile project={project} />);
  const { left, top, width, height } = container.getBoundingClientRect();
  // The middle of the tile, where the picture lies.
  const pressed = document.elementFromPoint(left + width / 2, top + height / 2);
  expect(container.contains(pressed)).toBe(true);
  await rerender(<ProjectTile animate project={project} />);
  expect(container.contains(pressed)).toBe(true);
});
