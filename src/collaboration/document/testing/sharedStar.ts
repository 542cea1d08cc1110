import {
  type AnimationProject,
  createComposition,
  createCompositionInstanceLayer,
  createEffect,
  createLayer,
  createProject,
  type Keyframe,
  type Layer,
} from '#animation/document';

export function key(id: string, time: number, value = 0): Keyframe {
  return { id, time, value, easing: 'linear' };
}

/** A project with all that people change in each other's: a glowing star with keys, a rectangle above it, and a composition that is shown once. */
export function sharedStar(): AnimationProject {
  const project = createProject('Звезда');
  const glow = createEffect('glow');
  const star = createLayer('star', project, {
    id: 'star',
    tracks: { x: [key('first', 0), key('second', 0.5, 40)] },
    effects: [{ ...glow, id: 'glow', tracks: { radius: [key('soft', 0.25, 8)] } }],
  });
  const box = createLayer('rectangle', project, { id: 'box' });
  const scene = { ...createComposition(project, 'Сцена'), id: 'scene' };
  const inner = { ...scene, layers: [createLayer('ellipse', scene, { id: 'ball' })] };
  const instance = { ...createCompositionInstanceLayer(project, inner), id: 'instance' };
  return { ...project, layers: [star, box, instance], compositions: [inner] };
}

export function withLayer(project: AnimationProject, id: string, change: Partial<Layer>): AnimationProject {
  return { ...project, layers: project.layers.map((layer) => (layer.id === id ? { ...layer, ...change } : layer)) };
}
