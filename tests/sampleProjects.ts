/*
 * Turns a compact table of shapes into whole animation projects. `sampleProjects` puts the
 * bouncing star first and sends each picture of the table through `drawPicture`, which adds its
 * layers one by one, from the bottom up. For each of them `drawShape` takes a shape from the
 * library, gives it its place and looks, and applies a motion last. Snowflakes and stars get their
 * places from remainders of their index instead of random numbers, so that they are the same in
 * each run.
 */
import {
  type AnimationProject,
  applyMotionPreset,
  createEffect,
  createProject,
  insertLibraryShape,
  type Layer,
  type LayerGradient,
  type MotionOptions,
} from '#animation/document';
import { bouncingStar } from './bouncingStar';

/** Eight small animations of different formats, for pictures of a studio in use. */
export function sampleProjects(): AnimationProject[] {
  return [bouncingStar(), ...pictures.map(drawPicture)];
}

interface Picture {
  title: string;
  /**
   * Places of shapes use the same units, with x and y at the middle of a shape: 540, 540, 1080,
   * 1080 fills a picture of 1080 by 1080.
   */
  size: [width: number, height: number];
  /** Seconds. */
  duration: number;
  background: string;
  /** Bottom first. */
  shapes: Shape[];
}

/** A shape of the library with its place, its size, its looks, and how it moves. */
type Shape = [
  id: string,
  place: [x: number, y: number, width: number, height?: number],
  looks: Looks,
  motion?: [preset: string, options?: MotionOptions],
];

/** `paints` fill the shape from top to bottom. */
type Looks = Partial<Layer> & { paints?: string[] };

function drawPicture({ title, size: [width, height], duration, background, shapes }: Picture): AnimationProject {
  const project = { ...createProject(title), width, height, duration, background };
  const layers: Layer[] = [];
  // The project passed along holds the very array that is being filled, so each shape is inserted
  // into a project that already has the layers below it.
  for (const shape of shapes) layers.push(drawShape(shape, { ...project, layers }));
  return { ...project, layers };
}

function drawShape([id, place, { paints, ...looks }, motion]: Shape, project: AnimationProject): Layer {
  const shape = insertLibraryShape(id, project);
  // Without a height the shape keeps the proportions it has in the library: one that is 200 wide
  // and 100 high there, placed with a width of 260, becomes 130 high.
  const [x, y, width, height = (width * shape.height) / shape.width] = place;
  // The order matters: the place replaces the size from the library, and the looks come last, so
  // they win over all before them. `paints` was taken out of the looks, since a layer has no such
  // field; without it the spread adds nothing.
  const layer = { ...shape, x, y, width, height, ...(paints && gradient(width, height, paints)), ...looks };
  // The preset gets the layer when its place, size and looks are final, together with the length
  // of the whole picture.
  return motion ? applyMotionPreset(layer, motion[0], project.duration, motion[1]) : layer;
}

function gradient(width: number, height: number, paints: string[]): { fillGradient: LayerGradient } {
  // Spreads the colors evenly: three get the offsets 0, 0.5 and 1. There must be at least two, as
  // a single one would divide zero by zero.
  const stops = paints.map((color, k) => ({ offset: k / (paints.length - 1), color, opacity: 1 }));
  // A vertical line through the middle of the layer, from its top to its bottom: a height of 380
  // gives 0, -190, 0, 190.
  const coordinates = [0, -height / 2, 0, height / 2];
  return {
    fillGradient: { type: 'linear', coordinates, matrix: [1, 0, 0, 1, 0, 0], width, height, spread: 'pad', stops },
  };
}

/**
 * Looks for a shape that is only an outline. They are a plain object, so a picture can spread them
 * and add a rotation or a scale.
 */
const line = (stroke: string, strokeWidth: number) => ({ fill: 'none', stroke, strokeWidth });

/**
 * The multipliers scatter the flakes without a visible order, and the remainders keep them within
 * bounds: sizes from 10 to 26 in steps of 4, opacities from 55 to 99.
 */
const snow = Array.from({ length: 26 }, (_, k): Shape => {
  const size = 10 + ((k * 7) % 5) * 4;
  const looks = { fill: '#ffffff', opacity: 55 + ((k * 13) % 45) };
  // Flake 3 is at x = 1191 % 1080 = 111 and y = 120 + 1923 % 1600 = 443.
  return ['ellipse', [(k * 397) % 1080, 120 + ((k * 641) % 1600), size], looks, ['float', { strength: 3 }]];
});

const stars = Array.from({ length: 14 }, (_, k): Shape => {
  // Star 3 is at 289, 213, as 1569 % 1280 and 933 % 720 give, and is 14 + 3 * 7 = 35 wide.
  const place: Shape[1] = [(k * 523) % 1280, (k * 311) % 720, 14 + ((k * 5) % 4) * 7];
  // Stars with an odd index fade twice in the time in which the others fade once, so they don't
  // all blink together.
  return ['sparkle', place, { fill: '#cdd8ff', opacity: 80 }, ['fade', { cycles: 1 + (k % 2) }]];
});

/**
 * Has to stay below `line`, `snow` and `stars`, which are read while this list is built. That
 * happens once, when the module loads, so all calls of `sampleProjects` start from the same
 * objects. In each list a later shape covers an earlier one: a rectangle as large as the picture
 * comes first, and the snow lies over the house.
 */
const pictures: Picture[] = [
  {
    title: 'Доброе утро',
    size: [1080, 1080],
    duration: 4,
    background: '#ffe0b0',
    shapes: [
      ['rectangle', [540, 540, 1080, 1080], { cornerRadius: 0, paints: ['#ff9f7c', '#ffd39a', '#fff0cf'] }],
      ['burst', [540, 560, 760], { fill: '#fff3c4', opacity: 45 }, ['rotate']],
      ['ellipse', [540, 560, 380], { paints: ['#fff2a8', '#ffbe4d'] }, ['pulse', { strength: 0.4 }]],
      ['cloud', [230, 300, 260], { fill: '#ffffff', opacity: 90 }, ['float']],
      ['cloud', [850, 400, 200], { fill: '#ffffff', opacity: 75 }, ['float', { strength: 0.6 }]],
      ['ellipse', [160, 1080, 1100, 620], { paints: ['#7fc8a0', '#3f8f7a'] }],
      ['ellipse', [900, 1130, 1200, 640], { paints: ['#4fa98b', '#24685f'] }],
    ],
  },
  {
    title: 'Люблю',
    size: [512, 512],
    duration: 2,
    background: 'transparent',
    shapes: [
      ['heart', [256, 270, 330], { paints: ['#ff7d92', '#e8264f'] }, ['heartbeat']],
      ['ellipse', [176, 196, 60, 36], { fill: '#ffffff', opacity: 55, rotation: -32 }, ['heartbeat']],
      ['heart', [92, 116, 70], { fill: '#ffa3b5', rotation: -16 }, ['float']],
      ['heart', [428, 96, 56], { fill: '#ff5d7d', rotation: 18 }, ['float', { cycles: 2 }]],
      ['sparkle', [442, 410, 54], { fill: '#ffc24d' }, ['fade']],
    ],
  },
  {
    title: 'Перерыв на кофе',
    size: [512, 512],
    duration: 3,
    background: 'transparent',
    shapes: [
      ['ellipse', [246, 438, 370, 56], { fill: '#d9c3ac' }],
      ['ring', [376, 306, 130], line('#2e6f95', 26)],
      ['rectangle', [240, 320, 250, 210], { cornerRadius: 62, paints: ['#4ba3cf', '#2e6f95'] }],
      ['ellipse', [240, 226, 226, 44], { fill: '#5b3524' }],
      ['heart', [240, 326, 76], { fill: '#ffffff', opacity: 92 }, ['pulse']],
      ...[180, 240, 300].map(
        (x, k): Shape => [
          'wave',
          [x, 130, 92, 20],
          { ...line('#b9a493', 13), rotation: 90 },
          ['fade', { cycles: 1 + (k % 2) }],
        ],
      ),
    ],
  },
  {
    title: 'Зимний вечер',
    size: [1080, 1920],
    duration: 5,
    background: '#17224d',
    shapes: [
      ['rectangle', [540, 960, 1080, 1920], { cornerRadius: 0, paints: ['#101a42', '#3c4f9a', '#a48fc9'] }],
      ['ellipse', [790, 380, 230], { fill: '#fff4cf', effects: [createEffect('glow')] }, ['breathe']],
      ['ellipse', [250, 1830, 1300, 760], { fill: '#dfe6ff' }],
      ['ellipse', [900, 1900, 1300, 760], { fill: '#f6f8ff' }],
      ['triangle', [250, 1240, 250, 420], { fill: '#255f5c' }],
      ['triangle', [120, 1330, 210, 340], { fill: '#1c4b4c' }],
      ['rectangle', [720, 1420, 340, 250], { cornerRadius: 8, fill: '#8a4b3c' }],
      ['triangle', [720, 1220, 450, 190], { fill: '#f6f8ff' }],
      ['rectangle', [650, 1410, 90, 90], { cornerRadius: 6, fill: '#ffd166' }, ['fade', { strength: 0.3 }]],
      ['rectangle', [800, 1450, 90, 190], { cornerRadius: 6, fill: '#5a2d28' }],
      ...snow,
    ],
  },
  {
    title: 'К звёздам',
    size: [1280, 720],
    duration: 4,
    background: '#1b1147',
    shapes: [
      ['rectangle', [640, 360, 1280, 720], { cornerRadius: 0, paints: ['#140d38', '#4a2a86'] }],
      ...stars,
      ['ellipse', [1080, 600, 420], { paints: ['#ff9e7a', '#c2457f'] }],
      ['drop', [640, 520, 70, 150], { fill: '#ffb13d', rotation: 180 }, ['shake', { cycles: 4 }]],
      ['triangle', [580, 420, 90, 120], { fill: '#ff5d6c' }, ['float']],
      ['triangle', [700, 420, 90, 120], { fill: '#ff5d6c' }, ['float']],
      ['ellipse', [640, 320, 140, 340], { paints: ['#ffffff', '#c9d2f5'] }, ['float']],
      ['ellipse', [640, 270, 66], { fill: '#3aa0ff', stroke: '#7382b8', strokeWidth: 10 }, ['float']],
    ],
  },
  {
    title: 'Заставка «Орбита»',
    size: [1920, 1080],
    duration: 6,
    background: '#0e1116',
    shapes: [
      ['ellipse', [960, 540, 900, 900], line('#2c3542', 4)],
      ['ellipse', [960, 540, 620, 620], line('#3b4757', 4)],
      ['ellipse', [960, 540, 330], { paints: ['#7ef0d0', '#1e9bd7'] }, ['breathe']],
      ['ellipse', [1270, 540, 84], { fill: '#ffcf5c' }, ['orbit', { strength: 3 }]],
      ['ellipse', [560, 340, 56], { fill: '#ff6f91' }, ['orbit', { strength: 2 }]],
      ['ring', [960, 540, 520], { ...line('#e8edf5', 16), scaleY: 0.28, rotation: -18 }],
    ],
  },
  {
    title: 'Заказ принят',
    size: [1080, 1080],
    duration: 2,
    background: '#eefaf2',
    shapes: [
      ['seal', [540, 540, 560], { paints: ['#4fd38a', '#14995a'] }, ['rotate']],
      ['check', [540, 550, 280], { fill: '#ffffff' }, ['elastic']],
      ['star', [200, 250, 90], { fill: '#ffc24d' }, ['pulse']],
      ['ring', [880, 270, 90], line('#5cc3ff', 18), ['elastic']],
      ['plus', [860, 850, 80], { fill: '#ff8fa6', rotation: 20 }, ['rotate']],
      ['ellipse', [210, 810, 60], { fill: '#8f7bff' }, ['bounce']],
    ],
  },
];
