import type { DesignNode, SceneGraph } from '#design/scene';
import { validateImageBudget } from '../images/imageLimits';

/** Throws which limit a design breaks. What passes can be edited on every device, and saved. */
export function checkDesignLimits(graph: SceneGraph): void {
  validateImageBudget(graph.images.values());
  if (graph.nodes.size > mostNodes)
    throw new Error('В дизайне больше 10 000 слоёв. Разделите его на несколько файлов.');
  if (!graph.getNode(graph.rootId) || !graph.getPages().length) throw new Error('В дизайне нет страниц.');
  for (const node of graph.getAllNodes()) {
    if (!numberFields.every((field) => Number.isFinite(node[field])))
      throw new Error('В дизайне есть некорректные координаты.');
    if (node.childIds.length > mostNodes) throw new Error('В дизайне слишком много дочерних слоёв.');
    checkAncestors(graph, node);
  }
}

const mostNodes = 10_000;
const mostAncestors = 64;
const numberFields = ['x', 'y', 'width', 'height', 'rotation', 'opacity'] as const;

/** Also ends where nodes hold each other. */
function checkAncestors(graph: SceneGraph, { parentId }: DesignNode): void {
  let id = parentId;
  for (let count = 1; id !== null; count++) {
    if (count > mostAncestors) throw new Error('Вложенность дизайна превышает 64 уровня.');
    const parent = graph.getNode(id);
    if (!parent) throw new Error('В дизайне нарушена иерархия слоёв.');
    id = parent.parentId;
  }
}
