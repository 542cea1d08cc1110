import { createGraphPreview, type Editor, fromBottomUp, type OpenStep } from '#design/editor';
import {
  type DesignNode,
  getAxisAlignedWorldBounds,
  getSlotEditContext,
  mergeBounds,
  type Point,
  type Rect,
  towardsContainer,
} from '#design/scene';
import { dropTargetForMove } from '../hits/containersAt';
import { computeSnap, snapSources } from '../snapping/computeSnap';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';
import { createLift } from './createLift';
import {
  dropSlot,
  flowSlot,
  isInFlow,
  orderWithSlot,
  type ReorderFlow,
  reorderFlows,
  slotIndicator,
  staysInFlow,
} from './layoutSlots';
import { orCancel, runOrCancel } from './runOrCancel';

/**
 * Moves what is selected, also into other frames and to other places of a row. With Alt, copies are moved. A press that doesn't move is a
 * click.
 */
export function startMove(editor: Editor, start: CanvasPointer, click: () => void): CanvasDrag {
  const { graph } = editor;
  const selectedBefore = editor.state.selectedIds;
  let copying: OpenStep | null = null;
  /** What each copy was made of. */
  const originals = new Map<DesignNode, DesignNode>();
  let moving = movableNodes(editor);
  let flows: ReorderFlow[] = [];
  let preview = createGraphPreview(graph);
  let sources: ReturnType<typeof snapSources> | null = null;
  let startBox: Rect | null = null;
  let hasMoved = false;
  let keepsParents = false;
  let ignoresLayout = false;
  let way: Point = { x: 0, y: 0 };
  /** How far the pointer has come, in units of the canvas. */
  let distance = 0;
  let target: DesignNode | null = null;
  /** Where the layers come in the rows that they are over. */
  let slots: { readonly parent: DesignNode; readonly order: readonly string[] }[] = [];

  const lift = createLift(editor);
  /** The containers that the layers come from. */
  let homes: ReadonlyMap<DesignNode, string> = new Map();

  const ids = () => new Set([...moving].map(({ id }) => id));
  /** Copies that are still over their originals lie beside them, too. */
  const idsWithOriginals = () => new Set([...ids(), ...[...originals.values()].map(({ id }) => id)]);

  function begin(): void {
    hasMoved = true;
    if (start.alt && moving.size) {
      copying = editor.beginStep();
      // They are in the hand: rows make room only when they are let go of.
      orCancel(copying, () => {
        for (const node of fromBottomUp(graph, [...moving])) {
          const { x, y, parentId } = node;
          const copy = editor.duplicateNode(node, parentId ?? editor.state.currentPageId, { x, y });
          if (copy) originals.set(copy, node);
        }
        moving = new Set(originals.keys());
        editor.select([...ids()]);
      });
    } else flows = reorderFlows(editor, moving);
    homes = new Map([...moving].map((node) => [node, node.parentId ?? editor.state.currentPageId]));
    const [first] = moving;
    sources = snapSources(editor, first?.parentId ?? editor.state.currentPageId, ids());
    startBox = mergeBounds([...moving].map((node) => getAxisAlignedWorldBounds(node, graph)));
    preview = createGraphPreview(graph);
  }

  /** Shows the place that the layers take in their rows. Answers whether they are still there. */
  function reorder(pointer: Point): boolean {
    if (ignoresLayout || !flows.every((flow) => staysInFlow(editor, flow, way))) flows = [];
    if (!flows.length) return false;
    const changed = flows
      .map((flow) => ({ ...flow, slot: flowSlot(editor, flow, way, pointer) }))
      .filter(({ slot, start }) => slot.slot !== start);
    slots = changed.map(({ parent, moving, slot }) => ({ parent, order: orderWithSlot(parent, moving, slot) }));
    const [shown] = changed;
    editor.setLayoutInsertIndicator(shown ? slotIndicator(editor, shown.parent, shown.slot) : null);
    return true;
  }

  /** Layers that lie freely in an auto layout go on doing so. */
  function staysAbsolute(parent: DesignNode | null): boolean {
    return [...moving].every((node) => node.parentId === parent?.id && !isInFlow(node));
  }

  function placeOf(node: DesignNode): Point {
    const own = towardsContainer(graph.parentOf(node), graph, way) ?? way;
    return { x: node.x + own.x, y: node.y + own.y };
  }

  function clearOverlays(): void {
    editor.setSnapGuides([]);
    editor.setLayoutInsertIndicator(null);
    editor.setDropTarget(null);
  }

  return {
    transforms: true,
    scrolls: true,
    move(pointer) {
      if (!hasMoved) begin();
      ignoresLayout = pointer.control;
      way = straight({ x: pointer.x - start.x, y: pointer.y - start.y }, pointer.shift);
      distance = Math.hypot(pointer.x - start.x, pointer.y - start.y);
      // Where the layers go, which Shift keeps on their line while the hand drifts off.
      const place = { ...pointer, x: start.x + way.x, y: start.y + way.y };
      preview.revert();
      slots = [];
      if (reorder(place)) {
        editor.requestRepaint();
        return;
      }
      target = keepsParents ? null : dropTargetForMove(editor, place, idsWithOriginals(), new Set(homes.values()));
      if (keepsParents || [...moving].every(isAtHome)) lift.putBack();
      else lift.raise(moving);
      const container = target?.layoutMode === 'NONE' || staysAbsolute(target) ? null : target;
      if (container) {
        const found = dropSlot(editor, container, place, ids());
        // What leaves the row, but not its frame, lies over the rest.
        const leavesRow = ignoresLayout && [...moving].some(({ parentId }) => parentId === container.id);
        const slot = leavesRow ? { others: [], slot: 0 } : found;
        slots = [{ parent: container, order: orderWithSlot(container, [...moving], slot) }];
        editor.setLayoutInsertIndicator(ignoresLayout ? null : slotIndicator(editor, container, found));
      } else editor.setLayoutInsertIndicator(null);
      if (container && !ignoresLayout) way = { x: Math.round(way.x), y: Math.round(way.y) };
      else snap(pointer);
      preview.hold(() => {
        for (const node of moving) graph.updateNode(node.id, placeOf(node));
      });
      editor.setDropTarget(target?.id ?? null);
      editor.requestRepaint();
    },

    commit() {
      clearOverlays();
      preview.revert();
      lift.putBack();
      if (!hasMoved) return click();
      const isInserted = slots.length > 0 && !ignoresLayout;
      const isBack = isInserted && !copying && slots.every(isInOrder);
      const isTooNear = isInserted && distance < leastWayIn;
      if ((!way.x && !way.y) || isBack || isTooNear) {
        copying?.cancel();
        if (copying) editor.select([...selectedBefore]);
        return editor.requestRender();
      }
      const step = copying ?? editor.beginStep();
      runOrCancel(step, flows.length ? applySlots : drop);
      step.commit(copying ? 'Duplicate' : isInserted ? 'Reorder' : 'Move');
    },

    cancel() {
      clearOverlays();
      preview.revert();
      lift.putBack();
      copying?.cancel();
      editor.select([...selectedBefore]);
      editor.requestRender();
    },

    holdSpace(isHeld) {
      keepsParents = isHeld;
      if (isHeld) editor.setDropTarget(null);
      return true;
    },
  };

  function applySlots(): void {
    for (const { parent, order } of slots) {
      // Masks have come with what they cut in a group.
      const inParent = order.flatMap((id) => graph.closest(id, ({ parentId }) => parentId === parent.id)?.id ?? []);
      for (const [index, id] of [...new Set(inParent)].entries())
        if (parent.childIds[index] !== id) graph.insertChildAt(id, parent.id, index);
    }
  }

  function drop(): void {
    if (ignoresLayout && !keepsParents && target && target.layoutMode !== 'NONE')
      for (const { id } of moving) graph.updateNode(id, { layoutPositioning: 'ABSOLUTE' });
    for (const node of moving) {
      editor.updateNode(node.id, placeOf(node));
    }
    if (!keepsParents) {
      const targetId = target?.id ?? editor.state.currentPageId;
      const others = [...moving]
        .filter((node) => containerBeyondGroups(node.parentId) !== targetId)
        .map(({ id }) => id);
      if (others.length) editor.reparentNodes(others, targetId);
      applySlots();
      placeInstances();
    }
    for (const node of moving) if (node.type === 'SECTION' && !keepsParents) editor.adoptCoveredLayers(node.id);
  }

  /** The copy of a variant is another variant, but outside its set an instance. */
  function placeInstances(): void {
    for (const [copy, original] of originals) {
      const parent = graph.parentOf(copy);
      if (copy.type !== 'COMPONENT' || !parent || parent.type === 'COMPONENT_SET') continue;
      const { id, x, y, layoutPositioning } = copy;
      const instance = editor.duplicateNode(original, parent.id, { x, y, layoutPositioning });
      if (!instance) continue;
      graph.insertChildAt(instance.id, parent.id, parent.childIds.indexOf(id));
      graph.deleteNode(id);
      moving.delete(copy);
      moving.add(instance);
    }
    if (!originals.size) return;
    editor.settleVariants([...ids()]);
    editor.select([...ids()]);
  }

  function isAtHome(node: DesignNode): boolean {
    return containerBeyondGroups(homes.get(node)) === (target?.id ?? editor.state.currentPageId);
  }

  function containerBeyondGroups(parentId: string | null | undefined): string {
    const parent = graph.getNode(parentId ?? '');
    const holder = parent && graph.closest(parent.id, ({ type }) => type !== 'GROUP' && type !== 'BOOLEAN_OPERATION');
    return holder?.id ?? editor.state.currentPageId;
  }

  function snap({ control, shift }: CanvasPointer): void {
    if (control || !sources || !startBox) {
      editor.setSnapGuides([]);
      return;
    }
    const box = { ...startBox, x: startBox.x + way.x, y: startBox.y + way.y };
    const { correction, guides } = computeSnap(editor, box, sources);
    way = straight({ x: way.x + correction.x, y: way.y + correction.y }, shift);
    editor.setSnapGuides(guides);
  }
}

/** Units of the canvas that a layer moves at least before it gets another place in an auto layout. */
const leastWayIn = 3;

/** The layers were let go of where they had been. */
function isInOrder({ parent, order }: { readonly parent: DesignNode; readonly order: readonly string[] }): boolean {
  return order.every((id, k) => parent.childIds[k] === id);
}

/** The selected layers that can be moved. An instance moves as a whole with what it shows, also with what it holds in a row. Locked layers stay. */
function movableNodes({ graph, state }: Editor): Set<DesignNode> {
  const nodes = graph
    .getNodes(state.selectedIds)
    .filter(({ id }) => !graph.closest(id, ({ locked }) => locked))
    .map((node) => {
      let moved = node;
      for (;;) {
        const place = getSlotEditContext(graph, moved.parentId ?? '');
        if (place.kind !== 'locked') break;
        moved = place.instance;
      }
      for (let each: DesignNode | undefined = moved; each; each = graph.parentOf(each)) {
        const isInRow = (graph.parentOf(each)?.layoutMode ?? 'NONE') !== 'NONE';
        if (each.type === 'INSTANCE' && isInRow && each.layoutPositioning !== 'ABSOLUTE') moved = each;
      }
      return moved;
    });
  return new Set(nodes);
}

/** With Shift only across or only down. */
function straight({ x, y }: Point, isStraight: boolean): Point {
  if (!isStraight) return { x, y };
  return Math.abs(x) >= Math.abs(y) ? { x, y: 0 } : { x: 0, y };
}
