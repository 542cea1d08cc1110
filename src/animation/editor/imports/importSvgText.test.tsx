/*
 * Sends SVG text to a test editor as a 'brindlarc-import-svg' event and checks the state that
 * follows. The event hands over only the text and gives nothing back, so both tests poll the
 * editor until the two shapes have arrived, and call `stop` when they are done.
 */
import { expect, test } from 'vitest';
import { createComposition, createLayer, createProject, groupId } from '#animation/document';
import { createTestEditor } from '../testing/createTestEditor';

const shapes =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 20"><rect width="9" height="9"/><circle r="4" cx="9" cy="9"/></svg>';

test('an SVG chosen for the open project comes in selected, with the timeline below', async () => {
  const { editor, events, notices, stop } = createTestEditor();
  editor.store.setState({ activePanel: 'properties' });
  events.dispatchEvent(new CustomEvent('brindlarc-import-svg', { detail: { text: shapes } }));
  // The checks below read the state only once, so they rely on this poll to wait until the import
  // is through.
  await expect.poll(() => editor.state).toMatchObject({ activePanel: 'timeline', tool: 'select' });
  expect(editor.state.view.layers).toHaveLength(2);
  expect(editor.state.selectedLayerIds).toEqual(editor.state.view.layers.map(({ id }) => id));
  expect(notices).toEqual(['Рисунок вписан в холст, все его фигуры можно править.']);
  stop();
});

test('its shapes can be edited also where a group that nothing shows has taken most of the room', async () => {
  const project = createProject();
  // No layer of the project refers to the composition that holds these 199 stars, yet it is part
  // of the project when the import begins.
  const layers = Array.from({ length: 199 }, () => createLayer('star', project));
  const left = { ...createComposition(project, 'Stars'), id: groupId('Stars'), layers };
  const { editor, events, stop } = createTestEditor({ ...project, compositions: [left] });
  events.dispatchEvent(new CustomEvent('brindlarc-import-svg', { detail: { text: shapes } }));
  await expect.poll(() => editor.state.view.layers).toHaveLength(2);
  stop();
});
