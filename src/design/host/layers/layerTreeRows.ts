import type { DesignNode, SceneGraph } from '#design/scene';

export interface LayerTreeRow {
  readonly node: DesignNode;
  readonly depth: number;
}

/** The layers of a page as its list shows them, the front one first. A search finds them in closed groups, too. */
export function layerTreeRows(
  graph: SceneGraph,
  pageId: string,
  collapsed: ReadonlySet<string>,
  query: string,
): LayerTreeRow[] {
  const words = query.trim().toLocaleLowerCase();
  const rows: LayerTreeRow[] = [];
  const list = (parentId: string, depth: number) => {
    if (depth > deepest) return;
    for (const node of graph.getChildren(parentId).reverse()) {
      if (node.name.toLocaleLowerCase().includes(words)) rows.push({ node, depth });
      if (words || !collapsed.has(node.id)) list(node.id, depth + 1);
    }
  };
  list(pageId, 0);
  return rows;
}

const deepest = 64;
