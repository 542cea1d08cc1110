import type { DesignNode, SceneGraph } from '#design/scene';
import { typeDisplayName } from '../shapes/layerNames';

/** A text is called by its first line, until somebody gives it a name. In components the names stay: by them the layers of one variant are found in another. */
export function nameAfterText(graph: SceneGraph, node: DesignNode, textBefore: string): void {
  const { id, type, name, text, autoRename } = node;
  const isUnnamed = name === typeDisplayName(type) || name === firstLine(textBefore);
  const newName = firstLine(text);
  if (!autoRename || !isUnnamed || !newName || newName === name) return;
  if (graph.closest(id, (around) => around.type === 'COMPONENT' || around.type === 'INSTANCE')) return;
  graph.updateNode(id, { name: newName });
}

function firstLine(text: string): string {
  return text
    .trim()
    .split(/[\n\u2028]/, 1)[0]
    .trim()
    .slice(0, 100);
}
