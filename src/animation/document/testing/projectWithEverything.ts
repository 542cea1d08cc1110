/*
 * Builds one project in memory by nesting: a path layer goes into an inner composition, an
 * instance of that into an outer one, and an instance of the outer one into the main layers. One
 * keyframe track and two small helpers supply the animation, points and gradients that recur. Rare
 * values are set by hand on top of what the creating functions return.
 */
import type { PathPoint } from '#basics';
import { createCompositionInstanceLayer } from '../compositions/compositionInstance';
import { createComposition } from '../compositions/createComposition';
import { createEffect } from '../effects/createEffect';
import type { Track } from '../keyframes/Keyframe';
import type { AnimationProject, LayerGradient } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';

/** A small project in which every field that the format knows occurs. */
export function projectWithEverything(): AnimationProject {
  const root = createProject('Всё сразу');
  // One array serves rotation, opacity and the blur's radius, so treat it as read-only. The second
  // key's curve leaves the range 0 to 1 on purpose of coverage, with -1 and 2.
  const track: Track = [
    { id: 'k1', time: 0, value: 10, easing: 'hold' },
    { id: 'k2', time: 1, value: 20, easing: 'linear', bezier: [0.2, -1, 0.8, 2] },
    { id: 'k3', time: 2.5, value: 0, easing: 'ease-in-out' },
  ];
  // `corners(10)` lies wholly within `corners(30)`, so under the even-odd rule the subpath cuts a
  // hole.
  const inner = {
    ...createComposition(root, 'Внутри'),
    layers: [
      createLayer('path', root, {
        points: corners(30),
        subpaths: [{ points: corners(10), closed: true }],
        fillRule: 'evenodd',
        clips: [
          {
            width: 144,
            height: 144,
            shapes: [{ contours: [{ points: corners(60), closed: true }], fillRule: 'nonzero' }],
          },
        ],
        fillGradient: gradient('linear', [-50, 0, 50, 0]),
        strokeGradient: gradient('radial', [0, 0, 70, 5, 5, 0]),
        strokeWidth: 6,
        strokeLinecap: 'butt',
        strokeLinejoin: 'miter',
        strokeMiterlimit: 8,
        tracks: { rotation: track, opacity: track },
      }),
    ],
  };
  // Needs the finished `inner`, because the instance is made from it; `outer` is in turn needed
  // below.
  const outer = {
    ...createComposition(root, 'Снаружи'),
    layers: [createCompositionInstanceLayer(root, inner), createLayer('polygon', root, { sides: 5, locked: true })],
  };
  // `root` is spread first so that the fields after it win.
  return {
    ...root,
    background: 'transparent',
    compositions: [inner, outer],
    layers: [
      { ...createCompositionInstanceLayer(root, outer, 0.5), sourceTime: { offset: 1, rate: 2, repeat: 'ping-pong' } },
      createLayer('ellipse', root, {
        effects: [{ ...createEffect('blur'), tracks: { radius: track } }, createEffect('tint')],
      }),
      createLayer('rectangle', root, {
        image: { source: tinyPicture, width: 1, height: 1 },
        clipToRoundedBounds: true,
      }),
      createLayer('rectangle', root, {
        svg: {
          root: {
            tag: 'svg',
            attrs: { viewBox: '0 0 9 9' },
            children: [{ tag: 'text', attrs: { y: '9' }, children: ['Я'] }],
          },
          width: 9,
          height: 9,
        },
      }),
      createLayer('star', root, { visible: false, exclusiveEnd: true, outPoint: 2 }),
      createLayer('triangle', root, { fill: 'none', stroke: '#20264b80' }),
    ],
  };
}

/**
 * Can stand below its use, since it is read only when the function runs, after the module has
 * loaded.
 */
const tinyPicture =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

/**
 * Only the positions scale: 10 gives (-10, -10), (10, 0) and (0, 10), while the tangents keep
 * their lengths. The last point has none, which covers their absence.
 */
function corners(reach: number): PathPoint[] {
  return [
    { x: -reach, y: -reach, outX: 4, outY: -4 },
    { x: reach, y: 0, inX: 0, inY: -9 },
    { x: 0, y: reach },
  ];
}

function gradient(type: LayerGradient['type'], coordinates: number[]): LayerGradient {
  // The second stop has transparency both in its colour and in `opacity`.
  const stops = [
    { offset: 0, color: '#ff0000', opacity: 1 },
    { offset: 1, color: '#0000FF80', opacity: 0.5 },
  ];
  return { type, coordinates, matrix: [1, 0, 0, 1, 0, 0], width: 144, height: 144, spread: 'reflect', stops };
}
