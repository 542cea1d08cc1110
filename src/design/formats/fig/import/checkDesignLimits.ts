import { type DesignNode, designLimits, type SceneGraph } from '#design/scene';
import { validateImageBudget } from '../images/imageLimits';
import { usedImages } from '../images/usedImages';
import { lacksHiddenPage } from '../writing/document/buildCanvasEntries';

/** Throws which limit a design breaks. What passes can be edited on every device, and saved. */
export function checkDesignLimits(graph: SceneGraph): void {
  validateImageBudget(usedImages(graph).values());
  checkLayerCount(graph);
  if (!graph.getNode(graph.rootId) || !graph.getPages().length) throw new Error('В дизайне нет страниц.');
  checkLayers(graph, graph.getAllNodes());
}

export function checkLayerCount(graph: SceneGraph): void {
  const room = designLimits.layers - graph.nodes.size;
  if (room < 0 || (room === 0 && lacksHiddenPage(graph)))
    throw new Error('В дизайне больше 10 000 слоёв. Разделите его на несколько файлов.');
}

/** Throws what is wrong with some layers of a design. */
export function checkLayers(graph: SceneGraph, nodes: Iterable<DesignNode>): void {
  for (const node of nodes) {
    if (!numberFields.every((field) => Number.isFinite(node[field])))
      throw new Error('В дизайне есть некорректные координаты.');
    if (node.childIds.length > designLimits.layers) throw new Error('В дизайне слишком много дочерних слоёв.');
    if (Math.max(...[node.fills, node.strokes, node.effects].map(({ length }) => length)) > designLimits.looks)
      throw new Error('У слоя может быть до 50 заливок, 50 обводок и 50 эффектов.');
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

/** Throws when an open design has more pictures than its file can hold. */
export function checkPictures(graph: SceneGraph): void {
  const pictures = [...usedImages(graph).values()];
  validateImageBudget(pictures);
  if (pictures.length > designLimits.pictures)
    throw new Error('В дизайне больше 2045 разных картинок. Разделите его на несколько файлов.');
}
