import type { Point } from '../geometry/Point';
import type { BlendMode } from './BlendMode';
import type { Color } from './Color';

export type PaintType =
  | 'SOLID'
  | 'GRADIENT_LINEAR'
  | 'GRADIENT_RADIAL'
  | 'GRADIENT_ANGULAR'
  | 'GRADIENT_DIAMOND'
  | 'IMAGE'
  | 'EMOJI'
  | 'VIDEO'
  | 'PATTERN'
  | 'NOISE'
  | 'CUSTOM';

/** One paint of a node, a text run or a geometry path. */
export interface Paint {
  readonly type: PaintType;
  /** Also there for paints that show another thing than a colour. */
  readonly color: Color;
  readonly opacity: number;
  readonly visible: boolean;
  /** "NORMAL" when absent. */
  readonly blendMode?: BlendMode;
  readonly gradientStops?: readonly GradientStop[];
  /** From the node's box, as a unit square, to the gradient's own space. */
  readonly gradientTransform?: AffineTransform;
  /** Names an entry of the document's images. */
  readonly imageHash?: string;
  readonly imageScaleMode?: ImageScaleMode;
  readonly imageTransform?: AffineTransform;
  readonly sourceNodeId?: string;
  readonly scale?: number;
  readonly spacing?: number;
  readonly patternSpacing?: Point;
  readonly patternTileType?: 'RECTANGULAR' | 'HORIZONTAL_HEXAGONAL' | 'VERTICAL_HEXAGONAL';
  readonly verticalAlignment?: PatternAlignment;
  readonly horizontalAlignment?: PatternAlignment;
  readonly noiseType?: 'MULTITONE' | 'MONOTONE' | 'DUOTONE';
  readonly density?: number;
  readonly noiseSize?: Point;
  readonly customEffectId?: string;
}

export interface GradientStop {
  readonly color: Color;
  /** 0 to 1. */
  readonly position: number;
}

export type ImageScaleMode = 'STRETCH' | 'FIT' | 'FILL' | 'TILE';

type PatternAlignment = 'START' | 'CENTER' | 'END';

/** x' = m00·x + m01·y + m02, y' = m10·x + m11·y + m12. */
export interface AffineTransform {
  readonly m00: number;
  readonly m01: number;
  readonly m02: number;
  readonly m10: number;
  readonly m11: number;
  readonly m12: number;
}
