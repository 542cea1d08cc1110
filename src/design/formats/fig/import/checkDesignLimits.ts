import { type DesignNode, designLimits, type SceneGraph } from '#design/scene';
import { validateImageBudget } from '../images/imageLimits';
import { usedImages } from '../images/usedImages';

/** Throws which limit a design breaks. What passes can be edited on every device, and saved. */
export function checkDesignLimits(graph: SceneGraph): void {
  validateImageBudget(usedImages(graph).values());
  if (graph.nodes.size > designLimits.layers)
    throw new Error('В дизайне больше 10 000 слоёв. Разделите его на несколько файлов.');
  if (!graph.getNode(graph.rootId) || !graph.getPages().length) throw new Error('В дизайне нет страниц.');
  for (const node of graph.getAllNodes()) {
    if (!numberFields.every((field) => Number.isFinite(node[field])))
      throw new Error('В дизайне есть некорректные координаты.');
    if (node.childIds.length > designLimits.layers) throw new Error('В дизайне слишком много дочерних слоёв.');
    checkAncestors(graph, node);
  }
}

const numberFields = ['x', 'y', 'width', 'height', 'rotation', 'opacity'] as const;

/** Also ends where nodes hold each other. */
function checkAncestors(graph: SceneGraph, { parentId }: DesignNode): void {
  let id = parentId;
  for (let count = 1; id !== null; count++) {
    if (count > designLimits.depth) throw new Error('Вложенность дизайна превышает 64 уровня.');
    const parent = graph.getNode(id);
    if (!parent) throw new Error('В дизайне нарушена иерархия слоёв.');
    id = parent.parentId;
  }
}
