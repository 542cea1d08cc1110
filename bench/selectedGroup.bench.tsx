/*
 * Compares two steps in the animation editor while a group of 180 letters is selected with the
 * same steps while one star is. The editor is rendered once, and both sides work in it on the same
 * project, so each measurement begins by selecting its own layer. The steps are key events, which
 * take the way of a real key press through the editor up to the next paint.
 */
import { createRoot } from 'react-dom/client';
import {
  type AnimationProject,
  createComposition,
  createCompositionInstanceLayer,
  createLayer,
  createProject,
  type Layer,
  type Track,
} from '#animation/document';
import { testRooms } from '#animation/editor/testing';
import { AnimationEditor } from '#animation/editor/ui';
import type { Comparison } from './Comparison';
import { atFrame } from './displayFrame';
import { painted } from './painted';

const empty: AnimationProject = { ...createProject(), duration: 5 };
const title = { ...createComposition(empty, 'Title'), layers: Array.from({ length: 180 }, (_, k) => letter(k)) };
const star = createLayer('star', empty);
const group = createCompositionInstanceLayer(empty, title);

const place = document.createElement('div');
document.body.replaceChildren(place);
createRoot(place).render(
  <AnimationEditor
    initial={{ ...empty, compositions: [title], layers: [group, star] }}
    user={null}
    rooms={testRooms}
    saving=""
    snapshotRef={{ current: null }}
    onSave={async () => {}}
    onFlushLocal={async () => {}}
    onClose={nothing}
    onMakeCollaborative={nothing}
    onLocalCopy={nothing}
    onPublish={nothing}
    onImport={nothing}
    onImportFigma={nothing}
    notify={console.warn}
  />,
);

// The list of layers, beside the selected one's fields and the timeline.
(await shown('[role="tab"]:nth-of-type(2)')).click();

export default [
  withBoth('the next frame', () => press('Period')),
  withBoth('a pixel to the right and undone', async () => {
    // The move is undone in the same step, so the project doesn't drift from run to run.
    await press('ArrowRight');
    await press('KeyZ', true);
  }),
] satisfies Comparison[];

function withBoth(what: string, run: () => Promise<void>): Comparison {
  // Takes the layer first and gives a function that fits `time`, so that both sides differ in
  // nothing but the selection.
  const withSelected = (layer: Layer) => async (step: () => unknown) => {
    // Needed each time, since the other side may have selected its layer in between.
    await select(layer);
    // What the selection itself has left to do isn't measured.
    await step();
    return atFrame(step);
  };
  return {
    what: `${what}, 180 moving letters selected`,
    run,
    time: withSelected(group),
    reference: { what: 'the same with a star', run, time: withSelected(star) },
    goal: 1.5,
  };
}

async function select({ id }: Layer): Promise<void> {
  (await shown(`[data-layer="${id}"] [aria-pressed]`)).click();
  await painted();
}

async function shown(selector: string): Promise<HTMLElement> {
  for (;;) {
    const found = place.querySelector<HTMLElement>(selector);
    if (found) return found;
    await new Promise(requestAnimationFrame);
  }
}

/**
 * `key` gets the code as well, "KeyZ" instead of "z", so only a listener that reads `code` knows
 * these keys. The event bubbles from the body, so listeners on the document and the window get it
 * too.
 */
function press(code: string, ctrlKey = false): Promise<void> {
  document.body.dispatchEvent(
    new KeyboardEvent('keydown', { code, key: code, ctrlKey, bubbles: true, cancelable: true }),
  );
  return painted();
}

function letter(k: number) {
  // Fifteen letters make a row: letter 16 is the second of the second row, at x = 40 + 30 = 70 and
  // y = 40 + 36 = 76.
  const [x, y] = [40 + (k % 15) * 30, 40 + Math.floor(k / 15) * 36];
  const key = (time: number, value: number) => ({ id: crypto.randomUUID(), time, value, easing: 'ease-out' as const });
  // Each letter starts a sixtieth of a second after the one before and moves for half a second.
  // The last, 179, ends at about 3.48 s, within the 5 s of the project.
  const comes = (from: number, to: number): Track => [key(k / 60, from), key(k / 60 + 0.5, to)];
  // The last point is at 23 / 4 = 5.75 radians, just short of a full turn, and the closed path
  // joins it to the first.
  const points = Array.from({ length: 24 }, (_, turn) => ({
    x: 10 + 10 * Math.cos(turn / 4),
    y: 10 + 10 * Math.sin(turn / 4),
    inX: 1,
    outX: -1,
  }));
  return createLayer('path', empty, {
    x,
    y,
    closed: true,
    width: 20,
    height: 20,
    points,
    tracks: { y: comes(y + 20, y), opacity: comes(0, 100) },
  });
}

function nothing() {}
