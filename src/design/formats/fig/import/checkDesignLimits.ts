import { type DesignNode, designLimits, forEachOverride, type SceneGraph } from '#design/scene';
import { knownDocumentSize } from '../container/documentSizes';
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

/**
 * Throws when a file has no room for what it says of layers and variables: of each layer outside of instances, and of each one in them that was
 * changed there.
 */
export function checkRecordCount(graph: SceneGraph): void {
  const { nodes, variables, variableCollections } = graph;
  const others = variables.size + variableCollections.size + Number(lacksHiddenPage(graph));
  if (nodes.size + others <= designLimits.records) return;
  const changed = new Set<string>();
  for (const { instanceOverrides } of nodes.values()) forEachOverride(instanceOverrides, (id) => changed.add(id));
  const isInInstance = ({ parentId }: DesignNode) => graph.closest(parentId ?? '', ({ type }) => type === 'INSTANCE');
  const said = Array.from(nodes.values()).filter((node) => changed.has(node.id) || !isInInstance(node));
  if (said.length + others > designLimits.records)
    throw new Error('В дизайне больше 10 000 слоёв и переменных. Разделите его на несколько файлов.');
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
  const bytes = pictures.reduce((sum, { length }) => sum + length + bytesBesidePicture, knownDocumentSize(graph));
  const [size, most] = [bytes, designLimits.fileBytes].map((count) => Math.ceil(count / 1024 ** 2));
  if (size > most)
    throw new Error(
      `Дизайн занял бы ${size} МБ, а может занимать до 16 МБ. Уменьшите картинки или вынесите часть в другой дизайн.`,
    );
}

/** What an archive says about each of its files, with a name as long as that of a picture. */
const bytesBesidePicture = 200;
