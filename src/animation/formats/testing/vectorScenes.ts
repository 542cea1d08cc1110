/*
 * Supplies scenes of vector layers, each paired with a description of what it covers. Small
 * builders fill in defaults for layers, tracks and gradients, and the fields a caller passes are
 * spread last, so they win. At the end each list of layers goes into a copy of the empty scene
 * together with the three shared compositions, which is where every `compositionId` used here
 * finds its target. Most constants call the builders while the module loads, so `emptyScene` has
 * to be defined before the first layer is made.
 */
import {
  type AnimationProject,
  type Composition,
  createLayer,
  createProject,
  type Keyframe,
  type Layer,
  type LayerClip,
  type LayerGradient,
  type LayerKind,
  type Track,
} from '#animation/document';
import type { PathPoint } from '#basics';

/** Two seconds on a transparent canvas, as a sticker has it. */
export const emptyScene: AnimationProject = { ...createProject(), background: 'transparent', duration: 2 };

/**
 * The default size of 120 × 90 is also the box that the default gradients and the triangle clip
 * are measured for; a layer of another size shows how they adapt.
 */
export function shape(kind: LayerKind, x: number, y: number, fields: Partial<Layer> = {}): Layer {
  return createLayer(kind, emptyScene, { x, y, width: 120, height: 90, ...fields });
}

/**
 * Either the name of an easing or the numbers of a curve, which `keys` tells apart by `typeof`.
 */
type KeyCurve = Keyframe['easing'] | NonNullable<Keyframe['bezier']>;

/** Keys, each with the curve that leads to the next one. */
export function keys(...values: [time: number, value: number, curve?: KeyCurve][]): Track {
  // A name goes into `easing`; numbers go into `bezier`, with `linear` beside them. So `[0, 40,
  // 'ease-in-out']` becomes a key with the id "0", the time 0 and the value 40. As the id is the
  // time, it is unique within a track only while no two keys share a time.
  return values.map(([time, value, curve = 'linear']) => {
    const key = { id: `${time}`, time, value };
    return typeof curve === 'string' ? { ...key, easing: curve } : { ...key, easing: 'linear', bezier: curve };
  });
}

/**
 * Coordinates count from the middle of the box. The line from (-30, -20) to (30, 20) ends well
 * inside the corners at (±60, ±45), so the area beyond both ends shows what `spread` does.
 */
export function linearGradient(fields: Partial<LayerGradient> = {}): LayerGradient {
  return {
    type: 'linear',
    coordinates: [-30, -20, 30, 20],
    matrix: [1, 0, 0, 1, 0, 0],
    width: 120,
    height: 90,
    spread: 'pad',
    stops: [stop(0, '#ff2000'), stop(0.3, '#ffe000'), stop(1, '#0040ff')],
    ...fields,
  };
}

/**
 * Keeps the matrix, size, spread and stops of the linear gradient; `fields` can still replace any
 * of them, the coordinates included.
 */
export function radialGradient(fields: Partial<LayerGradient> = {}): LayerGradient {
  return linearGradient({ type: 'radial', coordinates: [5, 0, 40, 15, 10, 0], ...fields });
}

/**
 * Opacity stays apart from the colour. Two stops may share an offset, as the pair at 0.5 in one of
 * the scenes does to make a hard edge.
 */
export function stop(offset: number, color: string, opacity = 1): LayerGradient['stops'][number] {
  return { offset, color, opacity };
}

/**
 * Points without handles, joined by straight lines. Unlike the function declarations above, this
 * constant isn't hoisted, so it has to stand before the clips and shapes that call it on loading.
 */
const corners = (...points: [x: number, y: number][]): PathPoint[] => points.map(([x, y]) => ({ x, y }));

/**
 * The tip lies 15 above a 120 × 90 box and the lower corners 10 beside it, so such a layer is cut
 * by the slanted sides and by the base at y = 40.
 */
export const triangleClip: LayerClip = {
  width: 120,
  height: 90,
  shapes: [{ fillRule: 'nonzero', contours: [{ closed: true, points: corners([0, -60], [70, 40], [-70, 40]) }] }],
};

/** Two contours that leave out what they have in common. */
const crossingClip: LayerClip = {
  width: 110,
  height: 60,
  shapes: [
    {
      fillRule: 'evenodd',
      contours: [
        { closed: true, points: corners([30, 20], [0, 50], [-30, 20], [0, -10]) },
        { closed: true, points: corners([-10, -60], [40, -60], [40, 0], [-10, 0]) },
      ],
    },
  ],
};

/**
 * Both contours run in the same direction, so the inner 40 × 30 is a hole only because of
 * `evenodd`; with `nonzero` it would be filled.
 */
const ring: Partial<Layer> = {
  points: corners([-60, -45], [60, -45], [60, 45], [-60, 45]),
  fillRule: 'evenodd',
  subpaths: [{ closed: true, points: corners([-20, -15], [20, -15], [20, 15], [-20, 15]) }],
};

/**
 * An open line without a fill. The handles of the middle point are opposite, (-20, 70) and (20,
 * -70), so the curve passes through it without a corner.
 */
const wave: Partial<Layer> = {
  fill: 'none',
  stroke: '#108040',
  strokeWidth: 10,
  closed: false,
  points: [
    { x: -60, y: 0, outX: 20, outY: -70 },
    { x: 0, y: 0, inX: -20, inY: 70, outX: 20, outY: -70 },
    { x: 60, y: 0, inX: -20, inY: 70 },
  ],
};

/**
 * The track moves the middle from x = 40 to 160, in place of the 50 given to `shape`. With half
 * the width and half the stroke, 30 + 4, the ball reaches from 6 to 194 and stays within the 200
 * of its canvas.
 */
export const ball: Composition = {
  id: 'ball',
  name: 'Ball',
  width: 200,
  height: 100,
  fps: 30,
  duration: 1,
  background: 'none',
  layers: [
    shape('ellipse', 50, 50, {
      width: 60,
      height: 60,
      stroke: '#402000',
      strokeWidth: 8,
      outPoint: 1,
      tracks: { x: keys([0, 40, 'ease-in-out'], [1, 160]) },
    }),
  ],
};

/**
 * Shows `ball` at its own size of 200 × 100, for 1.25 seconds although the ball lasts only one,
 * and at 24 frames per second instead of 30. The star ends at 1, before the composition does.
 */
export const stage: Composition = {
  id: 'stage',
  name: 'Stage',
  width: 240,
  height: 200,
  fps: 24,
  duration: 1.5,
  background: '#e8e8ff',
  layers: [
    shape('rectangle', 120, 70, { width: 200, height: 100, compositionId: 'ball', inPoint: 0.25, outPoint: 1.5 }),
    shape('star', 60, 150, { width: 60, height: 60, fill: '#ff4040', inPoint: 0.5, outPoint: 1, exclusiveEnd: true }),
  ],
};

/** Layers that move, one of them with a stroke, and a group that stands still. */
const heap: Composition = {
  ...ball,
  id: 'heap',
  name: 'Heap',
  width: 240,
  height: 240,
  duration: 2,
  layers: [
    shape('rectangle', 120, 120, {
      stroke: '#ff0000',
      strokeWidth: 14,
      tracks: { x: keys([0, 20], [2, 200, 'ease-in']), rotation: keys([0, 0], [2, 120]) },
    }),
    shape('rectangle', 150, 150, { compositionId: 'ball', width: 160, height: 120, rotation: 30, anchorX: 10 }),
  ],
};

/**
 * Some curves leave the range between their keys. The opacity from 20 to 90 with the curve [0.3,
 * 2.5, 0.6, 2] is about 147 at the curve's middle: 3/8 of 2.5, 3/8 of 2 and 1/8 of 1 make 1.81,
 * and 20 + 70 × 1.81 gives 147. The stroke width from 2 to 30 with [0.4, -1, 0.6, 1] falls to
 * about -5.8. These are the plain values, before any limit is applied.
 */
const layersOfScenes: [what: string, layers: Layer[]][] = [
  [
    'shapes of every kind',
    [
      shape('rectangle', 90, 80, { cornerRadius: 30 }),
      shape('ellipse', 250, 80, { fill: '#ff000080' }),
      shape('star', 410, 80, { cornerRadius: 12, fill: '#fc0' }),
      shape('triangle', 90, 230, { stroke: '#123456', strokeWidth: 12, strokeLinejoin: 'miter' }),
      shape('polygon', 250, 230, {
        sides: 7,
        rotation: 20,
        stroke: '#a02080',
        strokeWidth: 6,
        strokeLinejoin: 'bevel',
      }),
      shape('path', 410, 230, ring),
      shape('path', 90, 380, wave),
      shape('path', 250, 380, { ...wave, strokeLinecap: 'butt' }),
      shape('path', 410, 380, { ...wave, strokeLinecap: 'square', visible: false }),
    ],
  ],
  [
    'keys with curves and holds',
    [
      shape('rectangle', 0, 0, {
        cornerRadius: 0,
        anchorX: 40,
        anchorY: -30,
        tracks: {
          x: keys([0, 100, [0.3, 1.5, 0.6, -0.4]], [1, 400, 'hold'], [1.5, 256, 'ease-in'], [2, 100]),
          y: keys([0.2, 150, 'ease-out'], [1.7, 300]),
          rotation: keys([0, 0, 'ease-in-out'], [2, 360]),
          scaleX: keys([0, 1], [1, 0.5, 'ease-out'], [2, 1.2]),
        },
      }),
      shape('ellipse', 256, 420, { tracks: { opacity: keys([0, 20, [0.3, 2.5, 0.6, 2]], [2, 90]) } }),
    ],
  ],
  [
    'sizes with keys',
    [
      shape('rectangle', 256, 100, { tracks: { width: keys([0, 60, 'ease-in-out'], [1, 400], [2, 60]) } }),
      shape('star', 150, 300, {
        cornerRadius: 10,
        fill: '#fc0',
        tracks: { width: keys([0, 60], [2, 240]), height: keys([0.5, 200, [0.2, 1.6, 0.4, 1]], [1.5, 60]) },
      }),
      shape('rectangle', 380, 300, { tracks: { cornerRadius: keys([0, 0, 'ease-in'], [2, 90]) } }),
      shape('rectangle', 150, 450, { height: 60, cornerRadius: 24, tracks: { width: keys([0.5, 0], [1.5, 240]) } }),
      // Swings below nothing.
      shape('rectangle', 400, 450, {
        cornerRadius: 24,
        tracks: { height: keys([0, 20, [0.4, -1, 0.6, 1]], [2, 90]) },
      }),
    ],
  ],
  [
    'strokes that are stretched, mirrored and half transparent',
    [
      shape('ellipse', 140, 100, { stroke: '#ff0000', strokeWidth: 16, scaleX: 2, scaleY: 0.5 }),
      shape('star', 380, 110, {
        stroke: '#203080',
        strokeWidth: 12,
        fill: '#fc0',
        tracks: { scaleY: keys([0, 1, 'ease-in-out'], [1, 1.6], [2, 1]) },
      }),
      shape('rectangle', 140, 300, { stroke: '#ff0000', strokeWidth: 30, opacity: 50 }),
      shape('triangle', 380, 320, {
        stroke: '#106010',
        scaleX: -1.3,
        scaleY: 1.3,
        tracks: { strokeWidth: keys([0, 2, [0.4, -1, 0.6, 1]], [2, 30]), opacity: keys([0, 0], [1, 100], [2, 0]) },
      }),
    ],
  ],
  [
    'linear gradients',
    [
      shape('rectangle', 90, 80, { fillGradient: linearGradient() }),
      shape('rectangle', 250, 80, { fillGradient: linearGradient({ spread: 'repeat' }) }),
      shape('ellipse', 410, 80, {
        fillGradient: linearGradient({ spread: 'reflect', matrix: [1, 0.3, 0.5, 1, 10, 0] }),
      }),
      shape('rectangle', 90, 230, {
        fillGradient: linearGradient({
          stops: [stop(0, '#ff2000'), stop(0.5, '#ffe000'), stop(0.5, '#00c040', 0.4), stop(1, '#0040ff')],
        }),
      }),
      shape('rectangle', 256, 380, {
        fillGradient: linearGradient(),
        tracks: { width: keys([0, 60, 'ease-in'], [2, 400]) },
      }),
    ],
  ],
  [
    'radial gradients',
    [
      shape('rectangle', 90, 80, { fillGradient: radialGradient() }),
      shape('rectangle', 250, 80, { fillGradient: radialGradient({ spread: 'repeat' }) }),
      shape('ellipse', 410, 80, { fillGradient: radialGradient({ matrix: [1.2, 0.3, 0.5, 0.6, 10, 0] }) }),
      shape('rectangle', 90, 230, { fillGradient: radialGradient({ coordinates: [5, 0, 40, 10, 5, 12] }) }),
      // As SVG files have it that measure gradients by the box of their shape.
      shape('rectangle', 250, 230, {
        fillGradient: radialGradient({ coordinates: [0.5, 0.5, 0.5, 0.6, 0.5, 0], matrix: [120, 0, 0, 90, -60, -45] }),
      }),
      shape('ellipse', 256, 380, {
        fillGradient: radialGradient(),
        tracks: { width: keys([0, 60, 'ease-in'], [2, 400]) },
      }),
    ],
  ],
  [
    'clips and strokes with a gradient',
    [
      shape('rectangle', 130, 110, {
        clips: [triangleClip],
        stroke: '#ff0000',
        strokeWidth: 14,
        scaleX: 1.5,
        scaleY: 1.5,
      }),
      shape('star', 380, 110, { strokeGradient: linearGradient(), strokeWidth: 14, fillGradient: radialGradient() }),
      shape('ellipse', 256, 330, { clips: [triangleClip], tracks: { width: keys([0, 60, 'ease-in'], [2, 400]) } }),
      shape('rectangle', 256, 450, { width: 110, height: 60, clips: [crossingClip] }),
    ],
  ],
  [
    'a clip around a group that moves, like what lies in it',
    [
      shape('rectangle', 256, 256, {
        compositionId: 'heap',
        width: 300,
        height: 240,
        scaleX: 1.2,
        clips: [triangleClip],
        tracks: { rotation: keys([0, 0], [2, 90]) },
      }),
    ],
  ],
  [
    'compositions with a time of their own',
    [
      shape('rectangle', 150, 150, {
        compositionId: 'stage',
        width: 240,
        height: 200,
        inPoint: 0.5,
        anchorX: 20,
        scaleX: 1.2,
        tracks: { rotation: keys([0, 0], [2, 90]) },
      }),
      shape('rectangle', 380, 380, {
        compositionId: 'ball',
        width: 160,
        height: 160,
        outPoint: 1.5,
        sourceTime: { offset: -0.25, rate: 1, repeat: 'once' },
        tracks: { opacity: keys([0, 100], [1.5, 20]) },
      }),
    ],
  ],
];

/** What vector files must show as the studio does, and what players read in different ways. */
export const vectorScenes = layersOfScenes.map(([what, layers]): [what: string, scene: AnimationProject] => [
  what,
  { ...emptyScene, compositions: [ball, stage, heap], layers },
]);
