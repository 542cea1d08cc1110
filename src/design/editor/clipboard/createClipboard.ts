import { decodeFigClipboard, decodeLayerPayload, encodeFigClipboard, withVariableKeys } from '#design/formats';
import { exportTextShaping } from '#design/render';
import {
  applyTransfer,
  boundsInNodeSpace,
  CONTAINER_NODE_TYPES,
  cloneSceneGraph,
  type DesignNode,
  findSafeInsertParent,
  joinKnownResources,
  keyStyles,
  type Point,
  planTransfer,
  restoreLostComponents,
  type SceneGraph,
} from '#design/scene';
import { applyVariablesWithLayout } from '#design/text';
import { becomesInstance } from '../components/becomesInstance';
import type { Variants } from '../components/createVariants';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable, isOutsideLockedPart } from '../guards/ensureInstancePartsEditable';
import { componentHolder, holdsComponent } from '../structure/containers';
import { settleMasks } from '../structure/groupMasks';
import { forgetFilling, keepInSight, settleSizing, takeOverSizing } from '../structure/takeOverSizing';
import { loadLayerFonts } from '../text/loadLayerFonts';
import type { Viewport } from '../view/createViewport';
import { copyFromSameDocument } from './copyFromSameDocument';
import { type ClipboardSnapshot, copiedRoot, createCopySnapshot } from './createCopySnapshot';
import { fetchMissingImages } from './fetchMissingImages';
import { neededComponents } from './neededComponents';
import { placeOfCopies } from './placeOfCopies';
import { bringIntoView, centerOn, followCopies, keepCanvasPlaces, placeForeign, placePasted } from './placePasted';
import { releaseMissingReferences } from './releaseMissingReferences';
import { replaceableLayers, replaceLayers } from './replaceLayers';
import { wayBeside } from './wayBeside';

export interface PasteOptions {
  /** What is pasted takes the place of what is selected. */
  readonly replaceSelection?: boolean;
}

export interface CopiedLayers {
  /** For other design programs. */
  readonly html: string;
  /** What texts say, and the names of other layers. */
  readonly plainText: string;
  readonly snapshot?: ClipboardSnapshot;
}

/** Copied layers, or the HTML that brings them. */
type Copy = ClipboardSnapshot | string;

interface Neighbours extends Pick<Viewport, 'keepNodesInView'>, Pick<Variants, 'settleVariants'> {
  /** The container itself, or the nearest one around it that takes layers. */
  acceptingParent(id: string): string;
}

/** Takes layers along: within a design, to another one, and to and from other design programs. */
export function createClipboard(context: EditorContext, neighbours: Neighbours) {
  const { acceptingParent } = neighbours;
  const { selectedNodes, recordStep, setSelectedIds, requestRender } = context;
  /** What came of the last copy that was pasted. */
  let lastPaste: { readonly copy: Copy; readonly ids: readonly string[] } | undefined;

  /** Where new layers come. */
  function getInsertionParent(): string {
    const { graph, state } = context;
    const [node, ...others] = selectedNodes();
    const single = others.length ? undefined : node;
    const isHolder = single && CONTAINER_NODE_TYPES.has(single.type) && single.type !== 'CANVAS';
    const nearest = isHolder ? single.id : single?.parentId;
    const entered =
      state.enteredContainerId && graph.getNode(state.enteredContainerId) ? state.enteredContainerId : null;
    return acceptingParent(entered ?? nearest ?? state.currentPageId);
  }

  /** The selected layers, while they are those that were copied or their last copy. `copied`: the layers as they came along. */
  function selectedOf(copy: Copy, copied: readonly DesignNode[]): readonly DesignNode[] {
    const nodes = selectedNodes();
    const isSelected = (ids: readonly string[]) =>
      ids.length === nodes.length && nodes.every(({ id }) => ids.includes(id));
    const isCopied =
      typeof copy === 'object' && copy.source.deref() === context.graph
        ? isSelected(copy.selectedIds)
        : copied.length === nodes.length && nodes.every((node) => copied.some((each) => isSameInFile(node, each)));
    return isCopied || (lastPaste?.copy === copy && isSelected(lastPaste.ids)) ? nodes : [];
  }

  /**
   * Puts copies right above what they are copies of, as duplicates lie. Where frames of a page would cover that, or lie exactly over others and look as if
   * nothing had come, all go beside it together.
   */
  function besideOriginals(selected: readonly DesignNode[], parentId: string): (ids: readonly string[]) => void {
    const { graph } = context;
    const originals = selected.filter((node) => node.parentId === parentId);
    const index = placeOfCopies(graph.getChildren(parentId), originals);
    const boxOf = (nodes: readonly DesignNode[]) => boundsInNodeSpace(nodes, parentId, graph);
    const placeBeside = (nodes: readonly DesignNode[]) => {
      const way = nodes.length && wayBeside(graph, nodes);
      return way ? { x: boxOf(nodes).x + way, y: boxOf(nodes).y } : null;
    };
    const place = placeBeside(originals);
    return (ids) => {
      const copies = graph.getNodes(ids);
      const free = originals.length === ids.length ? place : liesOverOther(graph, copies) && placeBeside(copies);
      const { x, y } = boxOf(copies);
      if (free)
        for (const node of copies) graph.updateNode(node.id, { x: node.x + free.x - x, y: node.y + free.y - y });
      if (originals.length) for (const [k, id] of ids.entries()) graph.insertChildAt(id, parentId, index + k);
    };
  }

  /**
   * What is pasted at a point belongs to what is seen there: a frame elsewhere would cut it off. Otherwise it goes into what is selected, but beside
   * what it is a copy of.
   */
  function containerFor([sibling]: readonly DesignNode[], point?: Point): string {
    const { graph, state } = context;
    if (!point) return sibling?.parentId ? acceptingParent(sibling.parentId) : getInsertionParent();
    const found = graph.hitTestDropTarget(point.x, point.y, new Set(), state.currentPageId);
    return acceptingParent(found?.id ?? state.currentPageId);
  }

  /** The frame that all copied layers came from, as long as nothing else is chosen. */
  function returningTo({ roots }: ClipboardSnapshot): string | null {
    const { graph, state } = context;
    const sources = new Set(roots.map(({ parent }) => parent?.id ?? null));
    const [id] = sources;
    const isFree = sources.size === 1 && !state.selectedIds.size && !state.enteredContainerId;
    const isThere =
      id && graph.getNode(id) && graph.pageOf(id) === state.currentPageId && isOutsideLockedPart(context, id);
    return id && isFree && isThere ? id : null;
  }

  function transfer(copied: SceneGraph, rootIds: readonly string[], parentId: string): string[] {
    const { graph } = context;
    const source = withVariableKeys(restoreLostComponents(copied, { alsoEmpty: true }));
    keyStyles(source);
    for (const hash of source.images.keys()) {
      const known = graph.images.get(hash);
      // The open design's pictures stay as they are.
      if (known) source.images.set(hash, known);
    }
    releaseMissingReferences(source);
    const hidden = source.getPages(true).filter(({ internalOnly, childIds }) => internalOnly && childIds.length > 0);
    const dependencyPageIds = hidden.map(({ id }) => id);
    const plan = planTransfer({ source, target: graph, parentId, rootIds, dependencyPageIds });
    applyTransfer(graph, plan);
    joinKnownResources(graph, plan, () =>
      applyVariablesWithLayout(graph, { subtrees: [...plan.rootIds, ...plan.dependencyPageIds] }),
    );
    return [...plan.rootIds];
  }

  /** One step that makes layers, which are selected and shown then. Answers whether there were any. */
  function paste(copy: Copy, makeLayers: () => readonly string[]): boolean {
    const ids = recordStep('Paste', () => {
      const made = makeLayers();
      neighbours.settleVariants(made);
      if (made.length) setSelectedIds(new Set(made));
      return made;
    });
    if (!ids.length) return false;
    lastPaste = { copy, ids };
    followCopies(context, neighbours, ids);
    requestRender();
    void loadFontsForNodes(ids);
    return true;
  }

  /** For texts that are new here. Answers with the fonts that can't be had. */
  const loadFontsForNodes = (ids: readonly string[]) => loadLayerFonts(context, ids);

  /** At the point, or where the layers were seen, if that is in view. */
  function pasteLayers(
    snapshot: ClipboardSnapshot,
    copy: Copy,
    point?: Point,
    { replaceSelection }: PasteOptions = {},
  ): void {
    const { graph } = context;
    const old = replaceSelection ? replaceableLayers(context) : [];
    const returning = point || old.length ? null : returningTo(snapshot);
    const rootIds = snapshot.roots.map(({ id }) => id);
    const originals = selectedOf(copy, snapshot.graph.getNodes(rootIds));
    const requested = old[0]?.parentId ?? returning ?? containerFor(originals, point);
    const isSame = snapshot.source.deref() === graph;
    const showsAgain = (id: string) => isSame && becomesInstance(graph, id, requested);
    const componentIds = isSame ? [...neededComponents(snapshot), ...rootIds.filter(showsAgain)] : [];
    const hasComponent = rootIds.some((id) => !showsAgain(id) && holdsComponent(snapshot.graph, id));
    const holder = hasComponent ? componentHolder(graph, requested) : requested;
    const parentId = findSafeInsertParent(graph, holder, componentIds);
    const putBeside = besideOriginals(originals, parentId);
    paste(copy, () => {
      if (!ensureInstancePartsEditable(context, [parentId])) return [];
      const { roots } = snapshot;
      const ids = isSame
        ? copyFromSameDocument(context, snapshot, parentId)
        : transfer(cloneSceneGraph(snapshot.graph), rootIds, parentId);
      for (const [k, node] of graph.getNodes(ids).entries()) settleSizing(graph, node, roots[k].sizing);
      keepInSight(graph, graph.getNodes(ids));
      keepCanvasPlaces(context, ids, roots);
      if (old.length) replaceLayers(context, ids, old);
      else if (point) centerOn(context, ids, point);
      else if (returning === parentId) {
        if (bringIntoView(context, ids)) for (const id of ids) graph.reparentNode(id, context.state.currentPageId);
        else putBeside(ids);
      } else {
        placePasted(context, ids, roots, parentId, requested);
        putBeside(ids);
      }
      const [holderId] = graph.getNodes(ids).map((node) => node.parentId);
      const homes = roots.map(({ homeId }) => homeId);
      const isBack = isSame && homes.every((id) => id === holderId);
      return old.length || isBack ? ids : settleMasks(context, ids, homes);
    });
  }

  /** Layers that a related editor copied, as if they had been copied here. */
  function snapshotOf(html: string): ClipboardSnapshot | null {
    const payload = decodeLayerPayload(html);
    if (!payload) return null;
    const { graph, rootIds, dependencyPageIds, parentIds } = payload;
    const roots = graph.getNodes(rootIds).map((root, k) => ({
      ...copiedRoot(context.graph, root, context.graph.getNode(parentIds[k] ?? '')),
      homeId: parentIds[k],
    }));
    return { source: new WeakRef(graph), graph, roots, selectedIds: [], dependencyPageId: dependencyPageIds[0] ?? '' };
  }

  /** The selected layers as they are now. */
  function copySelected(): ClipboardSnapshot | undefined {
    const nodes = selectedNodes();
    return nodes.length ? createCopySnapshot(context.graph, nodes) : undefined;
  }

  async function encodeCopy(snapshot: ClipboardSnapshot): Promise<CopiedLayers> {
    const roots = snapshot.graph.getNodes(snapshot.roots.map(({ id }) => id));
    const plainText = roots.map(({ type, name, text }) => (type === 'TEXT' ? text : name)).join('\n');
    const graph = standingAlone(snapshot);
    const sizing = roots.map(({ primaryAxisSizing, counterAxisSizing }, k) => {
      const given = snapshot.roots[k].sizing;
      return given ? { ...given, own: { primaryAxisSizing, counterAxisSizing } } : null;
    });
    const html = await encodeFigClipboard(graph, { sizing, runtime: await exportTextShaping(graph) });
    return { html, plainText, snapshot };
  }

  return {
    getInsertionParent,
    loadFontsForNodes,
    copySelected,
    encodeCopy,

    async prepareCopy(): Promise<CopiedLayers> {
      const snapshot = copySelected();
      return snapshot ? encodeCopy(snapshot) : { html: '', plainText: '' };
    },

    pasteSnapshot: (snapshot: ClipboardSnapshot, point?: Point, options?: PasteOptions) =>
      pasteLayers(snapshot, snapshot, point, options),

    /** What another design program copied. Answers whether there was anything. */
    pasteFromHTML(html: string, point?: Point, options: PasteOptions = {}): boolean {
      const { graph } = context;
      const snapshot = snapshotOf(html);
      if (snapshot) {
        pasteLayers(snapshot, html, point, options);
        return true;
      }
      const copied = decodeFigClipboard(html);
      const old = options.replaceSelection ? replaceableLayers(context) : [];
      if (!copied?.rootIds.length) return false;
      const originals = selectedOf(html, copied.graph.getNodes(copied.rootIds));
      const parentId = old[0]?.parentId ?? containerFor(originals, point);
      const putBeside = besideOriginals(originals, parentId);
      return paste(html, () => {
        if (!ensureInstancePartsEditable(context, [parentId])) return [];
        const ids = transfer(copied.graph, copied.rootIds, parentId);
        for (const [k, given] of copied.meta.sizing?.entries() ?? []) {
          const node = graph.getNode(ids[k]);
          if (node && given) graph.updateNode(node.id, given.own);
          if (node) settleSizing(graph, node, given ?? undefined);
        }
        keepInSight(graph, graph.getNodes(ids));
        if (old.length) replaceLayers(context, ids, old);
        else if (point) centerOn(context, ids, point);
        else {
          placeForeign(context, ids, parentId);
          putBeside(ids);
        }
        void fetchMissingImages(context, ids, copied.meta.fileKey);
        // Other programs don’t tell where they lay: a mask with others below it may have cut none of those above.
        return !old.length && graph.getNode(ids[0])?.isMask ? settleMasks(context, ids) : ids;
      });
    },
  };
}

/** Other programs can't tell what had given the layers their sizes. */
function standingAlone({ graph, roots }: ClipboardSnapshot): SceneGraph {
  const copied = cloneSceneGraph(graph);
  for (const { id, sizing } of roots)
    for (const node of copied.getNodes([id]))
      if (sizing) takeOverSizing(copied, node, sizing);
      else forgetFilling(copied, node);
  return copied;
}

/** Whether one of the layers lies exactly over another one that it looks like. */
function liesOverOther(graph: SceneGraph, nodes: readonly DesignNode[]): boolean {
  const boxOf = ({ type, x, y, width, height }: DesignNode) => [type, x, y, width, height].join();
  const own = new Set(nodes);
  const others = graph.getChildren(nodes[0]?.parentId ?? '').filter((node) => !own.has(node));
  const boxes = new Set(others.map(boxOf));
  return nodes.some((node) => boxes.has(boxOf(node)));
}

/** Whether a layer is the copied one, after its design was opened anew: its number in files is the same, which other designs have, too. */
function isSameInFile(node: DesignNode, copied: DesignNode): boolean {
  const fieldsOf = ({ id, source, type, name, width, height }: DesignNode) =>
    [source.id ?? id, type, name, width.toFixed(2), height.toFixed(2)].join();
  return fieldsOf(node) === fieldsOf(copied);
}
