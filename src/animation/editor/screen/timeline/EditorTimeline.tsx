import { useMemo } from 'react';
import { TimelinePanel } from '#animation/timeline/ui';
import { useEditor } from '../../useEditor';
import { timelineOwner } from './timelineOwner';

/** The timeline of the edited composition, made anew for each. */
export function EditorTimeline() {
  const editor = useEditor();
  const compositionId = useEditor((state) => state.compositionId);
  const owner = useMemo(() => timelineOwner(editor, compositionId), [editor, compositionId]);
  return <TimelinePanel key={compositionId ?? ''} owner={owner} />;
}
