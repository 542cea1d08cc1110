import { type AnimationProject, createLayer, createProject, effectParamsAt, layerPoseAt } from '#animation/document';

const stage = { ...createProject(), width: 240, height: 240, fps: 60, duration: 2.4, background: 'transparent' };

/** A shape on which movements are shown. */
export const sampleShape = createLayer('rectangle', stage, {
  x: 120,
  y: 120,
  width: 104,
  height: 104,
  cornerRadius: 24,
  fill: '#8a8a8a',
  stroke: 'none',
  outPoint: stage.duration,
});

export const sampleProject: AnimationProject = { ...stage, layers: [sampleShape] };

/** The project as it is at one moment, for people who ask for less motion. */
export function stillAt(project: AnimationProject, time: number): AnimationProject {
  const layers = project.layers.map((layer) => ({
    ...layerPoseAt(layer, time),
    ...(layer.effects && { effects: layer.effects.map((effect) => ({ ...effectParamsAt(effect, time), tracks: {} })) }),
    tracks: {},
  }));
  return { ...project, layers };
}
