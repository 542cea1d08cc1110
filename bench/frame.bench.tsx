/*
 * Shows the same animation with a scene view and with lottie-web and measures how long each takes
 * for a frame, layout included. Both are made from one set of layers, ten instances of a
 * composition with 99 moving ellipses: evaluated as a scene for one stage, translated into
 * Lottie's format for the other. Before anything is measured, three frames are compared as
 * pictures, so a change to the layers must reach the translation too.
 */
import lottie from 'lottie-web/build/player/lottie_svg';
import {
  type AnimationProject,
  createComposition,
  createLayer,
  createProject,
  createSceneView,
  evaluateScene,
  type Layer,
  type Track,
} from '#animation/document';
import { generateId } from '#basics';
import type { Comparison } from './Comparison';
import { pictureDifference } from './pictureDifference';

const root: AnimationProject = { ...createProject(), duration: 2, background: 'transparent' };
const inner = { ...createComposition(root, 'Shapes'), layers: Array.from({ length: 99 }, (_, k) => movingShape(k)) };
/** With what they show, 1,000 nodes. */
const instances = Array.from({ length: 10 }, (_, k) =>
  createLayer('rectangle', root, { compositionId: inner.id, width: 512, height: 512, tracks: movement(7 * k + 1) }),
);

const scene = evaluateScene({ ...root, compositions: [inner], layers: instances });
const stage = addStage();
const view = createSceneView(stage, 'stage');
function showScene(frame: number) {
  view.show(scene, frame / root.fps);
  return layOut();
}

const lottieStage = addStage();
const player = lottie.loadAnimation({
  container: lottieStage,
  renderer: 'svg',
  autoplay: false,
  animationData: lottieAnimation(),
});
function showLottie(frame: number) {
  // With true the number is a frame; otherwise lottie-web takes it as milliseconds.
  player.goToAndStop(frame, true);
  return layOut();
}

for (const frame of [0, 40, 101]) {
  showScene(frame);
  showLottie(frame);
  const difference = await pictureDifference(stage, lottieStage);
  if (difference > 0.01) throw new Error(`The pictures of frame ${frame} differ by ${difference}.`);
}

export default [
  {
    what: 'show a frame of 1,000 nodes with 4 keyed properties',
    run: everySeventhFrame(showScene),
    reference: { what: 'lottie-web with the same animation', run: everySeventhFrame(showLottie) },
    goal: 0.5,
    reason: 'more than half of the time is the browser’s, which works out where 1,000 elements stand',
  },
] satisfies Comparison[];

/** Makes the page work out where everything stands now, as it would before painting. */
function layOut() {
  return document.body.getBoundingClientRect();
}

function everySeventhFrame(show: (frame: number) => unknown) {
  let frame = 0;
  return () => {
    // 7 and 120 have no common divisor, so all 120 frames come up before one repeats: 7, 14 and on
    // to 119, then 6.
    frame = (frame + 7) % 120;
    return show(frame);
  };
}

function addStage(): HTMLElement {
  const element = document.createElement('div');
  element.style.cssText = 'width: 512px; height: 512px';
  document.body.append(element);
  return element;
}

function movingShape(k: number): Layer {
  // Red starts at 0x20, so the number has six hex digits for all 99 shapes and needs no padding:
  // 205080, 225381 and on to e576e2.
  const fill = `#${(0x205080 + k * 0x020301).toString(16)}`;
  return createLayer('ellipse', root, { width: 20 + (k % 9), height: 12 + (k % 5), fill, tracks: movement(k) });
}

function movement(k: number): Layer['tracks'] {
  // Shape 9 starts at x = 549 % 512 = 37 and turns back at the mirrored place, 475.
  const [x, y] = [(k * 61) % 512, (k * 97) % 512];
  return {
    x: thereAndBack(x, 512 - x),
    y: thereAndBack(y, 512 - y),
    rotation: thereAndBack(0, 90 + k),
    opacity: thereAndBack(100, 30),
  };
}

function thereAndBack(from: number, to: number): Track {
  return [from, to, from].map((value, time) => ({ id: generateId(), time, value, easing: 'ease-in-out' }));
}

function lottieAnimation() {
  const frame = { w: root.width, h: root.height };
  const shapes = inner.layers.map((layer) => ({ ...lottieLayer(layer, 0), ty: 4, shapes: [lottieEllipse(layer)] }));
  // An instance turns about the middle of its 512 × 512 frame, hence the anchor 256; an ellipse is
  // drawn around 0, hence the anchor 0 above.
  const shown = instances.map((layer) => ({ ...lottieLayer(layer, 256), ...frame, ty: 0, refId: 'shapes' }));
  // Lottie draws the first layer of a list on top, so both lists are reversed. They come fresh
  // from map, which leaves the order of the layers themselves alone.
  return {
    v: '5.7.0',
    fr: root.fps,
    ip: 0,
    op: 121,
    ...frame,
    assets: [{ id: 'shapes', layers: shapes.reverse() }],
    layers: shown.reverse(),
  };
}

function lottieLayer({ tracks }: Layer, anchor: number) {
  const ks = {
    p: { s: true, x: lottieValue(tracks.x), y: lottieValue(tracks.y) },
    r: lottieValue(tracks.rotation),
    o: lottieValue(tracks.opacity),
    a: { a: 0, k: [anchor, anchor] },
    s: { a: 0, k: [100, 100] },
  };
  return { ks, ip: 0, op: 121, st: 0, sr: 1 };
}

function lottieValue(track: Track = []) {
  // These are the handles of ease-in-out, cubic-bezier(0.42, 0, 0.58, 1).
  const easing = { o: { x: 0.42, y: 0 }, i: { x: 0.58, y: 1 } };
  // Lottie counts key times in frames, so the key at 1 s stands at root.fps.
  return { a: 1, k: track.map(({ time, value }) => ({ t: time * root.fps, s: [value], ...easing })) };
}

function lottieEllipse({ width, height, fill }: Layer) {
  // Takes the three pairs of hex digits after the # and scales them to the range from 0 to 1: 22
  // becomes 34 / 255, about 0.13.
  const color = [1, 3, 5].map((start) => Number.parseInt(fill.slice(start, start + 2), 16) / 255);
  // A transform that changes nothing, because the layer already carries the movement.
  const still = {
    p: { a: 0, k: [0, 0] },
    a: { a: 0, k: [0, 0] },
    s: { a: 0, k: [100, 100] },
    r: { a: 0, k: 0 },
    o: { a: 0, k: 100 },
  };
  return {
    ty: 'gr',
    it: [
      { ty: 'el', p: { a: 0, k: [0, 0] }, s: { a: 0, k: [width, height] } },
      { ty: 'fl', c: { a: 0, k: color }, o: { a: 0, k: 100 } },
      { ty: 'tr', ...still },
    ],
  };
}
