import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

/** The nodes of a page that have ruler guides, the page itself included. */
export function guidesOnPage(graph: NodeGraph, pageId: string): DesignNode[] {
  return [...ownersIn(graph)]
    .map((id) => graph.getNode(id))
    .filter((node) => node !== undefined)
    .filter((node) => node.guides.length > 0 && graph.pageOf(node.id) === pageId);
}

/** Every drawn frame asks, and few nodes have guides. */
const ownersByGraph = new WeakMap<NodeGraph, Set<string>>();

function ownersIn(graph: NodeGraph): ReadonlySet<string> {
  const known = ownersByGraph.get(graph);
  if (known) return known;
  const owners = new Set<string>();
  const note = (node: DesignNode | undefined) => {
    if (node?.guides.length) owners.add(node.id);
    else if (node) owners.delete(node.id);
  };
  for (const node of graph.getAllNodes()) note(node);
  graph.onNodeEvents({
    created: note,
    updated: (id, changes) => {
      if ('guides' in changes) note(graph.getNode(id));
    },
    deleted: (id) => owners.delete(id),
  });
  ownersByGraph.set(graph, owners);
  return owners;
}
