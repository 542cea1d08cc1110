/*
 * Makes undo entries for changes that are already in the document. A commit gets the values from
 * before, reads the present ones as the result, and pushes an entry that writes one set or the
 * other, so it has to be called after the change and before anything else alters those fields.
 * Plain fields go back through `write`, places among parents through `place`, both within one
 * layout pass. Undo and redo run through `takeStep`, which watches the layers touched and shows
 * their page if it isn't the current one.
 */
import { isDeepEqual } from '#basics';
import {
  assertEditable,
  type DesignNode,
  type GeometrySnapshot,
  type GraphChange,
  type NodeChanges,
  type NodeField,
  type Point,
  recordGraphChange,
  restoreGraphChange,
  snapshotGeometry,
  type UndoEntry,
} from '#design/scene';
import { recomputeTextAutoSize, textOfKey, withLayout } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import type { Pages } from '../pages/createPages';
import type { TextRanges } from '../update/createTextRanges';
import { createDocumentChanges } from './createDocumentChanges';

/** Where a layer lay. Without an index it goes on top. */
export interface NodePlacement extends Point {
  readonly parentId: string | null;
  readonly index?: number;
}

type FieldsById = ReadonlyMap<string, NodeChanges>;

/** Steps for what somebody has done to the document already, such as a drag, from how it was before. */
export function createHistory(
  context: EditorContext,
  validateEnteredContainer: () => void,
  textRanges: TextRanges,
  { commitPageSwitch, pageSwitchCount }: Pick<Pages, 'commitPageSwitch' | 'pageSwitchCount'>,
) {
  const { undo, requestRender, setSelectedIds } = context;

  /** The current values of the fields that each layer had another value of. */
  function currentFields(before: FieldsById): FieldsById {
    // Only the fields named in `before` are read: for a layer with `{ x: 10 }` there that now lies
    // at 50, this gives `{ x: 50 }`.
    return new Map(
      context.graph.getNodes(before.keys()).map((node) => [node.id, pick(node, keysOf(before.get(node.id)))]),
    );
  }

  // One layer that is still there is enough to keep an entry worthwhile.
  const areGone = (layers: ReadonlyMap<string, unknown>) => !context.graph.getNodes(layers.keys()).length;

  function write(fields: FieldsById): void {
    const { graph } = context;
    const ids = graph.getNodes(fields.keys()).map(({ id }) => id);
    // All layers are checked before the first is written, so a refusal leaves none of them half
    // restored.
    for (const id of ids) assertEditable(graph, id);
    withLayout(graph, () =>
      graph.preserveSourceMetadataDuring(() => {
        for (const id of ids) graph.restoreNodeProperties(id, fields.get(id) ?? {}, []);
      }),
    );
    requestRender();
  }

  // Without `after`, the present values are read at the moment of the call, not when the entry
  // runs.
  function commitFields(label: string, before: FieldsById, after = currentFields(before)): void {
    for (const id of after.keys()) assertEditable(context.graph, id);
    undo.push({ label, forward: () => write(after), inverse: () => write(before), isGone: () => areGone(before) });
  }

  function placementsOf(ids: Iterable<string>): Map<string, NodePlacement> {
    const { graph, state } = context;
    return new Map(
      graph.getNodes(ids).map(({ id, x, y, parentId }) => {
        // A layer without a parent is placed on the page that is current now, so the entry doesn't
        // depend on which page is open later.
        const place = parentId ?? state.currentPageId;
        return [id, { x, y, parentId: place, index: graph.getNode(place)?.childIds.indexOf(id) ?? 0 }];
      }),
    );
  }

  function place(placements: ReadonlyMap<string, NodePlacement>): void {
    const { graph } = context;
    // Lower indices go first, so that each layer finds those below it in place. With c in the
    // parent, a going to 0 and b to 1 gives a, b, c. Starting with b would give a, c, b.
    const inOrder = [...placements].sort(([, a], [, b]) => (a.index ?? 0) - (b.index ?? 0));
    withLayout(graph, () => {
      for (const [id, { x, y, parentId, index = -1 }] of inOrder) {
        // Layers deleted since are passed over, and the others still get their places.
        if (!parentId || !graph.getNode(id)) continue;
        graph.reparentNode(id, parentId);
        if (index >= 0) graph.reorderChild(id, parentId, index);
        // The position is set after the parent, so it holds whatever reparenting did to the
        // coordinates.
        graph.updateNode(id, { x, y });
      }
    });
    requestRender();
  }

  /** Whether the last step made a text that has no letters yet. Only those who type there see it. */
  function hasMadeEmptyText(): boolean {
    const id = textOfKey(undo.peekUndo()?.coalesceKey);
    return id !== undefined && context.graph.getNode(id)?.text === '';
  }

  /** A text that never got a letter doesn't come back. */
  function takeBack(): void {
    undo.settle(true);
    // This has to be asked before undoing, while the step is still on top. If something can be
    // redone, letters typed later may be part of it, so the step is kept then.
    const wasForNothing = hasMadeEmptyText() && !undo.canRedo;
    undo.undo();
    if (wasForNothing) undo.forgetUndone();
  }

  /** What comes or goes on another page would do so unseen: that page shows then. */
  function takeStep(step: () => void): void {
    const { graph } = context;
    const pageIds = new Set<string>();
    const note = ({ id }: DesignNode) => {
      const pageId = graph.pageOf(id);
      // Internal pages are left out, so a change there never switches the view.
      if (pageId && !graph.getNode(pageId)?.internalOnly) pageIds.add(pageId);
    };
    const stop = graph.observeNodeChanges({ before: note, created: note });
    try {
      step();
      // A step that ends at an empty text nobody is typing in would seem to do nothing, so one
      // more is taken in the same direction.
      if (hasMadeEmptyText() && !context.state.editingTextId) step();
    } finally {
      // The observer also goes when a step throws.
      stop();
    }
    const [pageId] = pageIds;
    // If the current page was touched too, the view stays. Otherwise the first page noted is
    // shown.
    if (pageId && !pageIds.has(context.state.currentPageId)) {
      // Picked before the switch and set again after it, so what the step selected on that page
      // stays selected.
      const selected = [...context.state.selectedIds].filter((id) => graph.pageOf(id) === pageId);
      commitPageSwitch({ pageId, generation: pageSwitchCount() });
      setSelectedIds(new Set(selected));
    }
    validateEnteredContainer();
    requestRender();
  }

  return {
    commitMove: (before: ReadonlyMap<string, Point>) => commitFields('Move', before),

    commitMoveWithReparent(before: ReadonlyMap<string, NodePlacement>): void {
      for (const { id } of context.graph.getNodes(before.keys())) assertEditable(context.graph, id);
      const after = placementsOf(before.keys());
      undo.push({
        label: 'Move',
        forward: () => place(after),
        inverse: () => place(before),
        isGone: () => areGone(before),
      });
    },

    /** For copies that were made and moved away from their originals. */
    commitDuplicateMove(ids: readonly string[], selectedBefore: ReadonlySet<string>): void {
      for (const { id } of context.graph.getNodes(ids)) assertEditable(context.graph, id);
      // Filled by each undo. Redo restores the side before that deletion, which brings the copies
      // back as they were when undone, with the same ids.
      let removal: GraphChange | undefined;
      const finishStep = (selected: ReadonlySet<string>) => {
        setSelectedIds(selected);
        requestRender();
      };
      undo.push({
        label: 'Duplicate',
        inverse() {
          const finish = recordGraphChange(context.graph);
          // Copies go in the reverse of the order given.
          for (const id of ids.toReversed()) context.graph.deleteNode(id);
          removal = finish();
          finishStep(selectedBefore);
        },
        forward() {
          if (removal) restoreGraphChange(context.graph, removal, 'before');
          finishStep(new Set(ids));
        },
      });
    },

    commitResize(id: string, before: NodeChanges): void {
      const node = context.graph.getNode(id);
      if (!node) return;
      // If only box fields were changed, the result holds all four of them, even when `before` has
      // just `x` and `width`. Any other field, such as one of a vector shape, calls for the whole
      // geometry.
      const isReshaped = keysOf(before).some((field) => !boxFields.includes(field));
      const after = isReshaped ? snapshotGeometry(node) : pick(node, boxFields);
      commitFields('Resize', new Map([[id, before]]), new Map([[id, after]]));
    },

    /** With all that was resized along with it. */
    commitGroupResize(id: string, before: NodeChanges, childrenBefore: ReadonlyMap<string, GeometrySnapshot>): void {
      // The group and its children form one entry, so a single undo brings all of them back.
      commitFields('Resize', new Map<string, NodeChanges>([[id, before], ...childrenBefore]));
    },

    // The angle passed is the former one. The new one is read from the layer.
    commitRotation: (id: string, rotation: number) => commitFields('Rotate', new Map([[id, { rotation }]])),

    commitNodeUpdate(id: string, valuesBefore: NodeChanges, label = 'Update'): void {
      const node = context.graph.getNode(id);
      if (!node) return;
      const values = textRanges.valuesBefore(node, valuesBefore);
      // The former size of a text follows from its former values, so it is computed on a copy with
      // those put back. Values given explicitly win over computed ones.
      const before = { ...recomputeTextAutoSize(Object.assign({ ...node }, values), values), ...values };
      // No step is made if nothing differs: a name that was "A" and is "A" again leaves the
      // history alone.
      if (!isDeepEqual(before, pick(node, keysOf(before)))) commitFields(label, new Map([[id, before]]));
    },

    undoAction: () => takeStep(takeBack),
    redoAction: () => takeStep(() => undo.redo()),

    pushUndoEntry: (entry: UndoEntry) => undo.push(entry),
    pushUndoStep: (entry: UndoEntry) => undo.pushStep(entry),
    ...createDocumentChanges(context),
  };
}

const boxFields: readonly NodeField[] = ['x', 'y', 'width', 'height'];

function keysOf(fields: NodeChanges = {}): NodeField[] {
  return Object.keys(fields) as NodeField[]; // no others are in them
}

/** What lies in a field is replaced and never changes in place. */
function pick(node: DesignNode, fields: readonly NodeField[]): NodeChanges {
  return Object.fromEntries(fields.map((field) => [field, node[field]]));
}
