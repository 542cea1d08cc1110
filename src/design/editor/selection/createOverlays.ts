/*
 * Holds the passing marks over the canvas, such as guides, hover and drop targets, in the editor
 * state and asks for a repaint when they change. Nearly everything goes through `show`, which
 * writes part of the state and then repaints. Guides and design issues are nested objects, so
 * their setters merge a change into what is there. Two events let go of the selected guide, so
 * that it isn't left beside selected layers or on another page.
 */
import { isDeepEqual } from '#basics';
import type { DesignIssueHighlight, DesignIssueMarker, GuideOverlays, GuideRef } from '#design/render';
import type { EditorContext } from '../core/EditorContext';
import type { EditorState } from '../state/EditorState';

export type Overlays = ReturnType<typeof createOverlays>;

/** What lies over the document while something is in the hand or under the pointer. */
export function createOverlays(context: EditorContext) {
  const { store, events, requestRepaint, setSelectedIds } = context;

  function show(change: Partial<EditorState>): void {
    store.setState(change);
    requestRepaint();
  }

  /** Shows another value, and draws nothing for the same. */
  const setter =
    <Field extends keyof EditorState>(field: Field) =>
    (value: EditorState[Field]): void => {
      // Compared by content, so a new object with the same values, as a handler may build on each
      // pointer move, causes no repaint.
      if (!isDeepEqual(value, context.state[field])) show({ [field]: value });
    };
  // The merge is one level deep: a new `preview` leaves `hovered`, `selected` and `redline` as
  // they are.
  const showGuides = (change: Partial<GuideOverlays>) => show({ guides: { ...context.state.guides, ...change } });

  // Otherwise Delete would take it after the layers, or unseen on another page.
  function leaveGuide(): void {
    if (context.state.guides.selected) showGuides({ selected: null });
  }
  events.on('selection:changed', (ids) => {
    // An emptied selection leaves the guide alone, since `setSelectedGuide` empties it itself.
    if (ids.length) leaveGuide();
  });
  events.on('page:changed', leaveGuide);

  return {
    setMarquee: (marquee: EditorState['marquee']) => show({ marquee }),
    setSnapGuides: (snapGuides: EditorState['snapGuides']) => show({ snapGuides }),
    setGuidePreview: (preview: GuideOverlays['preview']) => showGuides({ preview }),
    setHoveredGuide(hovered: GuideRef | null): void {
      if (!isDeepEqual(hovered, context.state.guides.hovered)) showGuides({ hovered });
    },
    setGuideRedline: (redline: GuideOverlays['redline']) => showGuides({ redline }),
    setSelectedGuide(selected: GuideRef | null): void {
      // Only choosing a guide lets go of the layers; null takes the guide away and leaves their
      // selection.
      if (selected) setSelectedIds(new Set());
      showGuides({ selected });
    },
    setRotationPreview(rotationPreview: EditorState['rotationPreview']): void {
      // Ending a preview that isn't there tells nobody. A preview with a value always goes on,
      // even if it equals the last.
      if (!rotationPreview && !context.state.rotationPreview) return;
      store.setState({ rotationPreview });
      events.emit('rotation:preview-changed', rotationPreview);
      requestRepaint();
    },
    /** Rings show for a moment around layers, so that the eye finds them. */
    flashNodes(ids: readonly string[]): void {
      // This passes by the state, because each renderer keeps flashes of its own.
      for (const { flashes } of context.renderers) for (const id of ids) flashes.flashNode(id);
    },
    setHoveredNode: setter('hoveredNodeId'),
    setTransforming: setter('transforming'),
    setCodeFocusNode: setter('codeFocusNodeId'),
    setRulerTheme: setter('rulerTheme'),
    setSelectionTheme: setter('selectionTheme'),
    setMeasurementMode: setter('measurementMode'),
    setDropTarget: setter('dropTargetId'),
    setLayoutInsertIndicator: setter('layoutInsertIndicator'),
    setAutoLayoutHover: setter('autoLayoutHover'),
    setShapeHandleHover: setter('shapeHandleHover'),

    setDesignIssueMarkers(markers: readonly DesignIssueMarker[]): void {
      const { designIssues } = context.state;
      // An empty list over no markers changes nothing. From null, a list with one marker gives
      // that marker, no highlight and no hovered key: defaults come first, then what is there,
      // then the change.
      if (markers.length || designIssues?.markers.length)
        show({ designIssues: { ...noIssues, ...designIssues, markers } });
    },
    setDesignIssueHighlight(highlight: DesignIssueHighlight | null): void {
      const { designIssues } = context.state;
      // Missing issues count as a null highlight, so clearing one that never showed doesn't create
      // the object.
      if (!isDeepEqual(highlight, designIssues?.highlight ?? null))
        show({ designIssues: { ...noIssues, ...designIssues, highlight } });
    },
    setHoveredIssueMarker(hoveredMarkerKey: string | null): void {
      const { designIssues } = context.state;
      if (hoveredMarkerKey !== (designIssues?.hoveredMarkerKey ?? null))
        show({ designIssues: { ...noIssues, ...designIssues, hoveredMarkerKey } });
    },
    clearDesignIssues(): void {
      if (context.state.designIssues) show({ designIssues: null });
    },
  };
}

const noIssues = { markers: [], highlight: null, hoveredMarkerKey: null };
