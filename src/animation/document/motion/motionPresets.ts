/*
 * Holds the table of ready movements and finds one by its id. The preset helper builds each entry
 * from curves made by the functions of motionCurves, and derives from them which properties are
 * keyed. The table has no times or pixels in it: applyMotionPreset calls the curves with a layer's
 * measure, gets keys at places from 0 to 1 and spreads them over the time that the layer shows.
 * The category decides how they are spread.
 */
import { type AnimatableProperty, animatableProperties } from '../project/AnimationProject';
import {
  appear,
  arriveFrom,
  bothScales,
  circle,
  grow,
  leaveTo,
  type MotionCurve,
  mirror,
  revolve,
  shift,
  tilt,
  vanish,
} from './motionCurves';

/** A movement with a name that can be put on any layer. Its texts are Russian and translated when shown. */
export interface MotionPreset {
  /**
   * Goes into the ids of the keys that applyMotionPreset makes, and motionKind looks a key's maker
   * up by it. Another id for an existing preset therefore needs a mapping like that of "spin". The
   * id "rotate" also has a rule of its own there: it is placed once, and its cycles become more
   * turns.
   */
  id: string;
  name: string;
  /**
   * A motion fills the whole span and is repeated by its cycles. An entrance takes the first 0.8
   * s, or 40 % of the span if that is less, and an exit the last: in 3 s an exit begins at 2.2 s,
   * and in 1 s an entrance ends at 0.4 s. Cycles have no effect on either.
   */
  category: 'motion' | 'entrance' | 'exit';
  description: string;
  /** The properties that it keys. */
  properties: readonly AnimatableProperty[];
  /**
   * Marks have to be written in rising order of place, as the keys are placed without sorting. A
   * motion needs marks at 0 and 1 that agree, because the last key of a cycle gives way to the
   * first of the next; "rotate", which ends a turn further on, is not repeated for that reason.
   */
  curves: MotionCurves;
  /** It ends as it begins and can be repeated. */
  loop: boolean;
}

/** All motion presets, in the order in which lists show them. */
export const motionPresets: readonly MotionPreset[] = [
  preset('float', 'motion', 'Парение', 'Плавное движение вверх и вниз.', {
    y: shift([0, 0], [0.25, -0.6], [0.5, 0], [0.75, 0.6], [1, 0]),
  }),
  preset(
    'pulse',
    'motion',
    'Пульсация',
    'Ритмичное увеличение и возврат к исходному размеру.',
    bothScales(grow([0, 0], [0.5, 0.2], [1, 0])),
  ),
  preset('rotate', 'motion', 'Вращение', 'Полный оборот с постоянной скоростью.', {
    rotation: revolve([0, 0, 'linear'], [1, 1, 'linear']),
  }),
  preset('swing', 'motion', 'Качание', 'Наклон из стороны в сторону вокруг опорной точки.', {
    rotation: tilt([0, 0], [0.25, 18], [0.5, 0], [0.75, -18], [1, 0]),
  }),
  preset('shake', 'motion', 'Тряска', 'Быстрые горизонтальные колебания с затуханием.', {
    x: shift(
      [0, 0, 'linear'],
      [0.12, -0.35, 'linear'],
      [0.26, 0.35, 'linear'],
      [0.4, -0.2275, 'linear'],
      [0.54, 0.2275, 'linear'],
      [0.68, -0.105, 'linear'],
      [0.82, 0.105, 'linear'],
      [1, 0, 'linear'],
    ),
  }),
  preset('bounce', 'motion', 'Отскок', 'Три прыжка с уменьшающейся высотой.', {
    y: shift(
      [0, 0, 'ease-out'],
      [0.18, -1, 'ease-in'],
      [0.4, 0, 'ease-out'],
      [0.54, -0.45, 'ease-in'],
      [0.68, 0, 'ease-out'],
      [0.78, -0.18, 'ease-in'],
      [0.88, 0, 'hold'],
      [1, 0],
    ),
  }),
  preset('orbit', 'motion', 'Орбита', 'Замкнутая круговая траектория, начинающаяся в исходной позиции.', {
    x: shift(...circle((angle) => Math.cos(angle) - 1)),
    y: shift(...circle(Math.sin)),
  }),
  preset(
    'heartbeat',
    'motion',
    'Сердцебиение',
    'Два быстрых удара масштаба и пауза.',
    bothScales(grow([0, 0], [0.12, 0.18], [0.24, 0], [0.36, 0.28], [0.52, 0, 'hold'], [1, 0])),
  ),
  preset('breathe', 'motion', 'Дыхание', 'Мягкое растяжение по вертикали с небольшим расширением.', {
    scaleX: grow([0, 0], [0.5, 0.06], [1, 0]),
    scaleY: grow([0, 0], [0.5, 0.12], [1, 0]),
  }),
  preset(
    'elastic',
    'motion',
    'Пружина',
    'Растяжение и сжатие с затухающими колебаниями.',
    bothScales(grow([0, 0], [0.18, 0.3], [0.38, -0.15], [0.56, 0.1], [0.72, -0.04], [0.88, 0, 'hold'], [1, 0])),
  ),
  preset('flip', 'motion', 'Переворот', 'Зеркальный переворот по горизонтали и обратно.', {
    scaleX: mirror([0, 0], [0.5, -2], [1, 0]),
  }),
  preset('fade', 'motion', 'Мерцание', 'Плавное появление и исчезновение в каждом цикле.', {
    opacity: grow([0, -1], [0.5, 0], [1, -1]),
  }),
  preset('fade-in', 'entrance', 'Проявление', 'Появление из прозрачности в начале слоя.', { opacity: appear() }),
  preset('pop-in', 'entrance', 'Упругое появление', 'Увеличение из точки с небольшим перелётом.', {
    ...bothScales(grow([0, -1, 'ease-out'], [0.65, 0.16], [1, 0])),
    opacity: appear(),
  }),
  preset('slide-in-left', 'entrance', 'Вход слева', 'Сдвиг слева с проявлением.', {
    x: arriveFrom(-1),
    opacity: appear(),
  }),
  preset('slide-in-right', 'entrance', 'Вход справа', 'Сдвиг справа с проявлением.', {
    x: arriveFrom(1),
    opacity: appear(),
  }),
  preset('slide-in-up', 'entrance', 'Вход сверху', 'Сдвиг сверху с проявлением.', {
    y: arriveFrom(-1),
    opacity: appear(),
  }),
  preset('slide-in-down', 'entrance', 'Вход снизу', 'Сдвиг снизу с проявлением.', {
    y: arriveFrom(1),
    opacity: appear(),
  }),
  preset('fade-out', 'exit', 'Растворение', 'Исчезновение в прозрачность в конце слоя.', { opacity: vanish() }),
  preset('pop-out', 'exit', 'Схлопывание', 'Небольшое увеличение и сжатие в точку.', {
    ...bothScales(grow([0, 0, 'ease-out'], [0.28, 0.12, 'ease-in'], [1, -1])),
    opacity: vanish(),
  }),
  preset('slide-out-left', 'exit', 'Выход влево', 'Уход влево с исчезновением.', { x: leaveTo(-1), opacity: vanish() }),
  preset('slide-out-right', 'exit', 'Выход вправо', 'Уход вправо с исчезновением.', {
    x: leaveTo(1),
    opacity: vanish(),
  }),
  preset('slide-out-up', 'exit', 'Выход вверх', 'Уход вверх с исчезновением.', { y: leaveTo(-1), opacity: vanish() }),
  preset('slide-out-down', 'exit', 'Выход вниз', 'Уход вниз с исчезновением.', { y: leaveTo(1), opacity: vanish() }),
];

/** The preset with this id; "spin" is an older name of "rotate". */
export function findMotionPreset(id: string): MotionPreset | undefined {
  // Keys are made under the id of the preset found, so even a call with "spin" writes "rotate"
  // into them.
  const name = id === 'spin' ? 'rotate' : id;
  // Comparing ids means that a word such as "constructor" finds nothing, which a lookup in a plain
  // object would not ensure. For an unknown id applyMotionPreset throws, while motionKind gives
  // undefined.
  return motionPresets.find((preset) => preset.id === name);
}

/**
 * A property without a curve here is not keyed, and a layer keeps the track it has for it.
 */
type MotionCurves = Partial<Record<AnimatableProperty, MotionCurve>>;

/**
 * Has to stay a function declaration: the table above calls it while the module loads, before a
 * constant at this place would have its value. Name and description are both strings, so the
 * compiler won't notice if they are swapped.
 */
function preset(
  id: string,
  category: MotionPreset['category'],
  name: string,
  description: string,
  curves: MotionCurves,
): MotionPreset {
  // The order is that of animatableProperties, not that in which a preset writes its curves.
  // applyMotionPreset goes through the properties in this order and names the first one whose base
  // isn't finite.
  const properties = animatableProperties.filter((property) => curves[property]);
  return { id, name, category, description, properties, curves, loop: category === 'motion' };
}
