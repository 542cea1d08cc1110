/*
 * Runs the real editor on a mounted canvas in a browser and types into a label inside a button
 * that hugs it. The scene graph is shared by the editor and the test, so sizes are read straight
 * from the nodes after each step. Typing has to widen the button, and one undo has to bring
 * everything back.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createEditor } from '#design/editor';
import { mountDesignCanvas } from '#design/render';
import { SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { bindCanvasTextInput, layOutNodes } from '#design/text';
import { loadDesignParts } from '../testing/loadDesignParts';

beforeAll(loadDesignParts, 120_000);

test('a text shows on the canvas as it is typed, and its button grows with it', async () => {
  const graph = new SceneGraph();
  const [{ id }] = graph.getPages();
  // Both axes hug, so the button takes its size from the label plus padding: 40 across and 24
  // down.
  const button = graph.createNode('FRAME', id, {
    x: 20,
    y: 20,
    height: 60,
    layoutMode: 'HORIZONTAL',
    primaryAxisSizing: 'HUG',
    counterAxisSizing: 'HUG',
    paddingLeft: 20,
    paddingRight: 20,
    paddingTop: 12,
    paddingBottom: 12,
    fills: [solid(0.2, 0.5, 1)],
    cornerRadius: 12,
  });
  const label = graph.createNode('TEXT', button.id, {
    text: 'Buy',
    fontSize: 28,
    fontWeight: 600,
    textAutoResize: 'WIDTH_AND_HEIGHT',
    fills: [solid(1, 1, 1)],
  });
  await page.viewport(700, 400);
  const canvas = document.body.appendChild(document.createElement('canvas'));
  Object.assign(canvas.style, { width: '600px', height: '300px', display: 'block' });
  // Has to match the canvas's CSS size above.
  const editor = createEditor({ graph, getViewportSize: () => ({ width: 600, height: 300 }) });
  const board = await mountDesignCanvas(canvas, editor);
  const unbind = bindCanvasTextInput(canvas, editor.textEditing, { onEditingChange: editor.store.subscribe });
  layOutNodes(editor.graph, [label]);
  await vi.waitFor(() => expect(editor.renderer?.texts.isNodeFontLoaded(label)).toBe(true));
  // Copied as numbers, since the node itself changes during typing.
  const { width, height } = button;
  editor.textEditing.startTextEditing(label.id);
  await userEvent.keyboard(' всё مرحبا');
  expect(button.width).toBeGreaterThan(width + 80);
  // Windows of input methods open there.
  const field = document.querySelector('[data-canvas-text-input]')?.getBoundingClientRect();
  const { left, top } = canvas.getBoundingClientRect();
  // The button starts at 20, 20, so the field must lie beyond its old right edge and over 40 below
  // the canvas's top. Adding scene units to page pixels holds only at zoom 1 without panning. A
  // missing field fails too.
  expect(field && [field.x > left + button.x + width, field.y > top + button.y + 20]).toEqual([true, true]);
  // The studio's Arabic font has higher lines.
  await vi.waitFor(() => expect(button.height).toBeGreaterThan(height));
  expect(editor.renderer?.texts.nodeFontReadiness(label)).toBe('ready');
  // Committing makes the whole typing a single step, which one undo takes back.
  editor.textEditing.commitTextEdit();
  editor.undoAction();
  expect([label.text, button.width]).toEqual(['Buy', width]);
  unbind();
  board?.destroy();
  canvas.remove();
});
