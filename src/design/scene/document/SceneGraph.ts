import type { DesignNode } from '../nodes/DesignNode';
import { openContainerAtPoint, selectableAtPoint } from '../pointer/clickTargets';
import { type DropTargetOptions, dropTargetAtPoint } from '../pointer/dropTarget';
import { nodeAtPoint } from '../pointer/nodeAtPoint';
import { isOpenContainer } from '../pointer/openContainers';
import { fromCanvas, holds } from '../pointer/ownSpace';
import { NodeGraph } from './NodeGraph';

/** A design document: its nodes with all that can be asked of them and done to them. */
export class SceneGraph extends NodeGraph {
  /** The top-most node at a point of the canvas; components, instances and groups as a whole. */
  hitTest(x: number, y: number, scopeId: string = this.rootId): DesignNode | null {
    return nodeAtPoint(this, { x, y }, scopeId, { isDeep: false, tolerance: 0 });
  }

  /** The deepest node. `tolerance` is how far the point may miss shapes and groups. */
  hitTestDeep(x: number, y: number, scopeId: string = this.rootId, tolerance = 0): DesignNode | null {
    return nodeAtPoint(this, { x, y }, scopeId, { isDeep: true, tolerance });
  }

  /** The node that a click selects; in what is selected already, clicks reach one level deeper. */
  hitTestSelectable(
    x: number,
    y: number,
    scopeId: string,
    selectedIds: Iterable<string>,
    tolerance = 0,
  ): DesignNode | null {
    return selectableAtPoint(this, { x, y }, scopeId, selectedIds, tolerance);
  }

  /** The open container whose free area lies at the point. */
  hitTestOpenContainer(x: number, y: number, scopeId: string = this.rootId): DesignNode | null {
    return openContainerAtPoint(this, { x, y }, scopeId);
  }

  isOpenContainer(id: string): boolean {
    const node = this.nodes.get(id);
    return node !== undefined && isOpenContainer(this, node);
  }

  isPointInNode(id: string, x: number, y: number): boolean {
    const node = this.nodes.get(id);
    return node !== undefined && holds(node, fromCanvas(this, node, { x, y }));
  }

  /** The container that takes what is dropped at the point. */
  hitTestDropTarget(
    x: number,
    y: number,
    excludedIds: ReadonlySet<string>,
    scopeId: string = this.rootId,
    options: DropTargetOptions = {},
  ): DesignNode | null {
    return dropTargetAtPoint(this, { x, y }, excludedIds, scopeId, options);
  }
}
