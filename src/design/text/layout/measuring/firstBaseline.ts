import { type DesignNode, isRowOrColumn, type SceneGraph } from '#design/scene';
import { textTop } from '../../paragraph/textTop';
import { visibleFlowChildren } from '../boxes/flowChildren';
import { getTextMeasurer } from './textMeasurer';

/** How far below its top the first line in a layer stands; undefined where it has none, and stands on its lower edge. */
export function firstBaseline(graph: SceneGraph, node: DesignNode): number | undefined {
  if (node.type === 'TEXT') return textBaseline(node);
  const first = isRowOrColumn(node) ? visibleFlowChildren(graph, node).at(0) : undefined;
  return first && first.y + (firstBaseline(graph, first) ?? first.height);
}

/** The letters of a file know it best, if there are any in the first line. */
function textBaseline(text: DesignNode): number | undefined {
  const letter = /^\s*\n/.test(text.text) ? undefined : text.derivedTextGlyphs?.at(0);
  if (letter) return letter.y;
  const isFitted = text.textAutoResize === 'WIDTH_AND_HEIGHT' || text.textAutoResize === 'HEIGHT';
  const size = getTextMeasurer()?.(text, text.textAutoResize === 'WIDTH_AND_HEIGHT' ? undefined : text.width);
  return size?.baseline === undefined || isFitted ? size?.baseline : size.baseline + textTop(text, size.height);
}
