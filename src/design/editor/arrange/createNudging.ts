/*
 * Moves the selected unlocked layers by a distance, or past their neighbours where a row or column
 * places them. The first key opens a burst with one open step, and later keys run within it and
 * start the pause of 300 ms anew. The burst ends on that pause, on a change of selection, before
 * the history is used or when it is flushed, and is then recorded as a single step.
 */
import { type DesignNode, isRowOrColumn, towardsContainer } from '#design/scene';
import { resolveLayoutDirection } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';
import type { OpenStep } from '../history/createStepRecorder';
import { writeLayer } from '../update/writeLayer';

/** Moves layers with the arrow keys. What follows without a pause is one step. */
export function createNudging(context: EditorContext) {
  const { undo, events, requestRender, beginStep } = context;
  // One free layer that moved is enough to label the whole burst a nudge, whatever was only
  // reordered.
  let burst: { step: OpenStep; hasMoved: boolean; end(): void } | undefined;
  let pause: ReturnType<typeof setTimeout> | undefined;

  function flushNudge(): void {
    clearTimeout(pause);
    if (!burst) return;
    const { step, hasMoved, end } = burst;
    // Cleared before the listeners are removed and the step is recorded, so that a call coming
    // back in here finds nothing to end.
    burst = undefined;
    end();
    step.commit(hasMoved ? 'Nudge' : 'Reorder');
  }

  function beginBurst(): NonNullable<typeof burst> {
    const step = beginStep();
    const endings = [undo.onBeforeHistory(flushNudge), events.on('selection:changed', flushNudge)];
    return { step, hasMoved: false, end: () => endings.forEach((end) => void end()) };
  }

  /** Moves what is selected of a row or column past its neighbours. */
  function reorder(frame: DesignNode, selected: ReadonlySet<DesignNode>, dx: number, dy: number): void {
    const { graph } = context;
    const across = resolveLayoutDirection(graph, frame) === 'RTL' ? -dx : dx;
    // Zero for keys that point across the layout, and then nothing is reordered.
    const step = Math.sign(frame.layoutMode === 'HORIZONTAL' ? across : dy);
    const flowing = graph.getChildren(frame.id).filter(({ layoutPositioning }) => layoutPositioning !== 'ABSOLUTE');
    // Only the places of flowing layers are dealt out again, so absolute ones between them keep
    // theirs.
    const places = flowing.map(({ id }) => frame.childIds.indexOf(id));
    const order = step > 0 ? flowing.toReversed() : flowing;
    // Going through from the side they move to keeps selected neighbours together: with A and B
    // chosen in A B C, a step forward turns C B A into B A C, which read backwards is C A B.
    for (let k = 1; step && k < order.length; k++)
      if (selected.has(order[k]) && !selected.has(order[k - 1])) order.splice(k - 1, 2, order[k], order[k - 1]);
    const ordered = step > 0 ? order.toReversed() : order;
    for (const [k, { id }] of ordered.entries())
      if (frame.childIds[places[k]] !== id) graph.reorderChild(id, frame.id, places[k]);
  }

  /** Answers whether some have another place, and not only another order. */
  function move(nodes: readonly DesignNode[], dx: number, dy: number): boolean {
    const { graph } = context;
    const flowing = new Set(nodes.filter((node) => isInFlow(node, graph.parentOf(node))));
    for (const frame of new Set([...flowing].flatMap((node) => graph.parentOf(node) ?? [])))
      if (ensureInstancePartsEditable(context, [frame.id])) reorder(frame, flowing, dx, dy);
    const free = nodes.filter((node) => !flowing.has(node));
    const moved = free.filter((node) => {
      // Turned and mirrored frames have other directions than the keys.
      const way = towardsContainer(graph.parentOf(node), graph, { x: dx, y: dy }) ?? { x: dx, y: dy };
      return writeLayer(graph, node.id, { x: node.x + way.x, y: node.y + way.y });
    });
    return moved.length > 0;
  }

  return {
    nudgeSelected(dx: number, dy: number): void {
      const { graph, state } = context;
      const nodes = graph.getNodes(state.selectedIds).filter(({ locked }) => !locked);
      if (!nodes.length) return;
      burst ??= beginBurst();
      if (burst.step.run(() => move(nodes, dx, dy))) burst.hasMoved = true;
      clearTimeout(pause);
      pause = setTimeout(flushNudge, 300);
      requestRender();
    },
    flushNudge,
  };
}

function isInFlow({ layoutPositioning }: DesignNode, parent?: DesignNode): boolean {
  return parent !== undefined && isRowOrColumn(parent) && layoutPositioning !== 'ABSOLUTE';
}
