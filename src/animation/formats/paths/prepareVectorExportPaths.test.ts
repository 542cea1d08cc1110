/*
 * Checks which layers get prepared outlines, what these hold, how the work is cancelled and which
 * export notes are left afterwards. The scenes vary a few shared shapes and go through the real
 * preparation. Its result is then looked up by layer or handed to the notes, which no longer tell
 * of a clip that was cut in.
 */
import { expect, test } from 'vitest';
import type { AnimationProject, Composition, Layer } from '#animation/document';
import { vectorExportNotes } from '../lottie/vectorExportNotes';
import { ball, emptyScene, keys, linearGradient, shape, stage, triangleClip } from '../testing/vectorScenes';
import { prepareVectorExportPaths } from './prepareVectorExportPaths';
import { needsVectorExportPaths } from './vectorExportTargets';

/**
 * Prepared outlines are keyed by the layer object itself, so the very object that lies in the
 * project is returned with it; a copy would not be found.
 */
function sceneOf(fields: Partial<Layer>): { project: AnimationProject; layer: Layer } {
  const layer = shape('rectangle', 256, 256, { name: 'Лист', stroke: '#ff0000', strokeWidth: 4, ...fields });
  return { layer, project: { ...emptyScene, layers: [layer] } };
}

// Scaling matters only to a stroke and only when it is uneven: 1.5 against 1 at the middle key
// counts, while both axes growing from 1 to 2 stay equal all the way.
test.each<[string, Partial<Layer>, boolean]>([
  ['a clip', { clips: [triangleClip] }, true],
  ['a stroke with a gradient', { strokeGradient: linearGradient() }, true],
  ['a stroke that is stretched for a while', { tracks: { scaleX: keys([0, 1], [1, 1.5], [2, 1]) } }, true],
  ['a stroke that grows evenly', { tracks: { scaleX: keys([0, 1], [2, 2]), scaleY: keys([0, 1], [2, 2]) } }, false],
  ['a stretched layer without a stroke', { scaleX: 2, strokeWidth: 0 }, false],
])('whether %s needs prepared outlines', async (_, fields, isNeeded) => {
  const { project, layer } = sceneOf(fields);
  expect(needsVectorExportPaths(project)).toBe(isNeeded);
  expect((await prepareVectorExportPaths(project)).has(layer)).toBe(isNeeded);
});

// With no shapes to unite, the clip stays an empty path, and intersecting with it empties fill and
// stroke alike. The fill must be an empty list here, not absent, as absent means that it was not
// cut.
test('a clip without shapes leaves nothing of its layer', async () => {
  const { project, layer } = sceneOf({ clips: [{ width: 120, height: 90, shapes: [] }] });
  expect((await prepareVectorExportPaths(project)).get(layer)).toMatchObject({
    fill: [],
    stroke: [],
    clipsBaked: true,
  });
});

test('preparation stops at the next frame when it is cancelled', async () => {
  // The changing width makes every frame a separate outline, 121 in all, so there are frames left
  // to skip.
  const { project } = sceneOf({ clips: [triangleClip], tracks: { width: keys([0, 50], [2, 99]) } });
  const closing = new AbortController();
  const frames: number[] = [];
  const preparing = prepareVectorExportPaths(project, {
    signal: closing.signal,
    onProgress({ completed, total }) {
      frames.push(completed / total);
      if (completed === 3) closing.abort();
    },
  });
  await expect(preparing).rejects.toMatchObject({ name: 'AbortError' });
  // The abort comes inside the third report, and the pause before the fourth frame throws, so no
  // fourth share is recorded.
  expect(frames).toEqual([1, 2, 3].map((frame) => frame / 121));
});

// Nothing is animated, so there is just one frame, and only the pauses between its cuts can notice
// the abort. The 16 clips alternate between upright and lying zigzags of 80 points, whose many
// crossings make the cutting slow.
test('between the cuts of a single frame the page goes on, and may cancel the rest', async () => {
  const comb = Array.from({ length: 80 }, (_, k) => [k * 3, (k % 2) * 240]);
  const teeth = [comb.map(([x, y]) => ({ x, y })), comb.map(([y, x]) => ({ x, y }))];
  const clips = Array.from({ length: 16 }, (_, k) => {
    const contours = [{ points: teeth[k % 2], closed: true }];
    return { width: 240, height: 240, shapes: [{ fillRule: 'evenodd' as const, contours }] };
  });
  const { project } = sceneOf({ clips });
  const closing = new AbortController();
  const preparing = prepareVectorExportPaths(project, {
    signal: closing.signal,
    // Progress is reported only after a finished frame, so a call here means that the abort was
    // not noticed in time.
    onProgress: () => expect.unreachable('All was done at once.'),
  });
  // A timer runs only when the work gives the event loop a turn, which is what is being tested.
  setTimeout(() => closing.abort());
  await expect(preparing).rejects.toMatchObject({ name: 'AbortError' });
});

test('notes name the layer with the compositions around it, until its outlines are prepared', async () => {
  const inner = shape('ellipse', 50, 50, { name: 'Лист', clips: [triangleClip] });
  const project: AnimationProject = {
    ...emptyScene,
    compositions: [{ ...stage, layers: [inner] }],
    layers: [shape('rectangle', 99, 99, { name: 'Ветка', compositionId: 'stage', clipToRoundedBounds: true })],
  };
  const rounded = expect.stringMatching(/^«Ветка»: скруглённый viewport/);
  expect(vectorExportNotes(project)).toEqual([rounded, expect.stringMatching(/^«Ветка \/ Лист»: SVG clipping/)]);
  // Preparing bakes the clip of the inner layer, so its note goes. Rounded bounds are not part of
  // the preparation, and their note stays.
  expect(vectorExportNotes(project, { prepared: await prepareVectorExportPaths(project) })).toEqual([rounded]);
});

// Both inner groups show the composition "ball", so one set of outlines has to suit both. That
// works while they lie alike; a turning group or a shown background makes `clipsOfGroups` give up
// for the whole project.
test.each<[string, Partial<Layer>, Partial<Composition>, boolean]>([
  ['stands still', {}, {}, true],
  ['turns', { tracks: { rotation: keys([0, 0], [1, 90]) } }, {}, false],
  ['has a ground', {}, { background: '#ff0000' }, false],
])(
  'the clip around a group with two others, one of which %s, is cut into the layers, or told',
  async (_, fields, frame, isCut) => {
    const inner = [{}, fields].map((own) => shape('rectangle', 50, 50, { compositionId: 'ball', ...own }));
    const group = shape('rectangle', 99, 99, { name: 'Ветка', compositionId: 'stage', clips: [triangleClip] });
    const compositions = [
      { ...stage, background: 'none', layers: inner },
      { ...ball, ...frame },
    ];
    const project: AnimationProject = { ...emptyScene, compositions, layers: [group] };
    const notes = vectorExportNotes(project, { prepared: await prepareVectorExportPaths(project) });
    // When the clip can't be cut in, the outer group is not marked as baked and its note remains.
    expect(notes).toEqual(isCut ? [] : [expect.stringMatching(/^«Ветка»: SVG clipping/)]);
  },
);
