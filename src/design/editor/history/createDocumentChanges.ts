/*
 * Records what happens to the graph between two moments so that it can be put on either side of
 * it, and rebuilds single pages from copies. A capture pairs the recorded change with the ids of
 * the pages it touched, and restoring uses these to decide whether selection and hover on the
 * current page still make sense. Snapshots record nothing: they copy a page's nodes and create
 * them anew. None of this adds to the undo history by itself.
 */
import { isDeepEqual } from '#basics';
import {
  type DesignNode,
  type GraphChange,
  NodeMetadataKeys,
  readEngineMetadata,
  recordGraphChange,
  restoreGraphChange,
  writeEngineMetadata,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';

/** What somebody did to the document, and on which pages. */
export interface DocumentChange extends GraphChange {
  readonly pageIds: readonly string[];
}

/** A page with all that was on it, parents first. */
export type PageSnapshot = ReadonlyMap<string, DesignNode>;

/** Whole documents there and back, for changes that no single command makes. */
export function createDocumentChanges(context: EditorContext) {
  const { store, setSelectedIds, requestRender } = context;

  function showRestored(pageIds: readonly string[]): void {
    const { graph, state } = context;
    graph.clearAbsPosCache();
    // Selected or hovered layers may be gone after a restore, so both are cleared, but only if the
    // page on screen was touched.
    if (pageIds.includes(state.currentPageId)) {
      setSelectedIds(new Set());
      store.setState({ hoveredNodeId: null });
    }
    requestRender();
  }

  return {
    /** The returned function ends the capture and tells what happened meanwhile. */
    captureDocumentChange(): () => DocumentChange {
      const { graph } = context;
      const finish = recordGraphChange(graph);
      const pages = new Set<string>();
      const notePage = ({ id }: DesignNode) => {
        const pageId = graph.pageOf(id);
        if (pageId) pages.add(pageId);
      };
      const stop = graph.observeNodeChanges({ before: notePage, created: notePage });
      return () => {
        stop();
        const change = finish();
        // A layer that moved to another page counts for the page where it ended up too. Deleted
        // ones have no `after` and are skipped.
        for (const { record, after } of change.nodes) if (after) notePage(record);
        return { ...change, pageIds: [...pages] };
      };
    },

    /** Comments stay as they are now: they are no part of the design. */
    restoreDocumentChange(change: DocumentChange, side: 'before' | 'after'): void {
      const { graph, state } = context;
      const commentsOf = () => readEngineMetadata(graph.getNode(graph.rootId)?.pluginData, NodeMetadataKeys.comments);
      // Read before the restore, which can overwrite the plugin data of the root where comments
      // lie.
      const comments = commentsOf();
      restoreGraphChange(graph, change, side);
      if (!isDeepEqual(commentsOf(), comments)) {
        const pluginData = graph.getNode(graph.rootId)?.pluginData ?? [];
        // Comments are written into the plugin data as restored, so other entries there keep the
        // side asked for.
        const kept = writeEngineMetadata(pluginData, NodeMetadataKeys.comments, comments);
        graph.restoreNodeProperties(graph.rootId, { pluginData: kept }, []);
      }
      const hasVariables = change.variables.records.length + change.collections.records.length > 0;
      // Variables can change how the current page looks without any of its layers being in the
      // change.
      showRestored([...new Set([...change.pageIds, ...(hasVariables ? [state.currentPageId] : [])])]);
    },

    snapshotPage(pageId: string = context.state.currentPageId): PageSnapshot {
      // The page comes first and parents precede children. Restoring relies on both.
      const nodes = [context.graph.getNode(pageId), ...context.graph.flattenTree(pageId).map(({ node }) => node)];
      return new Map(nodes.flatMap((node) => (node ? [[node.id, { ...node, childIds: [...node.childIds] }]] : [])));
    },

    restorePageFromSnapshot(snapshot: PageSnapshot): void {
      const { graph } = context;
      const [page] = snapshot.values();
      if (!page || !graph.getNode(page.id)) return;
      for (const { id } of graph.getChildren(page.id)) graph.deleteNode(id);
      // Child lists are left out because creating each layer under its parent, in this order,
      // builds them again. Ids are kept, and the page node itself stays.
      for (const { id, type, parentId, childIds: _childIds, ...fields } of snapshot.values())
        if (id !== page.id) graph.createNodeWithId(id, type, parentId, fields);
      showRestored([page.id]);
    },
  };
}
