/*
 * Adds, moves, removes and transfers the guides that pages, frames and components keep as a list
 * in the node. Each method reads the list through `guidesOf`, refuses what doesn't fit, and
 * replaces the whole list by `write` within a recorded step. Listeners learn of it through the
 * node's update event, not from the methods.
 */
import { type Guide, markInstanceOverrides } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';

/** Lines that people draw out of the rulers, onto a page or into a frame. */
export function createGuides(context: EditorContext) {
  const { recordStep, events } = context;

  function guidesOf(ownerId: string): readonly Guide[] | undefined {
    const owner = context.graph.getNode(ownerId);
    // Undefined for a missing node or one of another type, which makes every method refuse before
    // a step is recorded.
    return owner && owners.has(owner.type) ? owner.guides : undefined;
  }

  // Also when a step is taken back.
  events.on('node:updated', (id, { guides }) => {
    // An empty list is truthy too, so removing the last guide is announced as well.
    if (guides) events.emit('guides:changed', id, guides);
  });

  function write(ownerId: string, guides: readonly Guide[]): void {
    context.graph.updateNode(ownerId, { guides });
    markInstanceOverrides(context.graph, ownerId, ['guides']);
  }

  return {
    addGuide(ownerId: string, axis: Guide['axis'], position: number): string | undefined {
      const guides = guidesOf(ownerId);
      // NaN or an infinite position would be stored in the document, so it is refused here.
      if (!guides || !Number.isFinite(position)) return undefined;
      const id = newGuideId();
      recordStep('Add guide', () => write(ownerId, [...guides, { id, axis, position }]));
      return id;
    },
    moveGuide(ownerId: string, id: string, position: number): boolean {
      const guides = guidesOf(ownerId);
      const guide = guides?.find((each) => each.id === id);
      // A guide dropped where it was makes no step to undo.
      if (!guides || !guide || !Number.isFinite(position) || guide.position === position) return false;
      recordStep('Move guide', () =>
        write(
          ownerId,
          guides.map((each) => (each === guide ? { ...guide, position } : each)),
        ),
      );
      return true;
    },
    removeGuide(ownerId: string, id: string): boolean {
      const guides = guidesOf(ownerId);
      if (!guides?.some((guide) => guide.id === id)) return false;
      recordStep('Remove guide', () =>
        write(
          ownerId,
          guides.filter((guide) => guide.id !== id),
        ),
      );
      return true;
    },
    transferGuide(ownerId: string, newOwnerId: string, id: string, position: number): boolean {
      const guides = guidesOf(ownerId);
      const newGuides = guidesOf(newOwnerId);
      const guide = guides?.find((each) => each.id === id);
      if (!guides || !newGuides || !guide || !Number.isFinite(position) || ownerId === newOwnerId) return false;
      // Both lists change in one step, so a single undo brings the guide back to its former owner.
      recordStep('Move guide to frame', () => {
        write(
          ownerId,
          guides.filter((each) => each !== guide),
        );
        // The copy of a frame has the same guides.
        const others = newGuides.map((each) => (each.id === id ? { ...each, id: newGuideId() } : each));
        // The moved guide keeps its id, and one already there with the same id has been given a
        // new one.
        write(newOwnerId, [...others, { ...guide, position }]);
      });
      return true;
    },
  };
}

function newGuideId(): string {
  return `guide:${crypto.randomUUID()}`;
}

const owners: ReadonlySet<string> = new Set(['CANVAS', 'FRAME', 'COMPONENT']);
