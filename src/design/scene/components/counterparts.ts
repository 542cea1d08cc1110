import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { typeInInstance } from './copyIntoInstance';
import { instancesAround, linkOf } from './links';
import { findMainComponent } from './mainComponent';

/**
 * Pairs of one type, as long as the instance has no layers of that type to spare. Those that show or follow the same belong together,
 * whatever they are called; all others need the same name.
 */
export function counterparts(
  graph: SceneGraph,
  missing: readonly DesignNode[],
  unclaimed: ReadonlySet<DesignNode>,
  around: readonly DesignNode[],
): [DesignNode, DesignNode][] {
  const left = new Set(missing);
  const free = new Set(unclaimed);
  const pairs: [DesignNode, DesignNode][] = [];
  const countOfType = (nodes: Iterable<DesignNode>, type: string) =>
    [...nodes].filter((node) => typeInInstance(node.type) === type).length;
  const links = new Map(missing.map((source) => [source, linkOf(source, instancesAround(graph, source))]));
  // While a component was gone, the layer followed what that one's own follows: one layer, unless that is a component.
  const followsSame = (source: DesignNode, child: DesignNode) => {
    const link = linkOf(child, around) ?? '';
    return link === links.get(source) && graph.getNode(link)?.type !== 'COMPONENT';
  };
  const isNamesake = (source: DesignNode, child: DesignNode) => child.name === source.name;
  const showsSame = (source: DesignNode, child: DesignNode) => {
    if (child.type !== 'INSTANCE') return child.componentId !== null && child.componentId === source.componentId;
    const shown = findMainComponent(graph, child);
    return shown !== undefined && shown === findMainComponent(graph, source);
  };
  const both = (source: DesignNode, child: DesignNode) => isNamesake(source, child) && showsSame(source, child);
  for (const belong of [followsSame, both, showsSame, isNamesake]) {
    if (!free.size) break;
    for (const source of left) {
      const type = typeInInstance(source.type);
      if (countOfType(free, type) > countOfType(left, type)) continue;
      const child = [...free].find((each) => each.type === type && belong(source, each));
      if (!child) continue;
      free.delete(child);
      left.delete(source);
      pairs.push([source, child]);
    }
  }
  return pairs;
}
