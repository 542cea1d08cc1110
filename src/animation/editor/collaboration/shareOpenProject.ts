import type { Editor } from '../Editor';
import type { EditorState } from '../EditorState';

export const canShare = ({ shared, isEmbedded }: EditorState) => !shared && !isEmbedded;

/** Lets others work on the open project, too. The host shows why it couldn't be done. */
export function shareOpenProject({ services, state, document }: Editor): void {
  document.endEditorGestures();
  services.onMakeCollaborative(state.project);
}
