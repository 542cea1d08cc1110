import type { NodeField } from '../nodes/DesignNode';
import type { Stroke } from './Stroke';

/** What a stroke is besides its paint, each with the field by which its layer says the same for all strokes. */
export const strokeShapeFields = [
  ['weight', 'strokeWeight'],
  ['align', 'strokeAlign'],
  ['cap', 'strokeCap'],
  ['join', 'strokeJoin'],
  ['dashPattern', 'dashPattern'],
] as const satisfies readonly (readonly [keyof Stroke, NodeField])[];
