/*
 * Puts the host's SharedPanel around an open shared project and connects it to the editor.
 * Comments and the dismissal of one are written into `shared` in the store, from where the chosen
 * comment comes back as a prop. Jumps move the editor's view, and the remaining callbacks go to
 * the services, the playback or the screen.
 */
import { type ComponentType, useMemo } from 'react';
import { derivedStore } from '#platform';
import { useEditor } from '../useEditor';
import { followParticipantView } from './followParticipantView';
import { panelContext } from './panelContext';
import type { VariantEditorProps } from './SharedPanelProps';
import styles from './SharedProject.module.css';

/** Who else is there, and everything that people keep around a shared project. */
export function SharedProject({ VariantEditor }: { VariantEditor: ComponentType<VariantEditorProps> }) {
  const editor = useEditor();
  const { store, services, playback } = editor;
  const { roomId, selectedCommentId } = useEditor(({ shared }) => ({
    roomId: shared?.roomId,
    selectedCommentId: shared?.selectedCommentId ?? null,
  }));
  const { session, SharedPanel } = services;
  // The panel gets a store instead of values, so it can follow time and selection by itself. The
  // hook has to stand before the early return.
  const context = useMemo(() => derivedStore([store], () => panelContext(store.getState())), [store]);
  if (roomId === undefined || !session || !SharedPanel) return null;
  // beginSessionAction looks for this mark: work in the panel neither opens an undo step nor ends
  // the following of somebody. The room as key gives another room a fresh panel.
  return (
    <div data-edits="nothing" className={styles.shared}>
      <SharedPanel
        key={roomId}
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
        notify={editor.screen.notify}
        Editor={VariantEditor}
      />
    </div>
  );
}
