/*
 * Checks that a group keeps showing the right picture when its bar is lengthened, shortened,
 * trimmed, frozen or looped. Two rectangles are grouped in a film of 4 s, the group is shifted
 * against its scene, and steps given as functions of the editor then change its time. Pictures are
 * compared as SVG, before and after.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject, projectToSvg, type SourceTime, withMovedEnd } from '#animation/document';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { createTestEditor } from '../testing';

const film = { ...createProject(), duration: 4 };
const layers = ['a', 'b'].map((id) => createLayer('rectangle', film, { id }));

/** A group that shows what its scene has from 1 s on, and ends 1 s before the film does. */
function openEarlierGroup(): Editor {
  const { editor } = createTestEditor({ ...film, layers });
  editor.store.setState({ selectedLayerIds: ['a', 'b'] });
  editor.layers.groupSelectedLayers();
  // The group first becomes 1 to 4 s, then 0 to 3 s. Its picture at 0 s is therefore the scene's
  // at 1 s, and the scene has nothing left for the film's last second.
  drag('in', 1)(editor);
  drag('whole', -1)(editor);
  return editor;
}

/**
 * Both layers went into the group, so it is the only one left. It is looked up anew for each use,
 * since an edit puts new objects in the state.
 */
const groupOf = ({ state }: Editor) => state.view.layers[0];
const drag = (edge: 'in' | 'out' | 'whole', seconds: number) => (editor: Editor) =>
  editor.layers.dragLayerTime(groupOf(editor).id, edge, seconds, true);
const play = (sourceTime: SourceTime) => (editor: Editor) =>
  editor.document.edit({ label: '', change: changeLayer(groupOf(editor).id, (layer) => ({ ...layer, sourceTime })) });

test.each<[string, ...((editor: Editor) => void)[]]>([
  ['its end is pulled to that of the film', drag('out', 1)],
  ['its end is pulled there in two steps, and back between them', drag('out', 1), drag('out', -1), drag('out', 1)],
  [
    'it is trimmed at the playhead',
    (editor) => {
      // The group ends at 3 s, so trimming its end at 4 s makes it longer.
      editor.playback.seekTime(4);
      editor.layers.trimSelectedLayer('out');
    },
  ],
  [
    'it gets the whole time',
    (editor) =>
      editor.document.edit({
        label: '',
        change: changeLayer(groupOf(editor).id, (layer, view) => withMovedEnd(layer, view.duration, view)),
      }),
  ],
  [
    'it was frozen and plays again',
    play({ offset: 1, rate: 0, repeat: 'once' }),
    drag('out', 1),
    play({ offset: 1, rate: 1, repeat: 'once' }),
  ],
])('a group shows as long as its bar when %s', (_, ...steps) => {
  const editor = openEarlierGroup();
  const { project } = editor.state;
  // Nothing moves in this scene, so the picture at 2 s must also be there at 3.9 s, in the part
  // that was added.
  const resting = projectToSvg(project, 2);
  for (const step of steps) step(editor);
  expect(groupOf(editor).outPoint).toBe(4);
  expect(projectToSvg(editor.state.project, 3.9)).toBe(resting);
  // One undo for each step has to be enough, so no step may leave two entries in the history. Only
  // the time of the last change may differ.
  for (const _ of steps) editor.document.undoEdit();
  expect(editor.state.project).toEqual({ ...project, updatedAt: expect.any(String) });
});

test('what leaves a group does so at its time, also once the group was made longer and shorter again', () => {
  const { editor } = createTestEditor({ ...film, layers });
  editor.layers.selectLayer('a');
  editor.layers.applyMotionPresetToLayer('fade-out', {});
  editor.store.setState({ selectedLayerIds: ['a', 'b'] });
  editor.layers.groupSelectedLayers();
  drag('in', 1)(editor);
  drag('whole', -1)(editor);
  // Twelve pictures from 0 to 2.75 s, all before the shorter end at 3 s, so that both lengths can
  // be compared with the same list.
  const pictures = () => Array.from({ length: 12 }, (_, k) => projectToSvg(editor.state.project, k / 4));
  const before = pictures();
  drag('out', 1)(editor);
  expect(pictures()).toEqual(before);
  drag('out', -1)(editor);
  expect(pictures()).toEqual(before);
});

test('a group that loops goes on with that when its end is pulled out', () => {
  const editor = openEarlierGroup();
  play({ offset: 0, rate: 2, repeat: 'loop' })(editor);
  drag('out', 1)(editor);
  expect(editor.state.project.compositions).toMatchObject([{ duration: 4 }]);
});

test('a composition with a name of its own keeps its time, so that it loops elsewhere as before', () => {
  const editor = openEarlierGroup();
  const { compositionId = '' } = groupOf(editor);
  editor.document.openComposition(compositionId);
  // The title of the opened composition ends up as its name in the project, as the last check
  // shows.
  editor.document.edit({ label: '', change: (view) => ({ ...view, title: 'Заставка' }) });
  editor.document.openComposition(null);
  drag('out', 1)(editor);
  expect(editor.state.project.compositions).toMatchObject([{ name: 'Заставка', duration: 4 }]);
});
