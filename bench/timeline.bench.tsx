/*
 * Measures playing and scrolling a long timeline, each step against a frame of the display. The
 * timeline is rendered once, then all its properties are revealed and it is stretched, before the
 * part that scrolls is looked up. Both runs go on from where the last one stopped, so each has
 * something new to paint.
 */
import { type AnimationProject, createLayer, createProject, type Track } from '#animation/document';
import type { Comparison } from './Comparison';
import { atFrame, displayFrame } from './displayFrame';
import { painted } from './painted';
import { showTimeline } from './showTimeline';

const project: AnimationProject = { ...createProject(), duration: 10, fps: 60 };
const layers = Array.from({ length: 200 }, (_, k) =>
  createLayer('star', project, {
    id: `${k}`,
    tracks: { x: track(k), y: track(k), rotation: track(k), opacity: track(k) },
  }),
);
const { room, play } = await showTimeline({ ...project, layers }, '199');
// Every layer with all its properties, four times as long as the window.
dispatchEvent(new CustomEvent('brindlarc:timeline-reveal', { detail: { animatedOnly: false, additive: false } }));
for (let press = 0; press < 2; press++) room.querySelector<HTMLElement>('[data-ruler] button')?.click();
const area = room.querySelector('section section') ?? room;

let row = 0;
export default [
  {
    what: 'play a timeline of 200 layers and 20,000 keys by a frame, until it is painted',
    run: play,
    time: atFrame,
    reference: displayFrame,
    goal: 0.5,
  },
  {
    what: 'scroll it by a row',
    run() {
      // Goes down by 36 pixels a run as far as 3,564, then back to the top.
      row = (row + 1) % 100;
      area.scrollTop = 36 * row;
      return painted();
    },
    time: atFrame,
    reference: displayFrame,
    goal: 0.5,
  },
] satisfies Comparison[];

/**
 * The keys run from 0 to 9.6 s, within the 10 s of the project. Four such tracks of 25 in 200
 * layers make the 20,000.
 */
function track(layer: number): Track {
  return Array.from({ length: 25 }, (_, k) => ({
    id: `${layer} ${k}`,
    time: k / 2.5,
    value: k,
    easing: 'ease-in-out',
  }));
}
