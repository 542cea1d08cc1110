import {
  type DesignNode,
  type GeometryPath,
  noArea,
  type Paint,
  type VectorNetwork,
  type WindingRule,
} from '#design/scene';
import type { FieldOfPart } from '../fields/figFields';
import type * as Fig from '../schema/FigRecords';
import { convertFigPaints } from './readPaints';
import { readVectorNetwork } from './readVectorNetwork';

type ShapeFields = Pick<DesignNode, FieldOfPart<'geometry'>>;

/** What a node's outline is. `blobs` are the document's, to which the record refers by number. */
export function readGeometry(record: Fig.NodeChange, blobs: readonly Uint8Array[]): ShapeFields {
  const vectorNetwork = readVectorNetwork(record, blobs);
  const fills = readGeometryPaths(record.fillGeometry, blobs, fillsByStyle(record.vectorData));
  return {
    vectorNetwork,
    fillGeometry:
      !fills.length && isWithoutArea(record, vectorNetwork) ? noArea : applyRegionWindingRules(fills, vectorNetwork),
    strokeGeometry: readGeometryPaths(record.strokeGeometry, blobs),
    arcData: readArc(record.arcData),
    handleMirroring: record.handleMirroring ?? 'NONE',
  };
}

/** Whether lines without any filled outline have none to fill: the studio leaves both outlines out for its own vectors, which it fills. */
function isWithoutArea({ type, fillGeometry, strokeGeometry }: Fig.NodeChange, network: VectorNetwork | null): boolean {
  return type === 'VECTOR' && network?.regions.length === 0 && Boolean(fillGeometry ?? strokeGeometry);
}

/** Files say it of whole ellipses, too. */
function readArc({ startingAngle = 0, endingAngle = 2 * Math.PI, innerRadius = 0 }: Fig.ArcData = {}) {
  const isWhole = !startingAngle && !innerRadius && Math.fround(endingAngle) === Math.fround(2 * Math.PI);
  return isWhole ? null : { startingAngle, endingAngle, innerRadius };
}

type FillsByStyle = ReadonlyMap<number, readonly Paint[]>;

const noFills: FillsByStyle = new Map();

/** Regions of a vector may have fills of their own, or none. */
function fillsByStyle({ styleOverrideTable }: Fig.VectorData = {}): FillsByStyle {
  if (!styleOverrideTable) return noFills;
  return new Map(
    styleOverrideTable.flatMap(({ styleID = 0, fillPaints }) =>
      fillPaints ? [[styleID, convertFigPaints(fillPaints)] as const] : [],
    ),
  );
}

export function readGeometryPaths(
  paths: readonly Fig.Path[] = [],
  blobs: readonly Uint8Array[],
  fillsOfStyles: FillsByStyle = noFills,
): readonly GeometryPath[] {
  return paths.flatMap(({ commandsBlob: index = -1, windingRule, styleID = 0 }) => {
    const commandsBlob = blobs[index];
    if (!commandsBlob?.length) return [];
    const fills = styleID ? fillsOfStyles.get(styleID) : undefined;
    return [{ windingRule: readWindingRule(windingRule), commandsBlob, ...(fills && { fills }) }];
  });
}

/** Files say it of the regions, and often wrongly of the paths that are drawn. */
function applyRegionWindingRules(
  paths: readonly GeometryPath[],
  network: VectorNetwork | null,
): readonly GeometryPath[] {
  const rules = network?.regions.map(({ windingRule }) => windingRule) ?? [];
  if (rules.length === paths.length) return paths.map((path, k) => ({ ...path, windingRule: rules[k] }));
  const isOneForAll = paths.length === 1 && rules.length > 0 && new Set(rules).size === 1;
  return isOneForAll ? [{ ...paths[0], windingRule: rules[0] }] : paths;
}

function readWindingRule(value: unknown): WindingRule {
  return value === 'ODD' || value === 'EVENODD' ? 'EVENODD' : 'NONZERO';
}
