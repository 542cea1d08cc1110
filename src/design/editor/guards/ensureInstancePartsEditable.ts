import { claimSlotContent, getSlotEditContext, isSlotAssigned } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';

/** Whether nothing of it lies in the fixed part of an instance. Slots that are about to change become the instance's own. */
export function ensureInstancePartsEditable({ graph, recordStep }: EditorContext, nodeIds: Iterable<string>): boolean {
  const places = [...nodeIds].map((id) => getSlotEditContext(graph, id));
  if (places.some(({ kind }) => kind === 'locked')) return false;
  const slots = places.flatMap((place) => (place.kind === 'slot' && !isSlotAssigned(graph, place.frame) ? place : []));
  if (slots.length)
    recordStep('Edit slot', () => {
      for (const slot of slots) claimSlotContent(graph, slot);
    });
  return true;
}

export function isOutsideLockedPart({ graph }: EditorContext, nodeId: string): boolean {
  return getSlotEditContext(graph, nodeId).kind !== 'locked';
}
