import {
  type AnimationProject,
  type Composition,
  createLayer,
  createProject,
  type EasingName,
  type Layer,
  type LayerGradient,
  type LayerKind,
  type Track,
} from '#animation/document';
import { generateId } from '#basics';

/** The studio's own picture: a star that jumps for joy, in a loop of two seconds. */
export function bouncingStar(): AnimationProject {
  const project: AnimationProject = {
    ...createProject('Прыгающая звезда'),
    duration: 2,
    background: 'transparent',
  };
  const star = starFigure(project.duration);
  const layer = (kind: LayerKind, name: string, looks: Partial<Layer>) =>
    createLayer(kind, project, { name, ...looks });
  return {
    ...project,
    compositions: [star],
    layers: [
      layer('ellipse', 'Тень', {
        x: 256,
        y: 466,
        width: 190,
        height: 26,
        fill: '#20264b',
        tracks: {
          width: keys([0, 210, 'ease-out'], [0.9, 120, 'ease-in'], [1.7, 210, 'hold']),
          opacity: keys([0, 22, 'ease-out'], [0.9, 8, 'ease-in'], [1.7, 22, 'hold']),
        },
      }),
      layer('rectangle', 'Звезда', {
        compositionId: star.id,
        width: star.width,
        height: star.height,
        cornerRadius: 0,
        x: 256,
        anchorY: 168,
        fill: 'none',
        stroke: 'none',
        tracks: {
          y: keys([0, 460, 'hold'], [0.25, 460, 'ease-out'], [0.9, 390, 'ease-in'], [1.55, 460, 'hold']),
          scaleX: keys(
            [0, 1, 'ease-out'],
            [0.22, 1.1, 'ease-in-out'],
            [0.5, 0.95, 'ease-in-out'],
            [0.9, 1, 'ease-in'],
            [1.62, 1.08, 'ease-in-out'],
            [2, 1, 'hold'],
          ),
          scaleY: keys(
            [0, 1, 'ease-out'],
            [0.22, 0.86, 'ease-in-out'],
            [0.5, 1.06, 'ease-in-out'],
            [0.9, 1, 'ease-in'],
            [1.62, 0.9, 'ease-in-out'],
            [2, 1, 'hold'],
          ),
          rotation: keys([0.25, 0, 'ease-in-out'], [0.9, -7, 'ease-in-out'], [1.55, 0, 'hold']),
        },
      }),
      ...sparkles.map(([x, y, size, fill, start]) =>
        layer('path', 'Искра', {
          x,
          y,
          width: size,
          height: size,
          fill,
          points: sparklePoints,
          tracks: {
            scaleX: keys([start, 0, 'ease-out'], [start + 0.4, 1, 'ease-in'], [start + 0.9, 0, 'hold']),
            scaleY: keys([start, 0, 'ease-out'], [start + 0.4, 1, 'ease-in'], [start + 0.9, 0, 'hold']),
            rotation: keys([start, -40, 'linear'], [start + 0.9, 40, 'hold']),
          },
        }),
      ),
    ],
  };
}

const sparkles: [x: number, y: number, size: number, fill: string, start: number][] = [
  [86, 148, 52, '#5cc3ff', 0.5],
  [430, 110, 42, '#ff6f91', 0.75],
  [66, 300, 30, '#ffb13d', 0.95],
  [446, 318, 32, '#5cc3ff', 0.3],
];

/** Four points joined by hollow sides. */
const sparklePoints: Layer['points'] = [
  { x: 0, y: -50, inX: -6, inY: 38, outX: 6, outY: 38 },
  { x: 50, y: 0, inX: -38, inY: -6, outX: -38, outY: 6 },
  { x: 0, y: 50, inX: 6, inY: -38, outX: -6, outY: -38 },
  { x: -50, y: 0, inX: 38, inY: 6, outX: 38, outY: -6 },
];

function starFigure(duration: number): Composition {
  const frame = { width: 360, height: 360, fps: 60, duration, background: 'transparent', layers: [] };
  const layer = (kind: LayerKind, name: string, looks: Partial<Layer>) => createLayer(kind, frame, { name, ...looks });
  const blink = keys([1.05, 1, 'ease-in'], [1.13, 0.1, 'ease-out'], [1.21, 1, 'hold']);
  const eye = (x: number) => [
    layer('ellipse', 'Глаз', { x, y: 176, width: 23, height: 34, fill: '#4a2315', tracks: { scaleY: blink } }),
    layer('ellipse', 'Блик', { x: x + 4, y: 168, width: 9, height: 11, fill: '#ffffff', tracks: { scaleY: blink } }),
  ];
  const cheek = (x: number) =>
    layer('ellipse', 'Щека', { x, y: 210, width: 34, height: 22, fill: '#ff8f4a', opacity: 75 });
  return {
    ...frame,
    id: generateId(),
    name: 'Звезда',
    layers: [
      layer('path', 'Тело', {
        x: 180,
        y: 180,
        width: 272,
        height: 259,
        points: starPoints,
        fillGradient: sunlight,
        strokeGradient: sunlight,
        strokeWidth: 60,
      }),
      layer('path', 'Блик', {
        x: 152,
        y: 76,
        width: 12,
        height: 34,
        fill: 'none',
        stroke: '#fff8d8',
        strokeWidth: 9,
        closed: false,
        points: [
          { x: 6, y: -17, outX: -8, outY: 8 },
          { x: -6, y: 17, inX: -1, inY: -12 },
        ],
      }),
      cheek(118),
      cheek(242),
      ...eye(146),
      ...eye(214),
      layer('path', 'Улыбка', {
        x: 180,
        y: 216,
        width: 46,
        height: 24,
        fill: '#6b1f1a',
        points: [
          { x: -23, y: -12, inX: 4, inY: 31, outX: 14, outY: 5 },
          { x: 23, y: -12, inX: -14, inY: 5, outX: -4, outY: 31 },
        ],
      }),
    ],
  };
}

const starPoints: Layer['points'] = Array.from({ length: 10 }, (_, corner) => {
  const angle = (corner * Math.PI) / 5 - Math.PI / 2;
  const reach = corner % 2 ? 0.56 : 1;
  return { x: Math.cos(angle) * reach, y: Math.sin(angle) * reach };
});

const sunlight: LayerGradient = {
  type: 'linear',
  coordinates: [-70, -150, 70, 150],
  matrix: [1, 0, 0, 1, 0, 0],
  width: 272,
  height: 259,
  spread: 'pad',
  stops: [
    { offset: 0, color: '#ffe46b', opacity: 1 },
    { offset: 0.5, color: '#ffc736', opacity: 1 },
    { offset: 1, color: '#ff9f2e', opacity: 1 },
  ],
};

function keys(...marks: [time: number, value: number, easing: EasingName][]): Track {
  return marks.map(([time, value, easing]) => ({ id: generateId(), time, value, easing }));
}
