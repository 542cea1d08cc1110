/*
 * Turns a shared place into one store update: opens the place's composition if another one is
 * open, changes its ticks into seconds within that composition's duration, and selects the layer
 * only if it exists there. Followed participants and comments both come through here, so the
 * fields that a comment lacks fall back to defaults.
 */
import { compositionAsProject } from '#animation/document';
import { clamp } from '#basics';
import type { Editor } from '../Editor';
import type { SharedPlace } from './EditorSession';
import { ticksPerFrame } from './presenceOf';

/** Shows what another participant sees, or the place that a comment is about. */
export function followParticipantView(editor: Editor, presence: SharedPlace): void {
  // `state` is not taken out here: opening the composition can replace it, so the lines below read
  // it anew.
  const { store, services, document } = editor;
  if (presence.compositionId !== editor.state.compositionId) document.openComposition(presence.compositionId);
  const view = compositionAsProject(editor.state.project, presence.compositionId);
  const { selectedLayerId = null, panel, preview, timeline, playing = false } = presence;
  const { following = false, followPaused = false } = services.session?.getSnapshot() ?? {};
  store.setState({
    time: clamp(presence.timeTick / (view.fps * ticksPerFrame), 0, view.duration),
    selectedLayerIds: null,
    selectedLayerId: view.layers.some(({ id }) => id === selectedLayerId) ? selectedLayerId : null,
    playing,
    activePanel: panel === 'layers' || panel === 'effects' ? panel : 'timeline',
    followView: (following && !followPaused && timeline) || null,
    ...(preview && { zoom: clamp(preview.zoom, 0.25, 4) }),
  });
}
