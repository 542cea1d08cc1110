import { expect, test, vi } from 'vitest';
import { createEditor } from '#design/editor';
import { SceneGraph } from '#design/scene';
import { followWheel } from './followWheel';

test('the wheel moves the view, which comes to rest also when its canvas is closed in the midst of it', async () => {
  const canvas = document.body.appendChild(document.createElement('canvas'));
  const editor = createEditor({ graph: new SceneGraph() });
  const end = followWheel(canvas, editor);
  canvas.dispatchEvent(new WheelEvent('wheel', { deltaY: 40, cancelable: true }));
  await vi.waitFor(() => expect(editor.state.panY).toBeLessThan(0));
  expect(editor.state.navigation.phase).toBe('settling');
  end();
  expect(editor.state.navigation.phase).toBe('idle');
  canvas.remove();
});
