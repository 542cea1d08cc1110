import { expect, test } from 'vitest';
import { changeLayer } from '../document/Edit';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { keyTransformAtPlayhead } from './keyTransformAtPlayhead';
import { nudgeSelection } from './nudgeSelection';
import { selectAllLayers } from './selectAllLayers';

test('all layers that can be dragged move by one step, in their keys where they have some', () => {
  const { editor } = createTestEditor(keyedProject());
  editor.document.edit({ label: 'Изменение слоя', change: changeLayer('c', (layer) => ({ ...layer, locked: true })) });
  editor.playback.seekTime(0.5);
  selectAllLayers(editor);
  expect(editor.state).toMatchObject({ selectedLayerIds: ['a', 'b'], selectedLayerId: 'b' });
  const [, b, c] = editor.state.view.layers;
  const arrow = { code: 'ArrowLeft', key: 'ArrowLeft', metaKey: false, ctrlKey: false, altKey: false, shiftKey: true };
  nudgeSelection(editor, arrow);
  const [movedA, movedB, movedC] = editor.state.view.layers;
  expect(movedA.tracks.x?.map(({ time, value }) => [time, value])).toEqual([
    [0, 0],
    [0.5, 40],
    [1, 100],
  ]);
  expect([movedB.x, movedC]).toEqual([b.x - 10, c]);
  editor.document.undoEdit();
  expect(editor.state.view.layers[1]).toBe(b);
});

test('one key for each part of the pose, where playback was stopped for it', () => {
  const { editor } = createTestEditor(keyedProject());
  editor.store.setState({ selectedLayerId: 'a', time: 0.5, playing: true });
  keyTransformAtPlayhead(editor);
  expect(editor.state.playing).toBe(false);
  const { tracks } = editor.state.view.layers[0];
  expect(Object.keys(tracks).sort()).toEqual(['opacity', 'rotation', 'scaleX', 'scaleY', 'x', 'y']);
  expect(tracks.x?.[1]).toMatchObject({ time: 0.5, value: 50 });
});

test('a frame that has its keys gets no second ones, also where another frame rate has left them beside it', () => {
  const { editor } = createTestEditor(keyedProject());
  editor.store.setState({ selectedLayerId: 'a', time: 23 / 30 });
  keyTransformAtPlayhead(editor);
  editor.document.edit({ label: 'Изменение композиции', change: (view) => ({ ...view, fps: 24 }) });
  const { project } = editor.state;
  editor.playback.seekTime(18 / 24);
  keyTransformAtPlayhead(editor);
  expect(editor.state.project).toBe(project);
});

test('commands join and leave an editor, and take no keys that others have', () => {
  const { commands } = createTestEditor().editor;
  const press = { code: 'KeyQ', key: 'й', metaKey: false, ctrlKey: false, altKey: false, shiftKey: false };
  const row = (shortcut: string) => ({ id: 'own', label: 'Own', keywords: '', shortcut, run() {} });
  const remove = commands.add('Вид', [row('Q')]);
  expect(commands.forKey(press)?.id).toBe('own');
  expect(commands.list().some(({ id }) => id === 'own')).toBe(true);
  for (const taken of ['Q', 'K', 'Mod+Z', 'Mod+Shift+=']) expect(() => commands.add('Вид', [row(taken)])).toThrow();
  expect(() => commands.add('Вид', [row('W'), row('W')])).toThrow();
  remove();
  expect(commands.forKey(press)).toBeUndefined();
  expect(commands.list().some(({ id }) => id === 'own')).toBe(false);
});
