import { type AffineTransform, type DesignNode, getLocalMatrix } from '#design/scene';
import { figTransformToPlacement } from '../../reading/figTransformToPlacement';
import type * as Fig from '../../schema/FigRecords';
import { figSourceForWrite } from '../source/keptRawFields';

/** A node's box, as its record had it where nothing has moved it since. Auto layout moves nodes, too, and that is no edit of theirs. */
export function writePlacement(node: DesignNode): Required<Pick<Fig.NodeChange, 'size' | 'transform'>> {
  const { rawSize, rawTransform } = figSourceForWrite(node);
  const size = { x: node.width, y: node.height };
  const read = figTransformToPlacement(
    { size: rawSize ?? size, ...(rawTransform && { transform: rawTransform }) },
    node.type,
  );
  const isAsRead = (...fields: ('x' | 'y' | 'width' | 'height')[]) =>
    fields.every((field) => Math.abs(read[field] - node[field]) < tolerance);
  return {
    size: rawSize && rawTransform && isAsRead('width', 'height') ? rawSize : size,
    transform: rawTransform && isAsRead('x', 'y') ? rawTransform : computeExportTransform(node),
  };
}

const tolerance = 0.001;

export function computeExportTransform(node: DesignNode): AffineTransform {
  const [m00, m01, m02, m10, m11, m12] = getLocalMatrix(node);
  return { m00, m01, m02, m10, m11, m12 };
}
