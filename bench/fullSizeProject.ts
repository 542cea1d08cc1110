import {
  type AnimationProject,
  createComposition,
  createEffect,
  createLayer,
  createProject,
  type Layer,
  type Track,
} from '#animation/document';
import { generateId, type PathPoint } from '#basics';

/**
 * A project as big as a project may be: 200 layers, 1,000 of them drawn in every frame, with 20,000 keys, 40,000 vertices, 200 effects
 * and pictures that fill the rest of the 8 MB that its text may have.
 */
export function fullSizeProject(pictures = 31): AnimationProject {
  const root = createProject('Большой проект');
  const scene = { ...createComposition(root, 'Сцена'), layers: busyLayers(100, { points: wave }) };
  return {
    ...root,
    compositions: [scene],
    layers: [
      ...busyLayers(60, { points: wave }),
      ...busyLayers(pictures, { kind: 'rectangle', image: { source: pictureSource, width: 1, height: 1 } }),
      ...busyLayers(9, { kind: 'rectangle', compositionId: scene.id }),
    ],
  };
}

function busyLayers(count: number, fields: Partial<Layer>): Layer[] {
  return Array.from({ length: count }, () =>
    createLayer('path', createProject(), { tracks: { x: busyTrack() }, effects: [createEffect('blur')], ...fields }),
  );
}

function busyTrack(): Track {
  return Array.from({ length: 100 }, (_, k) => ({ id: generateId(), time: k / 40, value: k, easing: 'ease-in-out' }));
}

const wave = Array.from({ length: 250 }, (_, x): PathPoint => ({ x, y: x % 20 }));

/** A PNG picture of one pixel, with as much behind it as makes the project full. */
const pictureSource = `data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJ${'A'.repeat(174_400)}`;
