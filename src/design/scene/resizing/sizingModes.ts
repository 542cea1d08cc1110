import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';

/** By its parent, by its content, or by its own width and height. */
export type SizingMode = 'FILL' | 'HUG' | 'FIXED';

export type LayoutAxis = 'HORIZONTAL' | 'VERTICAL';

/** What gives the node its size along the axis. */
export function getSizingMode(graph: NodeGraph, node: DesignNode, axis: LayoutAxis): SizingMode {
  return sizingModeWithParent(graph.parentOf(node), node, axis);
}

export function sizingModeWithParent(
  parent: DesignNode | null | undefined,
  node: DesignNode,
  axis: LayoutAxis,
): SizingMode {
  const layoutParent = layoutParentOf(parent, node);
  if (layoutParent && fills(layoutParent, node, axis)) return 'FILL';
  return hugs(node, axis) && (layoutParent || hasAutoLayout(node)) ? 'HUG' : 'FIXED';
}

/** Why the node has no sizing modes; null when it has. */
export function sizingModeBlocker(graph: NodeGraph, node: DesignNode): string | null {
  return hasAutoLayout(node) || hasAutoLayout(graph.parentOf(node))
    ? null
    : 'node must be an auto-layout frame or a child of an auto-layout frame';
}

/** What makes the node keep the size along the axis that the user gives it. */
export function resizeSizingChange(graph: NodeGraph, node: DesignNode, axis: LayoutAxis): NodeChanges {
  if (sizingModeBlocker(graph, node)) return {};
  const parent = layoutParentOf(graph.parentOf(node), node);
  return { ...(parent && unfilled(parent, node, axis)), ...unhugged(graph, node, axis) };
}

/** The same where no auto layout has a say: there, too, a text breaks its lines in the width that it is given, and keeps a height. */
export function givenSizeChange(graph: NodeGraph, node: DesignNode, axis: LayoutAxis): NodeChanges {
  if (node.type !== 'TEXT' || !sizingModeBlocker(graph, node)) return resizeSizingChange(graph, node, axis);
  const isFixed = node.textAutoResize === 'NONE' || node.textAutoResize === 'TRUNCATE';
  return isFixed ? {} : { textAutoResize: axis === 'HORIZONTAL' ? 'HEIGHT' : 'NONE' };
}

/** What makes the node take its size along the axis from elsewhere. */
export function sizingModeChange(graph: NodeGraph, node: DesignNode, axis: LayoutAxis, mode: SizingMode): NodeChanges {
  if (mode === 'FIXED') return resizeSizingChange(graph, node, axis);
  const parent = layoutParentOf(graph.parentOf(node), node);
  if (mode === 'HUG') return { ...(parent && unfilled(parent, node, axis)), ...hugged(node, axis) };
  if (!parent) return {};
  const fill: NodeChanges = axis === primaryAxis(parent) ? { layoutGrow: 1 } : { layoutAlignSelf: 'STRETCH' };
  // A frame can fill and hug: its content still counts for those around that hug it.
  return { ...(node.type === 'TEXT' && unhugged(graph, node, axis)), ...fill };
}

/** The sizing modes that a node in an auto layout can have. */
export function possibleSizingModes(node: DesignNode): SizingMode[] {
  return node.type === 'TEXT' || hasAutoLayout(node) ? ['FIXED', 'HUG', 'FILL'] : ['FIXED', 'FILL'];
}

function hugged(node: DesignNode, axis: LayoutAxis): NodeChanges {
  if (node.type !== 'TEXT') return { [axis === primaryAxis(node) ? 'primaryAxisSizing' : 'counterAxisSizing']: 'HUG' };
  const keepsWidth = axis === 'VERTICAL' && node.textAutoResize !== 'WIDTH_AND_HEIGHT';
  return { textAutoResize: keepsWidth ? 'HEIGHT' : 'WIDTH_AND_HEIGHT' };
}

function unfilled(parent: DesignNode, node: DesignNode, axis: LayoutAxis): NodeChanges {
  if (!fills(parent, node, axis)) return {};
  if (axis === primaryAxis(parent)) return { layoutGrow: 0 };
  return { layoutAlignSelf: parent.layoutMode !== 'GRID' && parent.counterAxisAlign === 'STRETCH' ? 'MIN' : 'AUTO' };
}

function unhugged(graph: NodeGraph, node: DesignNode, axis: LayoutAxis): NodeChanges {
  if (node.type === 'TEXT') {
    const keepsHeight = axis === 'HORIZONTAL' && getSizingMode(graph, node, 'VERTICAL') === 'HUG';
    const isFixed = node.textAutoResize === 'NONE' || node.textAutoResize === 'TRUNCATE';
    if (keepsHeight ? node.textAutoResize === 'HEIGHT' : isFixed) return {};
    return { textAutoResize: keepsHeight ? 'HEIGHT' : 'NONE' };
  }
  const field = axis === primaryAxis(node) ? 'primaryAxisSizing' : 'counterAxisSizing';
  return hasAutoLayout(node) && node[field] !== 'FIXED' ? { [field]: 'FIXED' } : {};
}

/** Whether the auto layout around the node says where it lies. */
export function isPlacedByLayout(graph: NodeGraph, node: DesignNode): boolean {
  return layoutParentOf(graph.parentOf(node), node) !== null;
}

function layoutParentOf(parent: DesignNode | null | undefined, node: DesignNode): DesignNode | null {
  return parent && hasAutoLayout(parent) && node.layoutPositioning !== 'ABSOLUTE' ? parent : null;
}

function fills(parent: DesignNode, { layoutGrow, layoutAlignSelf }: DesignNode, axis: LayoutAxis): boolean {
  if (axis === primaryAxis(parent)) return layoutGrow > 0;
  if (layoutAlignSelf !== 'AUTO') return layoutAlignSelf === 'STRETCH';
  return parent.layoutMode !== 'GRID' && parent.counterAxisAlign === 'STRETCH';
}

function hugs(node: DesignNode, axis: LayoutAxis): boolean {
  if (node.type === 'TEXT') {
    return node.textAutoResize === 'WIDTH_AND_HEIGHT' || (node.textAutoResize === 'HEIGHT' && axis === 'VERTICAL');
  }
  const sizing = axis === primaryAxis(node) ? node.primaryAxisSizing : node.counterAxisSizing;
  return hasAutoLayout(node) && sizing === 'HUG';
}

function hasAutoLayout(node: DesignNode | null | undefined): boolean {
  return node !== null && node !== undefined && node.layoutMode !== 'NONE';
}

/** Grids are neither. */
export function isRowOrColumn({ layoutMode }: Pick<DesignNode, 'layoutMode'>): boolean {
  return layoutMode === 'HORIZONTAL' || layoutMode === 'VERTICAL';
}

function primaryAxis({ layoutMode }: DesignNode): LayoutAxis {
  return layoutMode === 'VERTICAL' ? 'VERTICAL' : 'HORIZONTAL';
}
