import { useState } from 'react';
import { TimelinePanel } from '#animation/timeline/ui';
import { useEditor } from '../../useEditor';
import { useWorkspaceSettings } from '../../workspace/useWorkspaceSettings';
import { timelineCallbacks } from './timelineCallbacks';

/** The timeline of the edited composition, made anew for each. */
export function EditorTimeline() {
  const editor = useEditor();
  const { scrollSensitivity } = useWorkspaceSettings();
  const [callbacks] = useState(() => timelineCallbacks(editor));
  const { compositionId, ...shown } = useEditor((state) => ({
    compositionId: state.compositionId,
    project: state.view,
    selected: state.selectedLayerId,
    selectedKeys: state.selectedKeys,
    layerSelection: state.selectedLayerIds,
    readOnly: state.isReadOnly,
    keyframeMode: state.keyframeMode,
    autoKey: state.autoKey,
    revealLayer: state.revealLayer,
    canPasteKey: state.keyClipboard !== null,
  }));
  return (
    <TimelinePanel
      key={compositionId ?? ''}
      time={editor.playback.time}
      scrollSensitivity={scrollSensitivity}
      {...shown}
      {...callbacks}
    />
  );
}
