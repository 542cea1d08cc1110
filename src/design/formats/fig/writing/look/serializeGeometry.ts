/*
 * Gathers a node's outlines into one record: its vector network, its fill paths and its stroke
 * paths. The bytes of each go to addBlob, and the record holds only the numbers that come back.
 * Vertices and fill paths share one style table, so the vertex styles have to be in it before the
 * first path adds its own.
 */
import { type DesignNode, type GeometryPath, hasNoArea } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import { encodeVectorNetworkBlob, figWindingRule, vertexStyleTable } from './encodeVectorNetwork';
import { fillToKiwiPaint } from './figPaints';

type Shape = Pick<DesignNode, 'type' | 'width' | 'height' | 'vectorNetwork' | 'fillGeometry' | 'strokeGeometry'>;

/** Takes bytes into the file and gives their number there. */
type AddBlob = (bytes: Uint8Array) => number;

/** A node's outlines. */
export function serializeGeometry(node: Shape, addBlob: AddBlob): Fig.NodeChange {
  const { width, height, vectorNetwork, fillGeometry, strokeGeometry } = node;
  const network = node.type === 'TEXT' ? null : vectorNetwork;
  const vertexStyles = network && vertexStyleTable(network);
  // A copy, as the loop over the fills adds to it. With two vertex styles, the first path that has
  // its own fills becomes style 3.
  const styleOverrideTable = [...(vertexStyles?.table ?? [])];
  const vectorData: Fig.VectorData = {
    ...(network &&
      vertexStyles && {
        vectorNetworkBlob: addBlob(encodeVectorNetworkBlob(network, vertexStyles.idOf)),
        normalizedSize: { x: width, y: height },
      }),
  };
  const isWithoutArea = hasNoArea(node);
  const fills = (isWithoutArea ? [] : fillGeometry).map((path): Fig.Path => {
    const written = writePath(path, addBlob);
    // An empty list of fills still counts as the path's own and gets a style without paints.
    if (!path.fills) return written;
    const styleID = styleOverrideTable.length + 1;
    styleOverrideTable.push({ styleID, fillPaints: path.fills.map(fillToKiwiPaint) });
    return { ...written, styleID };
  });
  // Has to wait until the fills are mapped, because mapping them adds entries.
  if (styleOverrideTable.length) vectorData.styleOverrideTable = styleOverrideTable;
  // A node without area gets an explicit empty fillGeometry, while one that merely has no fill
  // paths leaves the field out.
  return {
    ...(Object.keys(vectorData).length > 0 && { vectorData }),
    ...((fills.length > 0 || isWithoutArea) && { fillGeometry: fills }),
    ...(strokeGeometry.length > 0 && { strokeGeometry: strokeGeometry.map((path) => writePath(path, addBlob)) }),
  };
}

function writePath({ windingRule, commandsBlob }: GeometryPath, addBlob: AddBlob): Fig.Path {
  return { windingRule: figWindingRule(windingRule), commandsBlob: addBlob(commandsBlob) };
}
