import { expect, test } from 'vitest';
import { createProject, type Layer, layerOutline } from '#animation/document';
import { changeLayer } from '../../document/Edit';
import { canvasPointer } from '../../testing/canvasPointer';
import { createTestEditor } from '../../testing/createTestEditor';
import { strokeToPathLayer } from './strokeToPathLayer';

const view = createProject();

test('a stroke becomes a path that is drawn where the hand drew it', () => {
  const stroke = Array.from({ length: 50 }, (_, k) => ({ x: 100 + 2 * k, y: 40 }));
  const layer = strokeToPathLayer(stroke, view);
  expect(layer).toMatchObject({ name: 'Рисунок 1', x: 149, y: 40, width: 98, fill: 'none', closed: false });
  expect(layer && layerOutline(layer).v).toEqual([
    [-49, 0],
    [49, 0],
  ]);
});

test('a long scribble gets few points, and a tap makes no layer', () => {
  const scribble = Array.from({ length: 6000 }, (_, k) => ({ x: k % 500, y: 256 + 250 * Math.sin(k * 1.7) }));
  expect(strokeToPathLayer(scribble, view)?.points.length).toBeLessThanOrEqual(512);
  expect(strokeToPathLayer([{ x: 5, y: 5 }], view)).toBeNull();
  expect(
    strokeToPathLayer(
      [
        { x: 5, y: 5 },
        { x: 5.2, y: 5 },
      ],
      view,
    ),
  ).toBeNull();
});

/** Somebody who draws by hand, and gives the last stroke another look. */
function openDrawing() {
  const { editor } = createTestEditor(view);
  const pointer = canvasPointer(editor);
  const strokes = () => editor.state.view.layers.map(({ stroke, strokeWidth }) => [stroke, strokeWidth]);
  editor.screen.chooseTool('freehand');
  return {
    editor,
    strokes,
    draw(ground = '') {
      editor.canvas.press(pointer.down(100, 100), () => undefined, { colorUnder: () => ground });
      pointer.move(200, 100);
      pointer.end(200, 120);
      return strokes().at(-1);
    },
    give(look: Partial<Layer>) {
      const change = changeLayer(editor.state.selectedLayerId, (layer) => ({ ...layer, ...look }));
      editor.document.edit({ label: 'Обводка', change });
    },
  };
}

test.each<[string, Partial<Layer>, Pick<Layer, 'stroke' | 'strokeWidth'>]>([
  ['in the chosen colour and width', { stroke: '#ff0000', strokeWidth: 24 }, { stroke: '#ff0000', strokeWidth: 24 }],
  ['in a chosen white', { stroke: '#ffffff' }, { stroke: '#ffffff', strokeWidth: 4 }],
  ['as wide, in a colour for its own ground', { strokeWidth: 24 }, { stroke: '#008bff', strokeWidth: 24 }],
  ['so that it can be seen', { stroke: 'none', strokeWidth: 0 }, { stroke: '#008bff', strokeWidth: 4 }],
])('the hand draws on %s', (_, look, { stroke, strokeWidth }) => {
  const { draw, give } = openDrawing();
  draw();
  give(look);
  // White would be the colour for a blue ground.
  const onBlue = stroke === '#008bff' ? '#ffffff' : stroke;
  expect([draw('#008bff'), draw()]).toEqual([
    [onBlue, strokeWidth],
    [stroke, strokeWidth],
  ]);
});

test('the hand draws on like the last stroke that is left, and each drawing begins anew', () => {
  const { editor, draw, give } = openDrawing();
  draw();
  give({ stroke: '#ff0000', strokeWidth: 24 });
  draw();
  give({ stroke: '#00ff00' });
  editor.layers.deleteSelectedLayers();
  expect(draw()).toEqual(['#ff0000', 24]);
  editor.screen.chooseTool('select');
  editor.screen.chooseTool('freehand');
  expect(draw()).toEqual(['#008bff', 4]);
});
