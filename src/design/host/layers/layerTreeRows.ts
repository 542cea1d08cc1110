import { searchForm } from '#basics';
import type { DesignNode, SceneGraph } from '#design/scene';

export interface LayerTreeRow {
  readonly node: DesignNode;
  readonly depth: number;
}

/**
 * The layers of a page as its list shows them, the front one first. A search finds them in closed ones, too, and lists them without
 * what they lie in: their names have the whole row.
 */
export function layerTreeRows(
  graph: SceneGraph,
  pageId: string,
  isClosed: (node: DesignNode) => boolean,
  query: string,
): LayerTreeRow[] {
  const words = searchForm(query);
  const rows: LayerTreeRow[] = [];
  const list = (ids: readonly string[], depth: number) => {
    for (let k = ids.length - 1; k >= 0; k--) {
      const node = graph.getNode(ids[k]);
      if (!node) continue;
      if (!words || searchForm(node.name).includes(words)) rows.push({ node, depth: words ? 0 : depth });
      if (depth < deepest && (words || !isClosed(node))) list(node.childIds, depth + 1);
    }
  };
  list(graph.getNode(pageId)?.childIds ?? [], 0);
  return rows;
}

const deepest = 64;
