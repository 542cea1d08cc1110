/*
 * Draws the dashed frames of component sets and slots. Both drawing functions first find their
 * nodes and then stroke each in its own coordinates, where `pixel` keeps lines and dashes equally
 * long on the screen at any zoom. Which slots show depends on the selection and the hovered node.
 */
import {
  COMPONENT_COLOR,
  COMPONENT_SET_BORDER_WIDTH,
  type DesignNode,
  findSlotFrames,
  getSlotPropertyId,
  type SceneGraph,
  SLOT_COLOR,
  SLOT_FILL_ALPHA,
} from '#design/scene';
import { boxOf } from '../../shapes/roundedRects';
import { labelledNodes } from '../labels/labelledNodes';
import { fillWith, inNode, type OverlayContext } from '../OverlayContext';
import { strokeBox } from '../strokeOnPixels';

/** Component sets without a border of their own. */
export function drawComponentSetBorders(context: OverlayContext): void {
  const { graph, state } = context;
  for (const { node } of labelledNodes(graph, state.currentPageId)) {
    // A stroke that is switched off doesn't count as a border.
    if (node.type !== 'COMPONENT_SET' || node.strokes.some(({ visible }) => visible)) continue;
    inNode(context, node, (pixel) => {
      const look = { width: COMPONENT_SET_BORDER_WIDTH, dash: [6, 4], radius: 5, pixel } as const;
      strokeBox(context, boxOf(node), COMPONENT_COLOR, look);
    });
  }
}

/** The slots of the components that are selected or under the pointer, and the one in which these lie. */
export function drawSlotFrames(context: OverlayContext, hovered: DesignNode | undefined): void {
  const { canvas, graph, state } = context;
  const chosen = new Set([...state.selectedIds, ...(hovered ? [hovered.id] : [])]);
  // Two selected layers in the same slot both lead to it; the set keeps it from being drawn twice.
  const slots = new Set([...chosen].flatMap((id) => slotsNear(graph, id)));
  for (const slot of slots) {
    if (chosen.has(slot.id)) continue;
    inNode(context, slot, (pixel) => {
      // Only an empty slot is filled, since the tint would lie over its children.
      if (!slot.childIds.length)
        canvas.drawRect4f(0, 0, slot.width, slot.height, fillWith(context, SLOT_COLOR, SLOT_FILL_ALPHA));
      strokeBox(context, boxOf(slot), SLOT_COLOR, { dash: [4, 4], pixel });
    });
  }
}

function slotsNear(graph: SceneGraph, id: string): DesignNode[] {
  const node = graph.getNode(id);
  if (!node) return [];
  const isOwner = ({ type }: DesignNode) => type === 'INSTANCE' || type === 'COMPONENT';
  const inside = isOwner(node) ? findSlotFrames(graph, node) : [];
  // The search starts at the parent, so a slot is never found as lying in itself. It ends at the
  // nearest component, instance or slot, and only a slot counts: with an instance in between, the
  // slot further out is left alone.
  const around = graph.closest(node.parentId ?? '', (each) => isOwner(each) || getSlotPropertyId(each) !== undefined);
  return around && getSlotPropertyId(around) ? [...inside, around] : inside;
}
