/*
 * Holds the shapes of the library as rows, grouped by category, and computes their points once,
 * when the module loads. `shapeLibrary` flattens the groups into one list in its own order of
 * categories, and `insertLibraryShape` finds a shape there by id and makes a layer of it. A form
 * either names a layer kind or brings an outline. Outlines are scaled to the wanted size on
 * insertion, so only their proportions count here, and a box that isn't exactly 100 long does no
 * harm.
 */
import { kappa, type PathPoint } from '#basics';
import type { LayerKind } from '../project/AnimationProject';
import {
  bezierOutlinePoints,
  ellipseArcPoints,
  petalPoints,
  polarPoint,
  regularPolygonPoints,
  rotatedPoints,
  spiralPoints,
  starburstPoints,
  straightPoints,
} from './outlinePoints';

/**
 * A shape that the layer kind draws by itself. The presence of `kind` is what tells it from an
 * outline, so an outline must not have that field, not even as undefined.
 */
export interface ShapeOfKind {
  kind: LayerKind;
  /**
   * Left out, it becomes 0, even for a rectangle, whose default of 24 in `createLayer` is
   * overridden. That is why the rectangle's row states 24.
   */
  cornerRadius?: number;
  /**
   * Left out, it becomes 6, so the star has to ask for its 5.
   */
  sides?: number;
}

/**
 * Points that become a `path` layer. If it is open or `outline` is set, the layer has no fill, and
 * its stroke takes the fill's colour.
 */
export interface ShapeOutline {
  points: PathPoint[];
  /** False for an open line. */
  closed?: boolean;
  /** Drawn as a stroke although it is closed. */
  outline?: boolean;
  /** It turns about the middle of its circle, and not of its box. */
  isRound?: boolean;
}

/** A shape's id, name and form, and more words to find it by. */
type ShapeRow = [id: string, name: string, form: (ShapeOfKind | ShapeOutline) & { keywords?: string }];

/**
 * Points right, and the other directions are turned from it. As y grows downwards, 90 degrees take
 * the tip from 50,0 to 0,50, which is down, and −90 take it up.
 */
const arrow = straightPoints('-50,-18 10,-18 10,-45 50,0 10,45 10,18 -50,18');

/**
 * Turned by 45 degrees it is the cross, about 93.3 across instead of 100. Scaling on insertion
 * makes both equally long.
 */
const plus = straightPoints('-16,-50 16,-50 16,-16 50,-16 50,16 16,16 16,50 -16,50 -16,16 -50,16 -50,-16 -16,-16');

/**
 * Eight curves, so 1 + 8 × 3 pairs; a pair too few would throw while the module loads. A straight
 * side is a curve whose control points lie on its ends. At the corners the handles are 11 long for
 * a radius of 20, close to a quarter circle. The last pair repeats the first, so the two merge and
 * 8 vertices remain.
 */
const roundedSquare = bezierOutlinePoints(
  '-30,-50 -30,-50 30,-50 30,-50 41,-50 50,-41 50,-30 50,-30 50,30 50,30 50,41 41,50 30,50 30,50 -30,50 -30,50 -41,50 -50,41 -50,30 -50,30 -50,-30 -50,-30 -50,-41 -41,-50 -30,-50',
);

/**
 * An arc of 300 degrees, open at the top, and then the centre, which closing the path joins to the
 * start. The arc's end handles are zero, so both radii are straight. Its box reaches from about
 * −43.3 to 50, with its middle off the centre, hence `isRound` in its row.
 */
const sector = [...ellipseArcPoints(-Math.PI / 3, (4 * Math.PI) / 3), { x: 0, y: 0 }];

/**
 * The full turn gives 5 points, the last on top of the first. It is dropped, since closing the
 * path leads back to the start.
 */
const [ringStart, ...ringRest] = ellipseArcPoints(0, 2 * Math.PI).slice(0, -1);

/**
 * The arc's start came without an incoming handle, as an open line's does. Here the last quarter
 * arrives from above, so it needs one pointing up, or the ring would be dented there.
 */
const ring = [{ ...ringStart, inX: 0, inY: -50 * kappa }, ...ringRest];

/**
 * Four vertices to a tooth, 7.5 degrees apart: two at the radius 50, then two at 39, which makes
 * 12 teeth. Half a turn maps the gear onto itself, so the middle of its box is its centre and it
 * needs no `isRound`.
 */
const gear = Array.from({ length: 48 }, (_, k) => polarPoint(k % 4 < 2 ? 50 : 39, (k * 2 * Math.PI) / 48));

/**
 * The keys have to cover the category ids in `shapeLibrary`, which looks its rows up by them;
 * `satisfies` checks the rows and still keeps the exact keys. An id must be unique across all
 * categories, because the lookup takes the first match. `isRound` matters where the box's middle
 * isn't the centre: the pentagon reaches from −50 down to about 40.5, so centred on its box it
 * would wobble when turned. The hexagon is symmetric and does without.
 */
export const shapesByCategory = {
  basic: [
    ['rectangle', 'Прямоугольник', { kind: 'rectangle', cornerRadius: 24, keywords: 'rectangle rounded скруглённый' }],
    ['ellipse', 'Эллипс', { kind: 'ellipse', keywords: 'circle oval круг овал' }],
    ['triangle', 'Треугольник', { kind: 'triangle', keywords: 'triangle' }],
    ['star', 'Звезда', { kind: 'star', sides: 5, keywords: 'star' }],
    ['polygon', 'Многоугольник', { kind: 'polygon', sides: 6, keywords: 'hexagon шестиугольник' }],
    ['square', 'Квадрат', { points: straightPoints('-50,-50 50,-50 50,50 -50,50') }],
    ['rounded-square', 'Скруглённый квадрат', { points: roundedSquare }],
    [
      'capsule',
      'Капсула',
      {
        points: bezierOutlinePoints(
          '-20,-30 -20,-30 20,-30 20,-30 60,-30 60,30 20,30 20,30 -20,30 -20,30 -60,30 -60,-30 -20,-30',
        ),
      },
    ],
    ['diamond', 'Ромб', { points: straightPoints('0,-50 40,0 0,50 -40,0') }],
    ['semicircle', 'Полукруг', { points: ellipseArcPoints(Math.PI, 2 * Math.PI) }],
    ['sector', 'Сектор', { points: sector, isRound: true, keywords: 'pie пирог' }],
  ],
  polygons: [
    ['pentagon', 'Пятиугольник', { points: regularPolygonPoints(5), isRound: true }],
    ['hexagon', 'Шестиугольник', { points: regularPolygonPoints(6, 0) }],
    ['heptagon', 'Семиугольник', { points: regularPolygonPoints(7), isRound: true }],
    ['octagon', 'Восьмиугольник', { points: regularPolygonPoints(8, Math.PI / 8) }],
    ['decagon', 'Десятиугольник', { points: regularPolygonPoints(10) }],
    ['trapezoid', 'Трапеция', { points: straightPoints('-30,-50 30,-50 50,50 -50,50') }],
    ['parallelogram', 'Параллелограмм', { points: straightPoints('-50,-50 12,-50 50,50 -12,50') }],
    ['right-triangle', 'Прямоугольный треугольник', { points: straightPoints('-50,-50 50,50 -50,50') }],
    [
      'l-corner',
      'Уголок',
      { points: straightPoints('-50,-50 -15,-50 -15,15 50,15 50,50 -50,50'), keywords: 'L corner угол' },
    ],
  ],
  arrows: [
    ['arrow-right', 'Стрелка вправо', { points: arrow }],
    ['arrow-left', 'Стрелка влево', { points: rotatedPoints(arrow, 180) }],
    ['arrow-up', 'Стрелка вверх', { points: rotatedPoints(arrow, -90) }],
    ['arrow-down', 'Стрелка вниз', { points: rotatedPoints(arrow, 90) }],
    [
      'arrow-double',
      'Двойная стрелка',
      { points: straightPoints('-50,0 -20,-35 -20,-14 20,-14 20,-35 50,0 20,35 20,14 -20,14 -20,35') },
    ],
    ['arrow-diagonal', 'Диагональная стрелка', { points: rotatedPoints(arrow, -45) }],
    [
      'arrow-turn',
      'Стрелка с поворотом',
      { points: straightPoints('-50,50 -50,-10 5,-10 5,-35 50,0 5,35 5,10 -25,10 -25,50') },
    ],
    ['chevron', 'Шеврон', { points: straightPoints('-50,-50 -12,-50 35,0 -12,50 -50,50 0,0') }],
    [
      'arrow-notched',
      'Стрелка с вырезом',
      { points: straightPoints('-50,-36 4,-36 4,-50 50,0 4,50 4,36 -50,36 -28,0') },
    ],
  ],
  symbols: [
    ['plus', 'Плюс', { points: plus, keywords: 'plus крест' }],
    ['cross', 'Крест', { points: rotatedPoints(plus, 45), keywords: 'cross умножение' }],
    [
      'heart',
      'Сердце',
      {
        points: bezierOutlinePoints(
          '0,45 -8,32 -50,6 -50,-18 -50,-50 -16,-57 0,-27 16,-57 50,-50 50,-18 50,6 8,32 0,45',
        ),
      },
    ],
    ['lightning', 'Молния', { points: straightPoints('12,-50 -40,8 -8,8 -18,50 40,-15 6,-15') }],
    ['check', 'Галочка', { points: straightPoints('-50,0 -34,-16 -12,10 34,-42 50,-26 -12,42') }],
    [
      'speech-bubble',
      'Облачко речи',
      {
        points: bezierOutlinePoints(
          '-34,-40 -34,-40 34,-40 34,-40 43,-40 50,-33 50,-24 50,-24 50,15 50,15 50,24 43,31 34,31 34,31 -5,31 -5,31 -5,31 -30,50 -30,50 -30,50 -27,31 -27,31 -42,31 -50,26 -50,15 -50,15 -50,-24 -50,-24 -50,-33 -43,-40 -34,-40',
        ),
        keywords: 'chat bubble сообщение',
      },
    ],
    ['bookmark', 'Закладка', { points: straightPoints('-35,-50 35,-50 35,50 0,25 -35,50') }],
    ['tag', 'Ярлык', { points: straightPoints('-50,-30 15,-30 50,0 15,30 -50,30') }],
    [
      'home',
      'Дом',
      { points: straightPoints('-50,-5 0,-50 50,-5 34,-5 34,50 10,50 10,14 -10,14 -10,50 -34,50 -34,-5') },
    ],
    [
      'shield',
      'Щит',
      {
        points: bezierOutlinePoints(
          '0,-50 15,-40 34,-34 46,-34 47,14 34,38 0,54 -34,38 -47,14 -46,-34 -34,-34 -15,-40 0,-50',
        ),
      },
    ],
    [
      'cloud',
      'Облако',
      {
        points: bezierOutlinePoints(
          '-30,30 -57,30 -61,-10 -35,-15 -34,-46 5,-55 22,-27 41,-32 55,-18 49,0 70,17 47,36 30,30 30,30 -30,30 -30,30',
        ),
      },
    ],
    [
      'drop',
      'Капля',
      { points: bezierOutlinePoints('0,-55 8,-27 43,-5 43,20 43,67 -43,67 -43,20 -43,-5 -8,-27 0,-55') },
    ],
  ],
  curves: [
    ['line', 'Линия', { points: straightPoints('-50,0 50,0'), closed: false, keywords: 'line прямая' }],
    ['diagonal-line', 'Диагональ', { points: straightPoints('-50,50 50,-50'), closed: false }],
    [
      'arc',
      'Дуга',
      {
        points: ellipseArcPoints(Math.PI / 4, (7 * Math.PI) / 4),
        closed: false,
        isRound: true,
        keywords: 'arc circle круг',
      },
    ],
    ['s-curve', 'S-кривая', { points: bezierOutlinePoints('-40,45 70,45 -70,-45 40,-45'), closed: false }],
    [
      'wave',
      'Волна',
      {
        points: bezierOutlinePoints(
          '-50,0 -41.5,-20 -33.25,-30 -25,-30 -16.75,-30 -8.5,-20 0,0 8.5,20 16.75,30 25,30 33.25,30 41.5,20 50,0',
        ),
        closed: false,
      },
    ],
    ['zigzag', 'Зигзаг', { points: straightPoints('-50,25 -30,-25 -10,25 10,-25 30,25 50,-25'), closed: false }],
    ['spiral', 'Спираль', { points: spiralPoints(), closed: false, isRound: true }],
    ['bracket', 'Скобка', { points: straightPoints('25,-50 -25,-50 -25,50 25,50'), closed: false }],
    ['ring', 'Кольцо', { points: ring, outline: true }],
  ],
  badges: [
    ['flower-five', 'Цветок · 5 лепестков', { points: petalPoints(5, 13), isRound: true, keywords: 'flower' }],
    ['flower-six', 'Цветок · 6 лепестков', { points: petalPoints(6, 11), keywords: 'flower' }],
    [
      'sparkle',
      'Искра',
      { points: bezierOutlinePoints('0,-50 6,-12 12,-6 50,0 12,6 6,12 0,50 -6,12 -12,6 -50,0 -12,-6 -6,-12 0,-50') },
    ],
    ['star-six', 'Звезда · 6 лучей', { points: starburstPoints(6, 25) }],
    ['star-eight', 'Звезда · 8 лучей', { points: starburstPoints(8, 23) }],
    ['burst', 'Вспышка', { points: starburstPoints(16, 30) }],
    ['gear', 'Шестерёнка', { points: gear }],
    ['seal', 'Печать', { points: petalPoints(12, 3) }],
    ['ribbon', 'Лента', { points: straightPoints('-50,-25 50,-25 33,0 50,25 -50,25 -33,0') }],
    ['leaf', 'Лист', { points: bezierOutlinePoints('-44,44 -55,-12 -12,-55 44,-44 55,12 12,55 -44,44') }],
  ],
} satisfies Record<string, ShapeRow[]>;
