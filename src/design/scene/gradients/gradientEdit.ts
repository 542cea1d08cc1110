/*
 * Turns a reference to a gradient being edited, made of node id, paint list and index, into the
 * gradient itself and into what is drawn over its node. The reference holds no objects, so it is
 * looked up in the graph on each call and may by then lead nowhere, which gives null.
 */
import { type CanvasView, getNodeSpace, type RotationPreview } from '../geometry/getNodeSpace';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignTree } from '../nodes/DesignTree';
import type { AffineTransform, Paint } from '../paints/Paint';
import { type GradientOverlay, gradientOverlay } from './gradientOverlay';
import { type GradientType, isGradientPaintType } from './gradientTransforms';

/** Which gradient is open for editing. */
export interface GradientEdit {
  readonly nodeId: string;
  readonly paint: 'fills' | 'strokes';
  readonly index: number;
  readonly stop?: number | null;
}

/**
 * `type` and `transform` come from `paint`, already checked, so users of a target needn't test for
 * a missing transform or another kind of paint.
 */
export interface GradientEditTarget {
  readonly node: DesignNode;
  readonly paint: Paint;
  readonly type: GradientType;
  readonly transform: AffineTransform;
}

/** null when there is no such gradient any more. */
export function getGradientEditTarget(
  graph: DesignTree,
  edit: GradientEdit | null | undefined,
): GradientEditTarget | null {
  if (!edit) return null;
  const node = graph.nodes.get(edit.nodeId);
  // A missing node ends the whole chain here, and an index past the end of the list gives
  // undefined.
  const paint = node?.[edit.paint][edit.index];
  if (!node || !paint?.gradientTransform || !isGradientPaintType(paint.type)) return null;
  return { node, paint, type: paint.type, transform: paint.gradientTransform };
}

export function gradientOverlayForEdit(
  graph: DesignTree,
  edit: GradientEdit | null | undefined,
  view: CanvasView,
  rotationPreview: RotationPreview | null = null,
): GradientOverlay | null {
  const target = getGradientEditTarget(graph, edit);
  if (!target) return null;
  const { node, paint, type, transform } = target;
  const space = getNodeSpace(graph, rotationPreview);
  // Handles are computed in the node's own coordinates, and the callback then takes each point to
  // the screen.
  return gradientOverlay(type, transform, paint.gradientStops ?? [], node.width, node.height, (point) =>
    space.toScreen(node, point, view),
  );
}
