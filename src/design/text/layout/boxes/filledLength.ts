import type { DesignNode, SceneGraph } from '#design/scene';
import { visibleFlowChildren } from './flowChildren';
import { hugsMainSide } from './hugging';
import { gapsBetween, mainSide, paddingsAlong } from './sides';

/** How long each layer gets that fills a row or column in its direction. One that hugs them leaves them as they are. */
export function filledLength(graph: SceneGraph, frame: DesignNode): number {
  if (hugsMainSide(graph, frame)) return Number.POSITIVE_INFINITY;
  const side = mainSide(frame);
  const children = visibleFlowChildren(graph, frame);
  const others = children.filter(({ layoutGrow }) => !(layoutGrow > 0));
  const taken = others.reduce((sum, child) => sum + child[side], 0);
  const room = frame[side] - paddingsAlong(frame, side) - gapsBetween(frame, children.length) - taken;
  return room / (children.length - others.length);
}
