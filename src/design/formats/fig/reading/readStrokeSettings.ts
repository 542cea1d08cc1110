import type { DesignNode, VectorNetwork } from '#design/scene';
import type { FieldOfPart } from '../fields/figFields';
import type * as Fig from '../schema/FigRecords';
import { convertFigStrokes, readStrokeAlign } from './readPaints';

export function readStrokeSettings(
  record: Fig.NodeChange,
  network: VectorNetwork | null,
): Pick<DesignNode, FieldOfPart<'strokes'>> {
  const { strokeWeight: weight = 1, strokeCap = 'NONE', dashPattern = [] } = record;
  // Vectors may say it at their vertices alone.
  const vertexJoin = network?.vertices.find((vertex) => vertex.strokeJoin)?.strokeJoin;
  const strokeJoin = record.strokeJoin ?? vertexJoin ?? 'MITER';
  const align = readStrokeAlign(record.strokeAlign);
  return {
    strokes: convertFigStrokes(record.strokePaints, { weight, align, cap: strokeCap, join: strokeJoin, dashPattern }),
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
