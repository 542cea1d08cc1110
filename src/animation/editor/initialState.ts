/*
 * Gives the complete state an editor starts with: the project itself in view, nothing selected,
 * the playhead at 0 and nothing to undo. Most values are fixed, but the keyframe mode and the
 * height of the timeline are asked for on each call, so a changed setting shows in editors opened
 * later.
 */
import type { AnimatableProperty, AnimationProject } from '#animation/document';
import type { AnimationEditorState } from './AnimationEditorState';
import { defaultKeyframeMode } from './keys/defaultKeyframeMode';
import { workspaceSettings } from './workspace/WorkspaceSettings';

/** The editor as it opens a project. */
export function initialState(
  project: AnimationProject,
  isEmbedded = false,
  soleProperty?: AnimatableProperty,
): AnimationEditorState {
  // `project` and `view` begin as the same object, and a `compositionId` of null goes with that,
  // as does the path with its single null. Proportions are locked unless the editor opens for a
  // sole property.
  return {
    project,
    view: project,
    compositionId: null,
    compositionPath: [null],
    canUndo: false,
    canRedo: false,
    lastStep: null,
    stepsDone: 0,
    isReadOnly: false,
    shared: null,

    time: 0,
    unaskedTime: null,
    playing: false,
    loop: true,
    expanded: false,

    selectedLayerId: null,
    selectedLayerIds: null,
    selectedKeys: [],
    selectedPointIndex: null,
    revealLayer: null,
    offersMotions: false,
    keyClipboard: null,

    tool: 'select',
    toolBehindHand: 'select',
    autoKey: false,
    keyframeMode: defaultKeyframeMode(),
    zoom: 1,
    pan: [0, 0],
    aspectLocked: !soleProperty,
    snapToGuides: true,
    snapToPixels: false,
    stageSize: { width: 320, height: 320 },
    penPoints: [],
    undonePoints: [],
    penGround: '',
    drawnStrokes: [],
    marquee: null,
    snapGuides: null,

    timelineView: { zoom: 1, scrollTop: 0, mode: 'layers' },
    followView: null,
    timelineHeight: workspaceSettings.get().desktopTimelineHeight,

    activePanel: 'timeline',
    revealSection: null,
    projectPanelTab: 'project',
    openSheet: null,

    importing: false,
    importProgress: 0,

    saveStatus: '',
    closing: false,
    isEmbedded,
    soleProperty,
  };
}
