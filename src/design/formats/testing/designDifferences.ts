import { type DesignNode, geometryBounds, type SceneGraph } from '#design/scene';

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
  return [
    ...(Object.keys(node) as (keyof DesignNode)[])
      .filter((field) => counts(node, field) && !isSamePlace(node, other, field))
      .filter((field) => comparable(node[field]) !== comparable(other[field]))
      .map((field) => `${path}: ${field}`),
    ...(others.length > children.length ? [`${path}: more layers`] : []),
    ...children.flatMap((child, k) => nodeDifferences(expected, actual, child, others[k], `${path}/${child.name}`)),
  ];
}

const ignored: ReadonlySet<string> = new Set([
  ...['id', 'parentId', 'childIds', 'source', 'componentId', 'instanceOverrides', 'pluginData'],
  // New files name the properties of old ones anew, and say of common features that they are on.
  ...['componentPropertyDefinitions', 'fontFeatures'],
]);

function counts({ type }: DesignNode, field: string): boolean {
  return !ignored.has(field) && (type === 'TEXT' || !/^(?:font|line|letter|text|para|list|styleRuns)/.test(field));
}

/** Where a turned layer lies at zero, the 32 bits of its matrix leave a few millionths of a pixel, which have no digits to compare. */
function isSamePlace(node: DesignNode, other: DesignNode, field: string): boolean {
  return (field === 'x' || field === 'y') && Math.abs(node[field] - other[field]) < 1e-4;
}

/** Files keep numbers in 32 bits, and outlines within scaled instances are scaled anew. */
function comparable(value: unknown): string | undefined {
  return JSON.stringify(value, (name, each: unknown) => {
    if (typeof each === 'number') return Number(Math.fround(each).toPrecision(4));
    if (!(each instanceof Uint8Array)) return each;
    if (name !== 'commandsBlob') return each.join();
    return { ...geometryBounds([{ windingRule: 'NONZERO', commandsBlob: each }]), length: each.length };
  });
}
