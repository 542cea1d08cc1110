/*
 * Gathers a layer's stroke settings from its record, with defaults where it says nothing. The
 * node's weight, alignment, cap, join and dashes are copied onto each paint, then overlaid with
 * the shapes that the studio remembered for each stroke, if those still fit. The vector network
 * has to be read before, because its vertices can supply the join.
 */
import { type DesignNode, NodeMetadataKeys, type Stroke, type VectorNetwork } from '#design/scene';
import type { FieldOfPart } from '../fields/figFields';
import type * as Fig from '../schema/FigRecords';
import { convertFigStrokes, readStrokeAlign } from './readPaints';
import { readRecordMetadata } from './readRecordMetadata';

export function readStrokeSettings(
  record: Fig.NodeChange,
  network: VectorNetwork | null,
): Pick<DesignNode, FieldOfPart<'strokes'>> {
  const { strokeWeight: weight = 1, strokeCap = 'NONE', dashPattern = [] } = record;
  // Vectors may say it at their vertices alone.
  const vertexJoin = network?.vertices.find((vertex) => vertex.strokeJoin)?.strokeJoin;
  // The record's own join goes first, then that of the first vertex that has one, which then
  // counts for the whole layer.
  const strokeJoin = record.strokeJoin ?? vertexJoin ?? 'MITER';
  const align = readStrokeAlign(record.strokeAlign);
  const settings = { weight, align, cap: strokeCap, join: strokeJoin, dashPattern };
  return {
    strokes: withOwnShapes(convertFigStrokes(record.strokePaints, settings), record),
    strokeWeight: weight,
    strokeAlign: align,
    strokeCap,
    strokeJoin,
    dashPattern,
    borderTopWeight: record.borderTopWeight ?? 0,
    borderRightWeight: record.borderRightWeight ?? 0,
    borderBottomWeight: record.borderBottomWeight ?? 0,
    borderLeftWeight: record.borderLeftWeight ?? 0,
    independentStrokeWeights: record.borderStrokeWeightsIndependent ?? false,
    strokeMiterLimit: record.miterLimit ?? 4,
  };
}

/** Files say it once for all strokes. What the studio knows of each counts until another program gives the layer a stroke of another kind. */
function withOwnShapes(strokes: readonly Stroke[], record: Fig.NodeChange): readonly Stroke[] {
  const shapes = strokes.length > 1 ? readRecordMetadata(record, NodeMetadataKeys.strokeShapes) : null;
  const [first] = strokes;
  // Without shapes the length is undefined and equals no count, so the comparisons after it never
  // touch a missing first entry. Weights are compared as 32-bit floats, so that 0.1 still matches
  // the 0.10000000149 it becomes in 32 bits.
  const holds =
    shapes?.length === strokes.length &&
    Math.fround(shapes[0].weight) === Math.fround(first.weight) &&
    shapes[0].align === first.align;
  return holds ? strokes.map((stroke, k) => ({ ...stroke, ...shapes[k] })) : strokes;
}
