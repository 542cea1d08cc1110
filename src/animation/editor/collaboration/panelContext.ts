/*
 * Sums up the editor's state as one place, with the last of the selected keys as the one that
 * counts.
 */
import type { AnimationEditorState } from '../AnimationEditorState';
import type { PanelContext } from './SharedPanelProps';

/** Where the user is, for comments and variants. */
export function panelContext({
  compositionId,
  time,
  view,
  selectedLayerId,
  selectedKeys,
  timelineView,
}: AnimationEditorState): PanelContext {
  // Undefined when no key is selected; the property then comes from the timeline. A key of a layer
  // other than the selected one gives no keyframeId.
  const key = selectedKeys.at(-1);
  return {
    compositionId,
    time,
    fps: view.fps,
    layerId: selectedLayerId ?? undefined,
    keyframeId: key?.layerId === selectedLayerId ? key?.id : undefined,
    property: key?.property ?? timelineView.property,
  };
}
