import type { Editor } from '#design/editor';
import { type GuideHit, hitTestGuide, measureGuideRedline, showsRulers } from '#design/render';
import { type DesignNode, type Guide, getNodeSpace, type Point, RULER_SIZE } from '#design/scene';
import { reachesDeep } from '../hits/selectionHits';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

export const guideCursors = { x: 'ew-resize', y: 'ns-resize' } as const;

/** The ruler under the pointer, by the guides that come out of it: "x" is the left one. */
export function rulerAt({ state }: Editor, { screen }: CanvasPointer): Guide['axis'] | null {
  return showsRulers(state) ? edgeAt(screen) : null;
}

function edgeAt({ x, y }: Point): Guide['axis'] | null {
  if (x < RULER_SIZE === y < RULER_SIZE) return null;
  return x < RULER_SIZE ? 'x' : 'y';
}

export function guideAt({ graph, state }: Editor, { screen, isFinger }: CanvasPointer): GuideHit | null {
  // As long as any screen is wide: the pointer is never outside the canvas.
  const view = { ...state, width: 1e5, height: 1e5 };
  return state.play ? null : hitTestGuide(graph, state.currentPageId, view, screen, isFinger ? 12 : 5);
}

/** Drags a guide to another place or frame, and with Alt a copy of it; without one, a new guide comes out of the ruler. Back there it goes. */
export function startGuide(editor: Editor, axis: Guide['axis'], start: CanvasPointer, guide?: GuideHit): CanvasDrag {
  const { graph } = editor;
  const source = guide && { ownerId: guide.ownerId, guideId: guide.guideId };
  const isMoved = source !== undefined && !start.alt;
  let place: { readonly ownerId: string; readonly position: number } | null = null;
  let isOnRuler = false;
  if (source) editor.setSelectedGuide(source);

  function clearOverlays(): void {
    editor.setGuidePreview(null);
    editor.setGuideRedline(null);
  }

  function drop(): void {
    if (!place) return;
    const { ownerId, position } = place;
    if (isMoved && isOnRuler) {
      if (editor.removeGuide(source.ownerId, source.guideId)) editor.setSelectedGuide(null);
    } else if (isMoved) {
      if (ownerId === source.ownerId) editor.moveGuide(ownerId, source.guideId, position);
      else if (editor.transferGuide(source.ownerId, ownerId, source.guideId, position))
        editor.setSelectedGuide({ ownerId, guideId: source.guideId });
    } else if (!isOnRuler) {
      const guideId = editor.addGuide(ownerId, axis, position);
      if (guideId) editor.setSelectedGuide({ ownerId, guideId });
    }
  }

  return {
    cursor: guideCursors[axis],
    move(pointer) {
      const { x, y } = pointer.screen;
      isOnRuler = x < RULER_SIZE || y < RULER_SIZE;
      const measured = pointer.alt && !source ? selectedFrame(editor) : null;
      const owner = measured ?? guideOwnerAt(editor, pointer);
      place = { ownerId: owner?.id ?? editor.state.currentPageId, position: positionIn(editor, owner, axis, pointer) };
      editor.setGuidePreview({ ...place, axis, ...(isMoved && { source }) });
      const { currentPageId } = editor.state;
      editor.setGuideRedline(
        measured && measureGuideRedline(graph, currentPageId, measured.id, axis, pointer[axis], reachesDeep(pointer)),
      );
    },
    commit() {
      clearOverlays();
      drop();
    },
    cancel: clearOverlays,
  };
}

/** The innermost frame there; none on the bare page. */
function guideOwnerAt({ graph, state }: Editor, { x, y }: Point): DesignNode | null {
  const hit = graph.hitTestDeep(x, y, state.currentPageId) ?? graph.hitTestOpenContainer(x, y, state.currentPageId);
  // The document itself is a frame around its pages.
  const isOwner = ({ id, type }: DesignNode) => id !== graph.rootId && (type === 'FRAME' || type === 'COMPONENT');
  return (hit && graph.closest(hit.id, isOwner)) ?? null;
}

/** The frame to which a new guide is measured. */
function selectedFrame({ graph, state }: Editor): DesignNode | null {
  const [node, ...others] = graph.getNodes(state.selectedIds);
  return node?.type === 'FRAME' && node.parentId === state.currentPageId && !others.length ? node : null;
}

function positionIn({ graph, state }: Editor, owner: DesignNode | null, axis: Guide['axis'], point: Point): number {
  const own = (owner && getNodeSpace(graph).toLocal(owner, point)) ?? point;
  return state.snappingPreferences.pixelGrid ? Math.round(own[axis]) : own[axis];
}
