import { type DesignNode, isRowOrColumn, type SceneGraph } from '#design/scene';
import { ownSizing } from '../boxes/sides';
import { trustsDerivedLayout } from './trustsDerivedLayout';

/** Whether a row or column is as large as its design file says it became around its children. */
export function hasImportedHug(graph: SceneGraph, frame: DesignNode): boolean {
  const { derivedLayout } = frame;
  if (!derivedLayout || frame.layoutGrow > 0 || !isRowOrColumn(frame)) return false;
  const isHugged = ownSizing(frame, 'width') === 'HUG' || ownSizing(frame, 'height') === 'HUG';
  return isHugged && trustsDerivedLayout(graph, frame);
}
