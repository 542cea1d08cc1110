import type { AnimatableProperty, AnimationProject, AnyKeyRef, Keyframe } from '#animation/document';
import type { KeyframeMode, TimelineViewState } from '#animation/timeline';
import type { Vector } from '#basics';
import type { PenPoint } from './canvas/paths/PenPoint';
import type { SnapGuides } from './canvas/snapping/SnapTarget';
import type { DrawnStroke } from './canvas/strokes/brushOf';
import type { CanvasToolName } from './canvas/tools/canvasTools';
import type { SharedWork } from './collaboration/SharedWork';

/** Everything that the editor's screen can show. Only operations change it. */
export interface AnimationEditorState {
  /** Replaced whole by every edit; parts that stayed the same stay the same objects. */
  project: AnimationProject;
  /** The edited composition seen as a project of its own; `project` itself for the main one. All editing works on this. */
  view: AnimationProject;
  /** The edited composition; null is the main one. */
  compositionId: string | null;
  /** The compositions entered on the way here, the main one first. */
  compositionPath: readonly (string | null)[];
  canUndo: boolean;
  canRedo: boolean;
  /** What the user did last, by its name in the history; another object for each step, also back and forward. */
  lastStep: { readonly label: string } | null;
  /** How many steps of this user lie behind what is shown. Undo goes back by one, redo on by one. */
  stepsDone: number;
  /** A viewer of a shared project changes nothing. */
  isReadOnly: boolean;
  /** Null while nobody else works on the project. */
  shared: SharedWork | null;

  /** Seconds; on the frame grid except during playback. */
  time: number;
  /** The same while only the studio itself has gone there, to show what a motion or a look does; null once somebody has moved the playhead. */
  unaskedTime: number | null;
  playing: boolean;
  loop: boolean;
  /** The playback area is shown enlarged. */
  expanded: boolean;

  selectedLayerId: string | null;
  /** The layers chosen together; null unless several were picked. */
  selectedLayerIds: readonly string[] | null;
  /** Without duplicates; the last one is the primary key. */
  selectedKeys: readonly AnyKeyRef[];
  /** A vertex of the selected path's first contour. */
  selectedPointIndex: number | null;
  /** A layer, or one of its effects, that the timeline is asked to scroll to. */
  revealLayer: { id: string; effectId?: string } | null;
  /** The effects panel was opened to animate the chosen layers, and begins with the motions. */
  offersMotions: boolean;
  keyClipboard: CopiedKeys | null;

  tool: CanvasToolName;
  /** The tool that the hand, which only moves the view, gives way to again. */
  toolBehindHand: CanvasToolName;
  autoKey: boolean;
  keyframeMode: KeyframeMode;
  /** A factor; 1 shows the whole composition. */
  zoom: number;
  /** Screen pixels. */
  pan: Vector;
  aspectLocked: boolean;
  snapToGuides: boolean;
  snapToPixels: boolean;
  /** The size of the canvas area, in screen pixels. */
  stageSize: { width: number; height: number };
  /** The pen path that is being drawn, in composition units. */
  penPoints: readonly PenPoint[];
  /** The points that undo took from it. The last one comes back first. */
  undonePoints: readonly PenPoint[];
  /** The colour on which it was begun; empty for gradients and pictures. */
  penGround: string;
  /** The layers that were drawn by hand since that tool was taken up. */
  drawnStrokes: readonly DrawnStroke[];
  /** The selection frame that is being drawn, from its first corner to the pointer, in composition units. */
  marquee: readonly [from: Vector, to: Vector] | null;
  /** What the open drag has snapped to on each axis; null while nothing is dragged that could snap. */
  snapGuides: SnapGuides | null;

  timelineView: TimelineViewState;
  /** The timeline of the participant who is being followed. */
  followView: TimelineViewState | null;
  timelineHeight: number;

  /** The panel that has the room below the canvas where there is only room for one. */
  activePanel: EditorPanel;
  /** A section of the properties panel that it scrolls to when it opens. */
  revealSection: string | null;
  projectPanelTab: 'project' | 'layers';
  /** The one sheet or dialog above the screen. */
  openSheet: EditorSheet | null;

  /** Files are on their way into the project. */
  importing: boolean;
  /** The share of them that is read; 0 while nobody knows. */
  importProgress: number;

  /** The outcome of the last autosave; empty when there is nothing to report. */
  saveStatus: string;
  closing: boolean;
  /** The editor stands in a dialog of another screen. */
  isEmbedded: boolean;
  /** What alone will be kept of the edited layer, if not all of it. Nothing else changes along with it. */
  soleProperty?: AnimatableProperty | undefined;
}

export interface CopiedKey {
  property: AnimatableProperty;
  key: Keyframe;
}

/** The copied key that was chosen last. */
export interface CopiedKeys extends CopiedKey {
  /** All of its layer, where there are several. */
  keys?: readonly CopiedKey[];
  /** All, where they come from several layers, to which they go back. Pages from before this field take those above. */
  ofLayers?: readonly KeysOfLayer[];
}

/** A key of an effect's parameter. */
export interface CopiedEffectKey {
  /** Its kind. */
  effect: string;
  effectId: string;
  parameter: string;
  key: Keyframe;
}

export interface KeysOfLayer {
  layerId: string;
  keys: readonly CopiedKey[];
}

export type EditorPanel = 'timeline' | 'effects' | 'properties' | 'layers';

export type EditorSheet =
  | 'shapes'
  | 'insert'
  | 'clipImport'
  | 'export'
  | 'addons'
  | 'plugins'
  | 'kits'
  | 'compositionSettings'
  | 'workspaceSettings'
  | 'compositionLibrary'
  | 'compositionInsert'
  | 'assistant'
  | 'commands'
  | 'shortcuts'
  | 'layerTiming';
