import { isRecord } from '#basics';
import {
  boundPaintColors,
  type DesignNode,
  geometryBounds,
  getLocalMatrix,
  type SceneGraph,
  TRANSFORM_FIELDS,
} from '#design/scene';

/** What two designs say differently, as "page/layer: field". Ids and what was kept of the file don't count, nor do differences that files can't hold. */
export function designDifferences(expected: SceneGraph, actual: SceneGraph): readonly string[] {
  const pages = actual.getPages(true);
  return expected.getPages(true).flatMap((page, k) => nodeDifferences(expected, actual, page, pages[k], page.name));
}

function nodeDifferences(
  expected: SceneGraph,
  actual: SceneGraph,
  node: DesignNode,
  other: DesignNode | undefined,
  path: string,
): readonly string[] {
  if (!other) return [`${path}: missing`];
  const children = expected.getChildren(node.id);
  const others = actual.getChildren(other.id);
  const shown = { ...node, ...shownByVariables(expected, node) };
  const otherShown = { ...other, ...shownByVariables(actual, other) };
  return [
    ...(Object.keys(node) as (keyof DesignNode)[])
      .filter((field) => counts(node, field) && !isSamePlace(node, other, field))
      .filter((field) => comparable(shown[field]) !== comparable(otherShown[field]))
      .map((field) => `${path}: ${field}`),
    ...(others.length > children.length ? [`${path}: more layers`] : []),
    ...children.flatMap((child, k) => nodeDifferences(expected, actual, child, others[k], `${path}/${child.name}`)),
  ];
}

/** Colours that follow variables are looked up while drawing, and in the place of a removed mode the default one shows. */
function shownByVariables(graph: SceneGraph, node: DesignNode): Partial<DesignNode> {
  const modes = Object.entries(node.variableModes).flatMap(([id, modeId]) => {
    const collection = graph.variableCollections.get(id);
    const isThere = collection?.modes.some((mode) => mode.modeId === modeId);
    return collection ? [[id, isThere ? modeId : collection.defaultModeId]] : [];
  });
  return { ...boundPaintColors(graph, node), variableModes: Object.fromEntries(modes) };
}

const ignored: ReadonlySet<string> = new Set([
  'id',
  'parentId',
  'childIds',
  'source',
  'componentId',
  'instanceOverrides',
  'pluginData',
  // New files name the properties of old ones anew, and say of common features that they are on.
  'componentPropertyDefinitions',
  'variantPropSpecs',
  'fontFeatures',
]);

function counts({ type, independentCorners, layoutMode }: DesignNode, field: string): boolean {
  if (ignored.has(field)) return false;
  // The others are drawn from what else they say.
  if (/^(?:vectorNetwork|(?:fill|stroke)Geometry)$/.test(field))
    return ['VECTOR', 'BOOLEAN_OPERATION', 'ELLIPSE', 'TEXT'].includes(type);
  if (/(?:Left|Right)Radius$/.test(field)) return independentCorners;
  if (/^(?:itemSpacing|padding|primaryAxis|counterAxis)/.test(field)) return layoutMode !== 'NONE';
  if (/^grid(?:Template|Column|Row)/.test(field)) return layoutMode === 'GRID';
  return type === 'TEXT' || !/^(?:font|line|letter|text|para|list|styleRuns)/.test(field);
}

/** Several angles, flips and places give the one matrix that a file holds. */
function isSamePlace(node: DesignNode, other: DesignNode, field: string): boolean {
  if (!placing.has(field)) return false;
  const [matrix, otherMatrix] = [node, other].map((each) => getLocalMatrix(each));
  // Its 32 bits leave a few millionths of a pixel, which at zero have no digits to compare.
  return matrix.every(
    (value, k) => Math.abs(value - otherMatrix[k]) < 1e-4 || comparable(value) === comparable(otherMatrix[k]),
  );
}

const placing: ReadonlySet<string> = new Set(TRANSFORM_FIELDS);

/** The same text for two values that differ only as files make them. They keep numbers in 32 bits, and outlines within scaled instances are scaled anew. */
export function comparable(value: unknown): string | undefined {
  return JSON.stringify(value, (name, each: unknown) => {
    if (typeof each === 'number') return Number(Math.fround(each).toPrecision(4));
    if (!(each instanceof Uint8Array)) return isRecord(each) ? withoutDefaults(each) : each;
    if (name !== 'commandsBlob') return each.join();
    return { ...geometryBounds([{ windingRule: 'NONZERO', commandsBlob: each }]), length: each.length };
  });
}

/** In one order, without what a file says also where the editor doesn't. A layer's strokes have its ends and joins. */
function withoutDefaults(record: object): object {
  const entries = Object.entries(record).filter(
    ([name, value]) =>
      name !== 'cap' && name !== 'join' && defaults[name] !== value && !(Array.isArray(value) && !value.length),
  );
  return Object.fromEntries(entries.sort(([a], [b]) => (a < b ? -1 : 1)));
}

const defaults: Readonly<Record<string, unknown>> = {
  handleMirroring: 'NONE',
  blendMode: 'NORMAL',
  visible: true,
  showShadowBehindNode: true,
};
