import { type ComponentType, useEffect, useMemo, useState } from 'react';
import type { VariantEditorProps } from '#collaboration/screens/ui';
import { derivedStore, withTexts } from '#platform';
import { useEditor } from '../useEditor';
import { followParticipantView } from './followParticipantView';
import { panelContext } from './panelContext';
import styles from './SharedProject.module.css';

/** Who else is there, and everything that people keep around a shared project. It is loaded with the first one. */
export function SharedProject({ VariantEditor }: { VariantEditor: ComponentType<VariantEditorProps> }) {
  const editor = useEditor();
  const { store, services, playback, screen } = editor;
  const { roomId, selectedCommentId } = useEditor(({ shared }) => ({
    roomId: shared?.roomId,
    selectedCommentId: shared?.selectedCommentId ?? null,
  }));
  const [screens, setScreens] = useState<typeof import('#collaboration/screens/ui')>();
  const isShared = roomId !== undefined;
  useEffect(() => {
    if (isShared) withTexts(import('#collaboration/screens/ui')).then(setScreens, screen.notifyFailure);
  }, [isShared, screen]);
  const context = useMemo(() => derivedStore([store], () => panelContext(store.getState())), [store]);
  if (!isShared || !services.session) return null;
  return (
    <div data-edits="nothing" className={styles.shared}>
      {screens && (
        <screens.CollaborationProjectPanel
          key={roomId}
          client={services.session}
          context={context}
          selectedCommentId={selectedCommentId}
          onDismissComment={() =>
            store.setState(({ shared }) => ({ shared: shared && { ...shared, selectedCommentId: null } }))
          }
          onJump={(place) => followParticipantView(editor, place)}
          onLocalCopy={services.onLocalCopy}
          onDuplicate={services.onMakeCollaborative}
          onClose={services.onClose}
          onPause={playback.stopPlayback}
          onComments={(comments) => store.setState(({ shared }) => ({ shared: shared && { ...shared, comments } }))}
          Editor={VariantEditor}
        />
      )}
    </div>
  );
}
