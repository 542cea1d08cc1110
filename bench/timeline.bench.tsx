import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { createStore } from 'zustand/vanilla';
import { type AnimationProject, createLayer, createProject, type Track } from '#animation/document';
import { type TimelineOwner, TimelinePanel } from '#animation/timeline/ui';
import type { Comparison } from './Comparison';
import { painted } from './painted';

const project: AnimationProject = { ...createProject(), duration: 10, fps: 60 };
const layers = Array.from({ length: 200 }, (_, k) =>
  createLayer('star', project, {
    id: `${k}`,
    tracks: { x: track(k), y: track(k), rotation: track(k), opacity: track(k) },
  }),
);
const clock = createStore(() => ({ time: 0 }));
const nothing = () => {};
const owner: TimelineOwner = {
  shown: createStore(() => ({
    project: { ...project, layers },
    selected: '199',
    selectedKeys: [],
    layerSelection: null,
    readOnly: false,
    scrollSensitivity: 1,
    keyframeMode: 'ae' as const,
    autoKey: false,
    canPasteKey: false,
  })),
  time: { now: () => clock.getState().time, subscribe: clock.subscribe },
  onTime: (time) => clock.setState({ time }),
  onSelect: nothing,
  onSelectKeys: nothing,
  onMoveKeys: nothing,
  onCancelMoveKeys: nothing,
  onKeyframeMode: nothing,
  onToggleKey: nothing,
  onValue: nothing,
  onShapeValue: nothing,
  onToggle: nothing,
  onAdd: nothing,
};

const room = document.createElement('div');
room.style.cssText = 'width: 1400px; height: 500px';
document.body.prepend(room);
flushSync(() => createRoot(room).render(<TimelinePanel owner={owner} />));
await painted();
// Every layer with all its properties, four times as long as the window.
dispatchEvent(new CustomEvent('brindlarc:timeline-reveal', { detail: { animatedOnly: false, additive: false } }));
for (let press = 0; press < 2; press++) room.querySelector<HTMLElement>('[data-ruler] button')?.click();
const area = room.querySelector('section section') ?? room;

const frame = {
  what: 'one frame of a 60 Hz display',
  run: () => new Promise((done) => setTimeout(done, 1000 / 60)),
};

let step = 0;
export default [
  {
    what: 'play a timeline of 200 layers and 20,000 keys by a frame, until it is painted',
    run() {
      step = (step + 1) % 600;
      clock.setState({ time: step / 60 });
      return painted();
    },
    time: atFrame,
    reference: frame,
    goal: 0.5,
  },
  {
    what: 'scroll it by a row',
    run() {
      step = (step + 1) % 100;
      area.scrollTop = 36 * step;
      return painted();
    },
    time: atFrame,
    reference: frame,
    goal: 0.5,
  },
] satisfies Comparison[];

/** As long as the page is busy from the beginning of a frame. */
async function atFrame(run: () => unknown): Promise<number> {
  await new Promise(requestAnimationFrame);
  const begin = performance.now();
  await run();
  return performance.now() - begin;
}

function track(layer: number): Track {
  return Array.from({ length: 25 }, (_, k) => ({
    id: `${layer} ${k}`,
    time: k / 2.5,
    value: k,
    easing: 'ease-in-out',
  }));
}
