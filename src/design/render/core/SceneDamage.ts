import { type Bounds, boundsOfSubtrees, type DesignNode, type SceneGraph, unionBoundsPair } from '#design/scene';
import { SceneChanges } from './SceneChanges';

/** Tells where on a page something looks different than when it was last asked. */
export class SceneDamage {
  #page: { graph: SceneGraph; id: string; version: number } | null = null;
  #parts = new Map<string, Part>();

  /** "all" for another page and for one whose layers have another order or masks; null when everything looks the same. */
  take(graph: SceneGraph, page: DesignNode): Bounds | 'all' | null {
    const changes = SceneChanges.of(graph);
    const version = changes.versionOf(page.id);
    const last = this.#page;
    if (last?.graph === graph && last.id === page.id && last.version === version) return null;
    const isSamePage = last?.graph === graph && last.id === page.id;
    const before = isSamePage ? this.#parts : new Map<string, Part>();
    this.#page = { graph, id: page.id, version };
    this.#parts = new Map();
    let damage: Bounds | null = null;
    // What a mask hid may reach far beyond it.
    let isMaskChanged = false;
    for (const node of graph.getChildren(page.id)) {
      const old = before.get(node.id);
      const version = changes.placedVersionOf(node.id);
      const part = old?.version === version ? old : { version, bounds: boundsOf(graph, node), isMask: node.isMask };
      this.#parts.set(node.id, part);
      if (part === old) continue;
      damage = unionBoundsPair(damage, unionBoundsPair(old?.bounds, part.bounds));
      isMaskChanged ||= part.isMask || Boolean(old?.isMask);
    }
    for (const [id, { bounds, isMask }] of before) {
      if (this.#parts.has(id)) continue;
      damage = unionBoundsPair(damage, bounds);
      isMaskChanged ||= isMask;
    }
    const isReordered = !isSameOrder(before, this.#parts);
    // A blurred background shows what lies around it, too.
    return !isSamePage || isReordered || isMaskChanged || changes.blursBackgrounds ? 'all' : damage;
  }
}

/** One of the layers that lie on the page itself. */
interface Part {
  readonly version: number;
  readonly bounds: Bounds | null;
  readonly isMask: boolean;
}

function boundsOf(graph: SceneGraph, { id, clipsContent }: DesignNode): Bounds | null {
  // The faint ends of blurs reach further than their radius says.
  let reach = 50;
  const getNode = (inner: string) => {
    const node = graph.getNode(inner);
    if (node?.type === 'TEXT' && (inner === id || !clipsContent)) reach = Math.max(reach, textReach(node));
    return node;
  };
  const bounds = boundsOfSubtrees([id], getNode, (inner) => graph.getAbsolutePosition(inner));
  if (!bounds) return null;
  const { minX, minY, maxX, maxY } = bounds;
  return { minX: minX - reach, minY: minY - reach, maxX: maxX + reach, maxY: maxY + reach };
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
