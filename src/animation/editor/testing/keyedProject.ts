import { type AnimationProject, createComposition, createLayer, createProject, type Track } from '#animation/document';

/**
 * Three rectangles in the main composition, "a", "b" and "c" from bottom to top, and three in the nested one, "inner".
 * The lowest of each moves from 0 to 100 in the first second.
 */
export function keyedProject(): AnimationProject {
  const project = { ...createProject('Проба'), fps: 30, duration: 3 };
  const inner = { ...createComposition(project, 'Сцена'), id: 'inner' };
  return {
    ...project,
    layers: rectangles(project, ['a', 'b', 'c']),
    compositions: [{ ...inner, layers: rectangles(inner, ['inner-a', 'inner-b', 'inner-c']) }],
  };
}

function rectangles(target: Pick<AnimationProject, 'width' | 'height' | 'duration' | 'layers'>, ids: string[]) {
  const layers = ids.map((id) => createLayer('rectangle', target, { id, name: id }));
  return layers.map((layer, k) => (k === 0 ? { ...layer, tracks: { x: [...way] } } : layer));
}

const way: Track = [
  { id: 'first', time: 0, value: 0, easing: 'linear' },
  { id: 'last', time: 1, value: 100, easing: 'linear' },
];
