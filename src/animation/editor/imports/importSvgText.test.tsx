import { expect, test } from 'vitest';
import { createTestEditor } from '../testing/createTestEditor';

const shapes =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 20"><rect width="9" height="9"/><circle r="4" cx="9" cy="9"/></svg>';

test('an SVG chosen for the open project comes in selected, with the timeline below', async () => {
  const { editor, events, notices, stop } = createTestEditor();
  editor.store.setState({ activePanel: 'properties' });
  events.dispatchEvent(new CustomEvent('brindlarc-import-svg', { detail: { text: shapes } }));
  await expect.poll(() => editor.state).toMatchObject({ activePanel: 'timeline', tool: 'select' });
  expect(editor.state.view.layers).toHaveLength(2);
  expect(editor.state.selectedLayerIds).toEqual(editor.state.view.layers.map(({ id }) => id));
  expect(notices).toEqual(['Рисунок вписан в холст, все его фигуры можно править.']);
  stop();
});
