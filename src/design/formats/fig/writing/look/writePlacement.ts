import { type AffineTransform, type DesignNode, getLocalMatrix } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import { figSourceForWrite } from '../source/keptRawFields';

/** A node's box, as its record had it where nothing has moved it since. */
export function writePlacement(node: DesignNode): Required<Pick<Fig.NodeChange, 'size' | 'transform'>> {
  const { rawSize, rawTransform } = figSourceForWrite(node);
  return {
    size: rawSize && rawTransform ? rawSize : { x: node.width, y: node.height },
    transform: rawTransform ?? computeExportTransform(node),
  };
}

export function computeExportTransform(node: DesignNode): AffineTransform {
  const [m00, m01, m02, m10, m11, m12] = getLocalMatrix(node);
  return { m00, m01, m02, m10, m11, m12 };
}
