/*
 * Turns frames of a component into slots and edits the content that an instance puts into one.
 * Commands for the component take the id of a component and of a property, while those for an
 * instance take the id of a frame and go through inSlot, which settles whether that frame is a
 * slot. Changes are made inside recordStep after the checks, so a refused command records nothing.
 */
import {
  claimSlotContent,
  clearSlotContent,
  createSlotProperty,
  findMainComponent,
  findOwningComponent,
  getSlotEditContext,
  getSlotPropertyId,
  instanceName,
  isSlotAssigned,
  isSlotCandidate,
  newPropertyId,
  removeComponentProperty,
  resetSlotContent,
  type SlotPropertyChanges,
  updateSlotProperty,
} from '#design/scene';
import { fitChangedTexts } from '#design/text';
import type { EditorContext } from '../core/EditorContext';

/** Frames of a component whose content each instance can replace. */
export function createSlots(context: EditorContext, wrapInAutoLayout: () => string | null) {
  const { recordStep, setSelectedIds } = context;

  function convertToSlot(frameId: string): string | null {
    const { graph } = context;
    const frame = graph.getNode(frameId);
    if (!frame || !isSlotCandidate(graph, frame)) return null;
    // Made outside the step, because the id is also the answer to the caller.
    const propertyId = newPropertyId();
    recordStep('Create slot', () => createSlotProperty(graph, frameId, propertyId));
    return propertyId;
  }

  /** Runs for the frame of an instance's slot; null for any other. */
  function inSlot<Result>(label: string, frameId: string, change: (slot: Slot) => Result): Result | null {
    // The slot found must belong to this very frame; a context that names another frame is
    // refused, like any other kind.
    const slot = getSlotEditContext(context.graph, frameId);
    if (slot.kind !== 'slot' || slot.frame.id !== frameId) return null;
    return recordStep(label, () => change(slot));
  }

  const reset = (slot: Slot) => fitChangedTexts(context.graph, () => resetSlotContent(context.graph, slot));

  return {
    /** Makes a slot of the selected layers of a component; several come into a frame first. */
    createSlot(): string | null {
      const { graph, state } = context;
      const [node, ...others] = graph.getNodes(state.selectedIds);
      if (!node) return null;
      // A single suitable frame becomes the slot itself. Several layers, or one that can't be a
      // slot, go on to be wrapped.
      if (!others.length && isSlotCandidate(graph, node)) return convertToSlot(node.id);
      if (!findOwningComponent(graph, node)) return null;
      return recordStep('Create slot', () => {
        // Works on the current selection, so nothing may change that before this call.
        const frameId = wrapInAutoLayout();
        if (!frameId) return null;
        graph.updateNode(frameId, { name: 'Slot' });
        return convertToSlot(frameId);
      });
    },
    convertToSlot,
    updateSlot: (componentId: string, propertyId: string, changes: SlotPropertyChanges) =>
      recordStep('Edit slot', () => void updateSlotProperty(context.graph, componentId, propertyId, changes)),
    removeSlot(componentId: string, propertyId: string): void {
      const { graph } = context;
      const definitions = graph.getNode(componentId)?.componentPropertyDefinitions ?? [];
      if (!definitions.some(({ id, type }) => id === propertyId && type === 'SLOT')) return;
      // Copied into a list before the step, so that the loop doesn't run over the graph's nodes
      // while resets change them.
      const frames = [...graph.getAllNodes()].filter((node) => getSlotPropertyId(node) === propertyId);
      recordStep('Remove slot', () => {
        // Without the slot, instances can have no content of their own there.
        for (const frame of frames) {
          const slot = getSlotEditContext(graph, frame.id);
          if (slot.kind !== 'slot' || !isSlotAssigned(graph, frame)) continue;
          // Variants can share a property, and each has a slot of its own for it.
          if (findMainComponent(graph, slot.instance)?.id === componentId) reset(slot);
        }
        // Comes last, as the loop above still has to recognise its frames as slots of this
        // property.
        removeComponentProperty(graph, componentId, propertyId);
      });
    },

    /** Shows the component's content again, and follows it. */
    resetSlot: (frameId: string) => void inSlot('Reset slot', frameId, reset),
    clearSlot: (frameId: string) =>
      void inSlot('Delete slot contents', frameId, (slot) => clearSlotContent(context.graph, slot)),
    addInstanceToSlot(frameId: string, componentId: string): string | null {
      const { graph } = context;
      const component = graph.getNode(componentId);
      if (component?.type !== 'COMPONENT') return null;
      return inSlot('Add instance', frameId, (slot) => {
        // Has to come before createInstance, which adds a child to this same frame.
        claimSlotContent(graph, slot);
        const instance = graph.createInstance(componentId, frameId, { name: instanceName(graph, component) });
        if (instance) setSelectedIds(new Set([instance.id]));
        return instance?.id ?? null;
      });
    },
  };
}

/**
 * Narrowed to the one kind that inSlot lets through, so callbacks can use the frame and the
 * instance without checking again.
 */
type Slot = Extract<ReturnType<typeof getSlotEditContext>, { kind: 'slot' }>;
