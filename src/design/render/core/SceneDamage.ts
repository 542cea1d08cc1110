import { type Bounds, boundsOfSubtrees, type DesignNode, type SceneGraph, unionBoundsPair } from '#design/scene';
import { SceneChanges } from './SceneChanges';

/** Tells where on a page something looks different than when it was last asked. */
export class SceneDamage {
  #page: { graph: SceneGraph; id: string; version: number } | null = null;
  #parts = new Map<string, Part>();

  /** "all" for another page and for one whose layers have another order; null when everything looks the same. */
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
    for (const node of graph.getChildren(page.id)) {
      const old = before.get(node.id);
      const version = changes.placedVersionOf(node.id);
      const part = old?.version === version ? old : { version, bounds: boundsOf(graph, node) };
      this.#parts.set(node.id, part);
      if (part !== old) damage = unionBoundsPair(damage, unionBoundsPair(old?.bounds, part.bounds));
    }
    for (const [id, { bounds }] of before) if (!this.#parts.has(id)) damage = unionBoundsPair(damage, bounds);
    const isReordered = !isSameOrder(before, this.#parts);
    // A blurred background shows what lies around it, too.
    return !isSamePage || isReordered || changes.blursBackgrounds ? 'all' : damage;
  }
}

/** One of the layers that lie on the page itself. */
interface Part {
  readonly version: number;
  readonly bounds: Bounds | null;
}

function boundsOf(graph: SceneGraph, { id }: DesignNode): Bounds | null {
  const bounds = boundsOfSubtrees(
    [id],
    (inner) => graph.getNode(inner),
    (inner) => graph.getAbsolutePosition(inner),
  );
  return bounds && grown(bounds);
}

/** The faint ends of blurs reach further than their radius says. */
function grown({ minX, minY, maxX, maxY }: Bounds): Bounds {
  return { minX: minX - 50, minY: minY - 50, maxX: maxX + 50, maxY: maxY + 50 };
}

/** Of those that are in both. */
function isSameOrder(before: ReadonlyMap<string, unknown>, after: ReadonlyMap<string, unknown>): boolean {
  const kept = [...before.keys()].filter((id) => after.has(id));
  let next = 0;
  for (const id of after.keys()) if (id === kept[next]) next++;
  return next === kept.length;
}
