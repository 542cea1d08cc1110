import { type DesignNode, type GeometryPath, hasNoArea } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import { encodeVectorNetworkBlob, figWindingRule, vertexStyleTable } from './encodeVectorNetwork';
import { fillToKiwiPaint } from './figPaints';

type Shape = Pick<DesignNode, 'type' | 'width' | 'height' | 'vectorNetwork' | 'fillGeometry' | 'strokeGeometry'>;

/** A node's outlines, whose bytes join the `blobs`. */
export function serializeGeometry(node: Shape, blobs: Uint8Array[]): Fig.NodeChange {
  const { width, height, vectorNetwork, fillGeometry, strokeGeometry } = node;
  const network = node.type === 'TEXT' ? null : vectorNetwork;
  const vertexStyles = network && vertexStyleTable(network);
  const styleOverrideTable = [...(vertexStyles?.table ?? [])];
  const vectorData: Fig.VectorData = {
    ...(network &&
      vertexStyles && {
        vectorNetworkBlob: blobs.push(encodeVectorNetworkBlob(network, vertexStyles.idOf)) - 1,
        normalizedSize: { x: width, y: height },
      }),
  };
  const isWithoutArea = hasNoArea(node);
  const fills = (isWithoutArea ? [] : fillGeometry).map((path): Fig.Path => {
    const written = writePath(path, blobs);
    if (!path.fills) return written;
    const styleID = styleOverrideTable.length + 1;
    styleOverrideTable.push({ styleID, fillPaints: path.fills.map(fillToKiwiPaint) });
    return { ...written, styleID };
  });
  if (styleOverrideTable.length) vectorData.styleOverrideTable = styleOverrideTable;
  return {
    ...(Object.keys(vectorData).length > 0 && { vectorData }),
    ...((fills.length > 0 || isWithoutArea) && { fillGeometry: fills }),
    ...(strokeGeometry.length > 0 && { strokeGeometry: strokeGeometry.map((path) => writePath(path, blobs)) }),
  };
}

function writePath({ windingRule, commandsBlob }: GeometryPath, blobs: Uint8Array[]): Fig.Path {
  return { windingRule: figWindingRule(windingRule), commandsBlob: blobs.push(commandsBlob) - 1 };
}
