/*
 * Joins the editor's state and the workspace settings into one derived store for the timeline, and
 * adds the callbacks and the time to it. An owner belongs to one composition: after a switch to
 * another one it goes on showing the last state of its own. The time is handed over beside
 * `shown`, not as a field of it.
 */
import type { TimelineOwner } from '#animation/timeline/ui';
import { derivedStore } from '#platform';
import { timelineOfOthers } from '../../collaboration/timelineOfOthers';
import type { Editor } from '../../Editor';
import { workspaceSettings } from '../../workspace/WorkspaceSettings';
import { timelineCallbacks } from './timelineCallbacks';

/** What the timeline of a composition shows, for as long as that is the edited one, and what it can ask for. */
export function timelineOwner(editor: Editor, compositionId: string | null): TimelineOwner {
  const others = timelineOfOthers(editor);
  let edited = editor.state;
  const shown = derivedStore([editor.store, workspaceSettings], () => {
    // A switch of compositions reaches the old owner's store, too. Without this condition its
    // panel could show the layers of the other composition before it is taken away.
    if (editor.state.compositionId === compositionId) edited = editor.state;
    const collaboration = others(edited);
    // Without collaboration its field is missing altogether, since spreading a falsy value adds
    // nothing.
    return {
      ...(collaboration && { collaboration }),
      project: edited.view,
      selected: edited.selectedLayerId,
      selectedKeys: edited.selectedKeys,
      layerSelection: edited.selectedLayerIds,
      readOnly: edited.isReadOnly,
      scrollSensitivity: workspaceSettings.get().scrollSensitivity,
      keyframeMode: edited.keyframeMode,
      autoKey: edited.autoKey,
      revealLayer: edited.revealLayer,
      canPasteKey: edited.keyClipboard !== null,
    };
  });
  return { ...timelineCallbacks(editor), shown, time: editor.playback.time };
}
