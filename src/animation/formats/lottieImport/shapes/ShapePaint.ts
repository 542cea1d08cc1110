import type { Layer } from '#animation/document';
import type { AnimatedValue } from '../keys/AnimatedValue';

/** How a group paints the shapes before its paints. */
export interface ShapePaint {
  look: Pick<
    Layer,
    | 'fill'
    | 'fillRule'
    | 'fillGradient'
    | 'stroke'
    | 'strokeGradient'
    | 'strokeLinecap'
    | 'strokeLinejoin'
    | 'strokeMiterlimit'
  >;
  strokeWidth: AnimatedValue;
}
