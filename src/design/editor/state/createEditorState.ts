/*
 * Builds the full starting state of the editor: the caller gives the page, and the rest are fixed
 * defaults, with nothing selected, no gesture running and the counters at 0.
 */
import { PAGE_COLOR } from '#design/scene';
import type { EditorState } from './EditorState';

/** What the editor shows when it opens a page. */
export function createEditorState(currentPageId: string): EditorState {
  // The set, the arrays and the nested objects written out here are made anew with each call, so
  // two states don't share them. PAGE_COLOR is the imported value itself.
  return {
    currentPageId,
    panX: 0,
    panY: 0,
    zoom: 1,
    pageColor: PAGE_COLOR,
    navigation: { phase: 'idle', generation: 0, lastInputAt: 0 },

    theme: 'light',
    showRulers: false,
    activeTool: 'SELECT',
    selectedIds: new Set(),
    enteredContainerId: null,
    addsToSelection: false,
    editingTextId: null,
    penState: null,
    undonePens: [],
    pencilState: null,
    nodeEditState: null,
    snappingPreferences: { geometry: true, objects: true, pixelGrid: true },
    play: null,
    documentName: 'Untitled',

    showPixelGrid: true,
    hoveredNodeId: null,
    transforming: false,
    measurementMode: 'off',
    marquee: null,
    snapGuides: [],
    guides: { preview: null, hovered: null, selected: null, redline: null },
    rotationPreview: null,
    dropTargetId: null,
    layoutInsertIndicator: null,
    autoLayoutHover: null,
    shapeHandleHover: null,
    gradientEdit: null,
    presenceCursors: [],
    designIssues: null,
    codeFocusNodeId: null,
    penCursorX: null,
    penCursorY: null,
    cursorCanvasX: null,
    cursorCanvasY: null,

    renderVersion: 0,
    sceneVersion: 0,
    canvasVersion: 0,
    textSelectionVersion: 0,
  };
}
