import {
  type Bounds,
  boundsOfSubtrees,
  type DesignNode,
  growBounds,
  intersectBounds,
  isTurned,
  type SceneGraph,
  unionBoundsPair,
} from '#design/scene';
import { SceneChanges } from './SceneChanges';

/** Tells where on a page something looks different than when it was last asked. */
export class SceneDamage {
  #page: { graph: SceneGraph; id: string; version: number } | null = null;
  #parts: Parts = new Map();

  /** "all" for another page and for one whose layers have another order or masks; an empty list when everything looks the same. */
  take(graph: SceneGraph, page: DesignNode): readonly Bounds[] | 'all' {
    const changes = SceneChanges.of(graph);
    const version = changes.versionOf(page.id);
    const last = this.#page;
    const isSamePage = last?.graph === graph && last.id === page.id;
    if (isSamePage && last.version === version) return [];
    this.#page = { graph, id: page.id, version };
    const before: Parts = isSamePage ? this.#parts : new Map();
    const compared = compareParts(graph, page, before);
    this.#parts = compared.parts;
    return !isSamePage || compared.isRearranged
      ? 'all'
      : compared.damage.map((part) => growBounds(part, changes.reach));
  }

  /** Whether a layer on the page itself can't show in this part of it. */
  isOutside(id: string, view: Bounds): boolean {
    const part = this.#parts.get(id);
    return part !== undefined && !(part.bounds && intersectBounds(part.bounds, view));
  }
}

/** By id, from the bottom up. */
type Parts = ReadonlyMap<string, Part>;

/** A layer with all that it holds, as it was last seen. */
interface Part {
  readonly version: number;
  readonly ownVersion: number;
  /** From where the layer around it begins, so that they outlast its moves. */
  readonly bounds: Bounds | null;
  readonly isMask: boolean;
  /** What lies in a large layer is known, too, so that a change there leaves the rest of it alone. */
  readonly parts: Parts | null;
}

/** What the parent holds now, and where on the page that looks different than before. */
function compareParts(graph: SceneGraph, parent: DesignNode, before: Parts) {
  const changes = SceneChanges.of(graph);
  const origin = graph.getAbsolutePosition(parent.id);
  const parts = new Map<string, Part>();
  const damage: Bounds[] = [];
  // What a mask hid may reach far beyond it.
  let isMaskChanged = false;
  const note = (part: Part | undefined) => {
    if (part?.bounds) damage.push(moved(part.bounds, origin.x, origin.y));
    isMaskChanged ||= Boolean(part?.isMask);
  };
  for (const node of graph.getChildren(parent.id)) {
    const old = before.get(node.id);
    const version = changes.placedVersionOf(node.id);
    if (old?.version === version) {
      parts.set(node.id, old);
      continue;
    }
    const inside = old?.parts ? compareParts(graph, node, old.parts) : null;
    const ownVersion = changes.ownVersionOf(node.id);
    if (old && inside && !inside.isRearranged && old.ownVersion === ownVersion) {
      damage.push(...inside.damage);
      const inner = inside.damage.reduce<Bounds | null>(unionBoundsPair, null);
      const bounds = unionBoundsPair(old.bounds, inner && moved(inner, -origin.x, -origin.y));
      parts.set(node.id, { ...old, version, bounds, parts: inside.parts });
      continue;
    }
    const bounds = drawnBounds(graph, node);
    const part: Part = {
      version,
      ownVersion,
      bounds: bounds && moved(bounds, -origin.x, -origin.y),
      isMask: node.isMask,
      parts: isOpen(graph, node) ? (inside ?? compareParts(graph, node, new Map())).parts : null,
    };
    parts.set(node.id, part);
    note(old);
    note(part);
  }
  for (const [id, part] of before) if (!parts.has(id)) note(part);
  return { parts, damage, isRearranged: isMaskChanged || !isSameOrder(before, parts) };
}

/** Whether a change of a child shows only where the child lies, and the node holds enough for that to matter. */
function isOpen(graph: SceneGraph, node: DesignNode): boolean {
  const { type, effects, childIds } = node;
  if (!childIds.length || effects.length || type === 'BOOLEAN_OPERATION' || isTurned(node)) return false;
  if (childIds.some((id) => graph.getNode(id)?.isMask)) return false;
  let room = manyLayers;
  const fits = (ids: readonly string[]): boolean =>
    ids.every((id) => --room > 0 && fits(graph.getNode(id)?.childIds ?? []));
  return !fits(childIds);
}

const manyLayers = 32;

function moved({ minX, minY, maxX, maxY }: Bounds, x: number, y: number): Bounds {
  return { minX: minX + x, minY: minY + y, maxX: maxX + x, maxY: maxY + y };
}

/** The faint ends of blurs reach further than their radius says. */
export const drawnMargin = 50;

/** Where on its page a layer can show, with all that it holds. */
export function drawnBounds(graph: SceneGraph, { id, clipsContent }: DesignNode): Bounds | null {
  let reach = drawnMargin;
  const getNode = (inner: string) => {
    const node = graph.getNode(inner);
    if (node?.type === 'TEXT' && (inner === id || !clipsContent)) reach = Math.max(reach, textReach(node));
    return node;
  };
  const bounds = boundsOfSubtrees([id], getNode, (inner) => graph.getAbsolutePosition(inner));
  return bounds && growBounds(bounds, reach);
}

/** At most: lines go on below a box that is too small for them, and in another font than it was made with a text is wider. */
function textReach({ width, height, fontSize, text }: DesignNode): number {
  const size = fontSize || 14;
  const lines = text.split('\n').length + (0.7 * size * text.length) / Math.max(width, size);
  return Math.max(width / 3, 1.5 * size * lines - height) + 3 * size;
}

/** Whether the ids on both lists come in the same order. */
function isSameOrder(before: ReadonlyMap<string, unknown>, after: ReadonlyMap<string, unknown>): boolean {
  const kept = [...before.keys()].filter((id) => after.has(id));
  let next = 0;
  for (const id of after.keys()) if (id === kept[next]) next++;
  return next === kept.length;
}
