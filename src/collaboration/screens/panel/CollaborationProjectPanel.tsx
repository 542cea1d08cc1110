/*
 * Creates the panel of one session, starts it on mount, and provides it to the bars and dialogs
 * below. The panel outlives single renders, so it reaches the editor's callbacks through a ref
 * that each render refreshes. Dialogs shows whatever the panel's state holds open: the tabs, a
 * preview or the variant editor.
 */
import { useEffect, useRef, useState } from 'react';
import type { SharedPanelProps } from '#animation/editor/ui';
import { pageOrigin } from '#collaboration/session';
import { fetchApi, pageClock } from '#platform';
import { CollaborationLiveBar } from '../bar/CollaborationLiveBar';
import { MediaProgress } from '../bar/MediaProgress';
import { RecoveryBar } from '../bar/RecoveryBar';
import { RoomReport } from '../bar/RoomReport';
import { VariantEditorDialog } from '../variants/VariantEditorDialog';
import { CollaborationPanel } from './CollaborationPanel';
import { createProjectPanel } from './createProjectPanel';
import type { PanelSession } from './PanelServices';
import { PreviewDialog } from './PreviewDialog';
import { PanelProvider, usePanel } from './usePanel';

interface CollaborationProjectPanelProps extends SharedPanelProps {
  client: PanelSession;
}

/** Everything that people see around an open shared project. Another session needs another panel, by a React `key`. */
export function CollaborationProjectPanel(props: CollaborationProjectPanelProps) {
  const { client, context, selectedCommentId, onDismissComment, Editor } = props;
  // The panel is created once and would otherwise go on calling the callbacks of the first render.
  // The arrow functions below read the ref at the time of the call, so they reach the newest
  // props.
  const latest = useRef(props);
  latest.current = props;
  // The initializer runs only on mount, so a later client or context is ignored; that is why
  // another session needs another key.
  const [panel] = useState(() =>
    createProjectPanel(client, {
      context,
      request: fetchApi,
      currentOrigin: pageOrigin,
      clock: pageClock,
      isVisible: () => document.visibilityState === 'visible',
      events: window,
      onJump: (place) => latest.current.onJump(place),
      onLocalCopy: (project) => latest.current.onLocalCopy(project),
      onDuplicate: (project) => latest.current.onDuplicate(project),
      onClose: () => latest.current.onClose(),
      onPause: () => latest.current.onPause(),
      onComments: (comments) => latest.current.onComments(comments),
      notify: (text) => latest.current.notify(text),
    }),
  );
  // Whatever start returns is the cleanup, which React calls on unmount.
  useEffect(() => panel.start(), [panel]);
  useEffect(() => {
    // Opens the tab when the choice changes, but doesn't close it when the choice is cleared.
    // Choosing the same comment twice in a row changes nothing here, unless it was dismissed in
    // between.
    if (selectedCommentId) panel.open('comments');
  }, [panel, selectedCommentId]);
  return (
    <PanelProvider value={panel}>
      <CollaborationLiveBar />
      <RoomReport />
      <MediaProgress />
      <RecoveryBar />
      <Dialogs selectedCommentId={selectedCommentId} onDismissComment={onDismissComment} Editor={Editor} />
    </PanelProvider>
  );
}

/**
 * A component of its own, because usePanel reads the provider, which the component above only
 * renders.
 */
function Dialogs({
  selectedCommentId,
  onDismissComment,
  Editor,
}: Pick<CollaborationProjectPanelProps, 'selectedCommentId' | 'onDismissComment' | 'Editor'>) {
  const panel = usePanel();
  const { tab, preview, variantEditor } = usePanel(({ tab, preview, variantEditor }) => ({
    tab,
    preview,
    variantEditor,
  }));
  return (
    <>
      {tab && (
        <CollaborationPanel
          tab={tab}
          selectedCommentId={selectedCommentId}
          onClose={() => {
            // Both are needed: the tab lives in the panel's state, but the chosen comment belongs
            // to the owner of the props, who must be told to drop it.
            panel.close();
            onDismissComment();
          }}
        />
      )}
      {preview && <PreviewDialog {...preview} onClose={panel.closePreview} />}
      {variantEditor && <VariantEditorDialog key={variantEditor.variant.id} {...variantEditor} Editor={Editor} />}
    </>
  );
}
