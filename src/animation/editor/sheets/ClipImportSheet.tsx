/*
 * Offers the media import dialog for the open composition and brings its result into the project.
 * The dialog gets the state as rendered here and gives back a whole next project; `apply` checks
 * that this state still holds, commits, and then shows the new clip, selected, on the timeline.
 */
import type { AnimationProject } from '#animation/document';
import { changedMeanwhile, checkStillShown, commitReadable } from '../imports/importIntoView';
import { startOfNew } from '../playback/startOfNew';
import { useEditor } from '../useEditor';
import { useScreens } from './useScreens';

/** Brings a video clip or a sequence of frames into the edited composition, at the playhead. */
export function ClipImportSheet() {
  const editor = useEditor();
  const { screen, store, playback } = editor;
  const { project, compositionId, view, time, isReadOnly } = useEditor((state) => ({
    project: state.project,
    compositionId: state.compositionId,
    view: state.view,
    time: startOfNew(state),
    isReadOnly: state.isReadOnly,
  }));
  const formats = useScreens('formats');
  if (!formats || isReadOnly) return null;

  /** Throws what the sheet shall tell. */
  function apply(next: AnimationProject): void {
    // An import can end after the project became read-only, so the live state is asked and not the
    // rendered one.
    if (editor.state.isReadOnly) throw new Error(changedMeanwhile);
    const madeOf = { project, compositionId, view };
    checkStillShown(editor, madeOf);
    if (!commitReadable(editor, next, 'Импорт', madeOf)) return;
    // The seek and the selection both rest on the new clip being the last layer of `next`.
    const clip = next.layers[next.layers.length - 1];
    playback.seekTime(clip.inPoint);
    store.setState({
      openSheet: null,
      selectedLayerId: clip.id,
      selectedLayerIds: null,
      selectedKeys: [],
      tool: 'select',
      activePanel: 'timeline',
    });
  }
  return (
    <formats.MediaImportSheet project={view} root={project} time={time} onApply={apply} onClose={screen.closeSheet} />
  );
}
