import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { GROUP_NODE_TYPES } from '../nodes/DesignNodeType';
import { followsInParts } from '../resizing/getConstraints';

/** What a layer of a component lies in, and what its copy in an instance does, from the parents to those whose size they follow. */
export interface FollowedRooms {
  readonly sources: readonly DesignNode[];
  readonly copies: readonly DesignNode[];
}

/** The parents alone, but for groups whose layers follow the frame around them. */
export function followedRooms(graph: NodeGraph, sourceParent: DesignNode, parent: DesignNode): FollowedRooms {
  const [sources, copies] = [[sourceParent], [parent]];
  for (let [source, copy] = [sourceParent, parent]; followsInParts(graph, source); ) {
    const [sourceRoom, copyRoom] = [source, copy].map((node) => graph.parentOf(node));
    if (!sourceRoom || !copyRoom) break;
    sources.push(sourceRoom);
    copies.push(copyRoom);
    [source, copy] = [sourceRoom, copyRoom];
  }
  const isInFrame = sources.length === 1 || !GROUP_NODE_TYPES.has(sources[sources.length - 1].type);
  return isInFrame ? { sources, copies } : { sources: [sourceParent], copies: [parent] };
}
