import type {
  CanvasView,
  Color,
  Guide,
  Paint,
  Point,
  Rect,
  RotationPreview,
  SnapLine,
  Stroke,
  TangentField,
  UndoEntry,
  VectorNetwork,
} from '#design/scene';
import type { GuideRedline } from '../overlays/measurements/measureGuideRedline';

/** What a canvas shows of an open design besides its document: a new record takes its place with every change. */
export interface DrawnState extends CanvasView, OverlayState, VersionCounters {
  readonly currentPageId: string;
  readonly pageColor: Color;
  /** How the view moves, "idle" while it rests, and which of the gestures that moved it was the last. */
  readonly navigation: { readonly phase: string; readonly generation: number };
  readonly showRulers: boolean;
  /** In the order in which they were selected. */
  readonly selectedIds: ReadonlySet<string>;
  /** The container whose children are edited directly. */
  readonly enteredContainerId: string | null;
  /** The text that is being typed. */
  readonly editingTextId: string | null;
  readonly penState: PenState | null;
  readonly pencilState: PencilState | null;
  readonly nodeEditState: NodeEditState | null;
  /** The design runs; its revision grows whenever it starts anew. */
  readonly play: { readonly revision: number } | null;
}

/** By what drawing can tell that something has changed. Only the editor's requests count them. */
export interface VersionCounters {
  /** All that shows. */
  readonly renderVersion: number;
  /** What pictures of the scene were made of. */
  readonly sceneVersion: number;
  /** The document. */
  readonly canvasVersion: number;
  /** The caret and what is selected in a text. */
  readonly textSelectionVersion: number;
}

/** What lies over the document for a moment. */
interface OverlayState {
  readonly showPixelGrid: boolean;
  readonly hoveredNodeId: string | null;
  /** Something is being moved, resized or turned. */
  readonly transforming: boolean;
  readonly measurementMode: 'off' | 'shallow' | 'deep';
  readonly marquee: Rect | null;
  readonly snapGuides: readonly SnapLine[];
  readonly guides: GuideOverlays;
  readonly rotationPreview: RotationPreview | null;
  readonly dropTargetId: string | null;
  readonly layoutInsertIndicator: LayoutInsertIndicator | null;
  readonly autoLayoutHover: AutoLayoutHover | null;
  readonly shapeHandleHover: ShapeHandleHover | null;
  readonly gradientEdit: GradientEdit | null;
  readonly presenceCursors: readonly PresenceCursor[];
  readonly designIssues: DesignIssues | null;
  /** The layer that the code speaks of. */
  readonly codeFocusNodeId: string | null;
  /** Where the pen's next line would end. */
  readonly penCursorX: number | null;
  readonly penCursorY: number | null;
  /** Where the pointer was last, on the canvas. */
  readonly cursorCanvasX: number | null;
  readonly cursorCanvasY: number | null;
  /** Colours of the host; the renderer has its own. */
  readonly rulerTheme?: { readonly background: Color; readonly tick: Color; readonly text: Color };
  readonly selectionTheme?: { readonly color: Color; readonly plate?: Color; readonly foreground: Color };
}

/** One guide of a page or frame. */
export interface GuideRef {
  readonly ownerId: string;
  readonly guideId: string;
}

export interface GuideOverlays {
  /** The guide that is being dragged; `source` names the one that it moves. */
  readonly preview:
    | (Pick<Guide, 'axis' | 'position'> & { readonly ownerId: string; readonly source?: GuideRef })
    | null;
  readonly hovered: GuideRef | null;
  readonly selected: GuideRef | null;
  /** How far a dragged guide is from its frame. */
  readonly redline: GuideRedline | null;
}

/** Where something that is dragged would come into an auto layout: a line in its parent's own space. */
export interface LayoutInsertIndicator extends Point {
  readonly parentId: string;
  readonly index: number;
  readonly length: number;
  readonly direction: 'VERTICAL' | 'HORIZONTAL';
}

export interface AutoLayoutHover {
  readonly nodeId: string;
  readonly kind: 'frame' | 'children' | 'spacing' | 'spacing-value' | 'padding' | 'padding-value';
  readonly index?: number;
  readonly side?: 'top' | 'right' | 'bottom' | 'left';
}

export interface ShapeHandleHover {
  readonly nodeId: string;
  /** The drag changes one corner alone. */
  readonly single: boolean;
  /** Absent while the pointer is merely inside the shape. */
  readonly handle?: string;
  readonly label: string;
  /** On the screen. */
  readonly pointer: Point;
}

export interface GradientEdit {
  readonly nodeId: string;
  readonly paint: 'fills' | 'strokes';
  readonly index: number;
  readonly stop: number | null;
}

/** Where somebody else points, and what they have chosen. */
export interface PresenceCursor extends Point {
  readonly name: string;
  readonly color: Color;
  /** "agent" for a program that takes part. */
  readonly kind?: string;
  /** Ids of layers. */
  readonly selection?: readonly string[];
  /** Parts of the canvas. */
  readonly outline?: readonly Rect[];
}

export interface DesignIssues {
  readonly markers: readonly DesignIssueMarker[];
  readonly highlight: DesignIssueHighlight | null;
  readonly hoveredMarkerKey: string | null;
}

export interface DesignIssueMarker {
  readonly nodeId: string;
  readonly severity: string;
  readonly count: number;
}

export interface DesignIssueHighlight {
  readonly nodeId: string;
  readonly severity: string;
  readonly minSize?: { readonly width: number; readonly height: number };
}

/** The path that the pen draws. */
export interface PenState extends Pick<VectorNetwork, 'vertices' | 'segments'> {
  /** For each vertex, what undo would have taken back before it was set. Absent in paths that others begin. */
  readonly setAfter?: readonly (UndoEntry | undefined)[];
  /** The tangent of the vertex that was set last or, while the path is being closed, of the first. */
  readonly dragTangent: Point | null;
  /** Out of the last vertex, while the path is being closed. */
  readonly leavingTangent?: Point | null;
  readonly oppositeDragTangent: Point | null;
  readonly pendingClose: boolean;
  readonly closingToFirst: boolean;
  /** The fills of the vector that the pen goes on with. */
  readonly resumedFills?: readonly Paint[];
  readonly resumedStrokes?: readonly Stroke[];
}

export interface PencilState {
  readonly points: readonly Point[];
  /** From this point on the line runs straight. */
  readonly straightFrom: number | null;
  readonly preview: { readonly color: Color; readonly weight: number };
}

/** A vector that is edited point by point. */
export interface NodeEditState extends VectorNetwork {
  readonly nodeId: string;
  readonly selectedVertexIndices: ReadonlySet<number>;
  /** By `handleKeys`. */
  readonly selectedHandles: ReadonlySet<number>;
  readonly hoveredHandleInfo: { readonly segmentIndex: number; readonly tangentField: TangentField } | null;
}
