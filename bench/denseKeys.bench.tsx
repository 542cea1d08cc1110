import { createLayer, createProject, type Track } from '#animation/document';
import type { Comparison } from './Comparison';
import { atFrame, displayFrame } from './displayFrame';
import { showTimeline } from './showTimeline';

/** As imported files bring them: a key on every frame of five properties. */
const project = { ...createProject(), duration: 3, fps: 60 };
const keys: Track = Array.from({ length: 180 }, (_, k) => ({ id: `${k}`, time: k / 60, value: k, easing: 'linear' }));
const tracks = { x: keys, y: keys, width: keys, height: keys, rotation: keys };
const star = createLayer('star', project, { tracks });
const { play } = await showTimeline({ ...project, layers: [star] }, star.id);

export default [
  {
    what: 'play with 900 keys unfolded by a frame, until it is painted',
    run: play,
    time: atFrame,
    reference: displayFrame,
    goal: 0.5,
  },
] satisfies Comparison[];
