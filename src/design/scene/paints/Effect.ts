import type { Point } from '../geometry/Point';
import type { BlendMode } from './BlendMode';
import type { Color } from './Color';

/** A shadow or blur. The last five types are kept for the design file and not drawn. */
export interface Effect {
  readonly type: EffectType;
  readonly color: Color;
  readonly offset: Point;
  readonly radius: number;
  readonly spread: number;
  readonly visible: boolean;
  readonly blendMode?: BlendMode;
  readonly showShadowBehindNode?: boolean;
}

export type EffectType =
  | 'INNER_SHADOW'
  | 'DROP_SHADOW'
  | 'LAYER_BLUR'
  | 'FOREGROUND_BLUR'
  | 'BACKGROUND_BLUR'
  | 'REPEAT'
  | 'SYMMETRY'
  | 'GRAIN'
  | 'NOISE'
  | 'GLASS'
  | 'CUSTOM';
