import { isDeepEqual } from '#basics';
import {
  type ComponentPropertyDefinition,
  type DesignNode,
  type FigSource,
  findMainComponent,
  type NodeField,
  remapTextRunReferences,
  type SceneGraph,
} from '#design/scene';
import { figFieldRows } from '../../fields/figFields';
import { guidToString, parseGuid } from '../../identifiers/figGuid';
import { inheritedProperties } from '../../instances/createOccurrence';
import { scaledRecord } from '../../instances/scaleOccurrences';
import { convertNodeChange } from '../../reading/convertNodeChange';
import { unwrapFigBlobs } from '../../reading/source/wrapFigBlobs';
import { mergeConsumptionMaps } from '../../reading/variableBindings';
import { pickFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import { atPathBox } from '../text/atPathBox';

/**
 * The fields that a layer has otherwise than its record in the file says, when that is read again. Whoever changed them and by which way makes no
 * difference: a command, auto layout, a variable or a component.
 */
export function changedFields(graph: SceneGraph, node: DesignNode): ReadonlySet<string> {
  if (!hasRecord(node)) return everyField;
  const before = layerInFile(graph, node);
  const now = inFileNames(graph, node);
  const changed = new Set<string>();
  for (const field of comparedFields) {
    if (before[field] === now[field]) continue;
    if (!saysTheSame(field, before[field], now[field])) changed.add(field);
    // What is equal once is the same the next time, and takes no memory of its own.
    else Object.assign(before, { [field]: now[field] });
  }
  return changed;
}

/** Whether a layer keeps anything of a record. */
export function hasRecord({ source: { fig } }: Pick<DesignNode, 'source'>): boolean {
  return fig.layout !== null || Object.keys(fig.rawNodeFields).length > 0;
}

/** How a record reads, as what opens the file will read it. */
export function readRecordAgain(record: Fig.NodeChange, blobs: readonly Uint8Array[]): DesignNode {
  return atPathBox(convertNodeChange(record, blobs, 'occurrence').node);
}

/** A layer as a file says it: as large as its path where it is a text on one, and with the file's own names for other layers. */
export function inFileNames(graph: SceneGraph, node: DesignNode): DesignNode {
  const { styleRuns, componentPropertyDefinitions, componentPropertyAssignments } = node;
  const nameOf = (id: string) => graph.getNode(id)?.source.id ?? id;
  const assignments = Object.entries(componentPropertyAssignments);
  const isSwap = ({ type }: ComponentPropertyDefinition) => type === 'INSTANCE_SWAP';
  const hasLinks = styleRuns.some(({ style }) => style.hyperlink?.type === 'NODE');
  const hasSwaps = componentPropertyDefinitions.some(isSwap);
  if (!hasLinks && !hasSwaps && !assignments.length) return atPathBox(node);
  const isSame = (id: string) => id;
  return {
    ...atPathBox(node),
    ...(hasLinks && {
      styleRuns: remapTextRunReferences(styleRuns, { variable: isSame, style: isSame, node: nameOf }),
    }),
    ...(hasSwaps && {
      componentPropertyDefinitions: componentPropertyDefinitions.map((each) =>
        isSwap(each) ? { ...each, defaultValue: nameOf(each.defaultValue) } : each,
      ),
    }),
    componentPropertyAssignments: Object.fromEntries(assignments.map(([id, value]) => [id, nameOf(value)])),
  };
}

const inFiles = figFieldRows.map(([field]) => field);
/** Their records name other layers, which is settled where these have their places in the design. */
const structure: ReadonlySet<NodeField> = new Set([
  'parentId',
  'childIds',
  'componentId',
  'componentScale',
  'instanceOverrides',
  'variableAssignmentScales',
  'derivedLayout',
]);
export const comparedFields = inFiles.filter((field) => !structure.has(field));
const everyField: ReadonlySet<string> = new Set(comparedFields);

/** Files keep numbers in 32 bits, and places as a matrix. */
export function saysTheSame(field: NodeField, a: unknown, b: unknown): boolean {
  if (typeof a === 'number' && typeof b === 'number')
    return placeFields.has(field)
      ? Math.abs(a - b) < 0.001
      : Math.fround(a) === Math.fround(b) || (Number.isNaN(a) && Number.isNaN(b));
  return isDeepEqual(a, b) || (isNothing(a) && isNothing(b));
}

const placeFields: ReadonlySet<NodeField> = new Set(['x', 'y', 'width', 'height', 'rotation']);

function isNothing(value: unknown): boolean {
  return value === null || value === undefined || (Array.isArray(value) && !value.length);
}

/** A layer as its record has it. An instance takes from its component what its own record leaves out. */
function layerInFile(graph: SceneGraph, node: DesignNode): DesignNode {
  const { fig, id } = node.source;
  const component = node.type === 'INSTANCE' ? findMainComponent(graph, node) : undefined;
  const inherited = component?.source.fig;
  const known = remembered.get(fig);
  if (known && known.inherited === inherited) return known.layer;
  const blobs: Uint8Array[] = [];
  const record = component ? recordOfInstance(fig, component) : recordOf(fig);
  const named = id ? { ...record, guid: parseGuid(id) } : record;
  const layer = readRecordAgain(unwrapFigBlobs(named, blobs), blobs);
  remembered.set(fig, { inherited, layer });
  return layer;
}

const remembered = new WeakMap<FigSource, { readonly inherited: FigSource | undefined; readonly layer: DesignNode }>();

/** An instance's record with what it takes from its component, and its override of itself among those of its layers. */
function recordOfInstance(fig: FigSource, { source, overrideKey }: DesignNode): Fig.NodeChange {
  const inherited = scaledRecord(inheritedProperties(recordOf(source.fig)), fig.uniformScaleFactor ?? 1);
  const overrides = fig.symbolOverrides as readonly Fig.NodeChange[]; // kept as they were read
  const ofItself = overrides.filter(({ guidPath }) => {
    const [first, ...others] = (guidPath?.guids ?? []).map(guidToString);
    return !others.length && first !== undefined && (first === source.id || first === overrideKey);
  });
  const own = recordOf(fig);
  let record = inherited;
  for (const each of [own, ...ofItself]) record = { ...record, ...each, ...mergeConsumptionMaps(record, each) };
  return { ...record, ...pickFields(own, ['size']) };
}

/** All that a source has of its record. */
export function recordOf({ rawNodeFields, layout, rawSize, rawTransform }: FigSource): Fig.NodeChange {
  return {
    ...rawNodeFields,
    ...layout,
    ...(rawSize && { size: rawSize }),
    ...(rawTransform && { transform: rawTransform }),
  };
}
