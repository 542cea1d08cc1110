import { type Matrix, Matrix2D } from '#basics';
import {
  cloneSceneGraph,
  containerWorldMatrix,
  type DesignNode,
  getAxisAlignedWorldBounds,
  getLocalMatrix,
  imagesOf,
  pastedPageName,
  type Rect,
  SceneGraph,
  type Variable,
} from '#design/scene';
import { resolveLayoutDirection } from '#design/text';
import { fromBottomUp, outermostNodes } from '../structure/containers';
import { type GivenSizing, sizingIn } from '../structure/givenSizing';
import { keepGivenSizes, sizesUnlikeComponents } from '../structure/keepGivenSizes';
import { copyTreeWithIds } from './copyTreeWithIds';

/** Copied layers as they were when they were copied, with all that they lean on. */
export interface ClipboardSnapshot {
  /** The document that they were copied from. Ids don't tell documents apart: those of files all begin alike. */
  readonly source: WeakRef<SceneGraph>;
  /** A little document: the layers on its page, and what they need on a hidden one. All ids are those of the source. */
  readonly graph: SceneGraph;
  readonly roots: readonly CopiedRoot[];
  /** What was selected in the source, if it was copied here. */
  readonly selectedIds: readonly string[];
  readonly dependencyPageId: string;
}

export interface CopiedRoot {
  readonly id: string;
  /** What it lay in, maybe in another design. */
  readonly homeId: string | null;
  /** From the layer to the canvas. */
  readonly matrix: Matrix;
  /** The frame that it lay in, which the page isn't. */
  readonly parent: { readonly id: string; readonly box: Rect } | null;
  /** In the auto layout that it lay in. */
  readonly sizing: GivenSizing | undefined;
}

export function createCopySnapshot(graph: SceneGraph, nodes: readonly DesignNode[]): ClipboardSnapshot {
  const chosen = fromBottomUp(graph, outermostNodes(graph, nodes));
  // What lies in a component or an instance stands alone as a copy, and can be there once more with its component.
  const whole = chosen.some((node) => isPart(graph, node)) ? cloneSceneGraph(graph) : graph;
  const roots = chosen.map((node) =>
    isPart(graph, node) ? (whole.cloneTree(node.id, graph.pageOf(node.id) ?? graph.rootId) ?? node) : node,
  );
  // Its pages have the numbers that other programs give theirs.
  let count = 0;
  const copied = new SceneGraph(() => `0:${count++}`);
  copied.documentColorSpace = graph.documentColorSpace;
  const [page] = copied.getPages();
  const dependencies = copied.addPage(pastedPageName);
  copied.updateNode(dependencies.id, { internalOnly: true });

  copied.preserveSourceMetadataDuring(() => {
    for (const root of roots) copyTreeWithIds(whole, root.id, copied, page.id);
    for (const component of missingComponents()) copyTreeWithIds(graph, component.id, copied, dependencies.id);
    for (const style of usedStyles())
      if (!copied.getNode(style.id)) copyTreeWithIds(graph, style.id, copied, dependencies.id);
    // The auto layout that had given them their sizes doesn't come along, nor does the frame that says from which side they are read.
    keepGivenSizes(copied, sizesUnlikeComponents(copied, copied.getChildren(page.id)));
    for (const root of roots)
      if (resolveLayoutDirection(whole, root) === 'RTL') copied.updateNode(root.id, { layoutDirection: 'RTL' });
  });
  copyVariables();
  for (const node of copied.getAllNodes())
    for (const hash of imagesOf(node)) {
      const bytes = whole.images.get(hash);
      if (bytes) copied.images.set(hash, new Uint8Array(bytes));
    }
  return {
    source: new WeakRef(graph),
    graph: copied,
    roots: chosen.map((node, k) => ({ ...copiedRoot(graph, node, graph.parentOf(node)), id: roots[k].id })),
    selectedIds: nodes.map(({ id }) => id),
    dependencyPageId: dependencies.id,
  };

  /** The components of copied instances, with those of the instances in them. Variants come with all others of their set. */
  function* missingComponents(): Generator<DesignNode> {
    // More of them come while this goes on.
    for (const node of copied.nodes.values())
      for (const id of componentsOf(node)) {
        const component = graph.getNode(id);
        if (component?.type !== 'COMPONENT' || copied.getNode(id)) continue;
        const set = graph.parentOf(component);
        const isWhole =
          set?.type === 'COMPONENT_SET' && !graph.flattenTree(set.id).some(({ node: each }) => copied.getNode(each.id));
        yield isWhole ? set : component;
      }
  }

  function usedStyles(): DesignNode[] {
    const used = new Set(
      [...copied.getAllNodes()].flatMap((node) => [
        node.fillStyleId,
        node.strokeStyleId,
        node.textStyleId,
        node.effectStyleId,
        node.gridStyleId,
        ...node.styleRuns.flatMap(({ style }) => [style.fillStyleId, style.textStyleId]),
      ]),
    );
    return [...graph.getAllNodes()].filter(
      ({ source, sharedStyleType }) => sharedStyleType && source.id && used.has(source.id),
    );
  }

  function copyVariables(): void {
    const take = (id: string | undefined) => {
      const variable = id ? graph.variables.get(id) : undefined;
      const collection = variable && graph.variableCollections.get(variable.collectionId);
      if (!variable || !collection || copied.variables.has(variable.id)) return;
      const known = copied.variableCollections.get(collection.id);
      if (!known) copied.addCollection({ ...structuredClone(collection), variableIds: [] });
      const mode = graph.activeMode.get(collection.id);
      if (mode) copied.setActiveMode(collection.id, mode);
      copied.addVariable(structuredClone(variable));
      for (const aliasId of aliasesOf(variable)) take(aliasId);
    };
    for (const node of copied.getAllNodes()) {
      for (const id of Object.values(node.boundVariables)) take(id);
      for (const { style } of node.styleRuns) for (const id of Object.values(style.boundVariables ?? {})) take(id);
    }
  }
}

function isPart(graph: SceneGraph, { type, parentId }: DesignNode): boolean {
  const isHolder = (around: DesignNode) => ['COMPONENT', 'COMPONENT_SET', 'INSTANCE'].includes(around.type);
  return type !== 'COMPONENT' && graph.closest(parentId ?? '', isHolder) !== undefined;
}

/** Which components a node shows, or offers at first. */
function componentsOf({ type, componentId, componentPropertyDefinitions }: DesignNode): readonly string[] {
  const offered = componentPropertyDefinitions.filter((definition) => definition.type === 'INSTANCE_SWAP');
  return [...(type === 'INSTANCE' && componentId ? [componentId] : []), ...offered.map((each) => each.defaultValue)];
}

/** Where a layer was seen that lay in a container of the design. */
export function copiedRoot(graph: SceneGraph, node: DesignNode, parent: DesignNode | undefined): CopiedRoot {
  const isFrame = parent && parent.type !== 'CANVAS' && parent.id !== graph.rootId;
  return {
    id: node.id,
    homeId: node.parentId,
    matrix: Matrix2D.multiply(containerWorldMatrix(parent, graph), getLocalMatrix(node)),
    parent: isFrame ? { id: parent.id, box: getAxisAlignedWorldBounds(parent, graph) } : null,
    sizing: sizingIn(graph, parent, node),
  };
}

function aliasesOf({ valuesByMode }: Variable): string[] {
  return Object.values(valuesByMode).flatMap((value) =>
    typeof value === 'object' && 'aliasId' in value ? value.aliasId : [],
  );
}
