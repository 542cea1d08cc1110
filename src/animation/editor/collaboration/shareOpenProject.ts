import type { AnimationEditorState } from '../AnimationEditorState';
import type { Editor } from '../Editor';

export const canShare = ({ shared, isEmbedded }: AnimationEditorState) => !shared && !isEmbedded;

/** Lets others work on the open project, too. The host shows why it couldn't be done. */
export function shareOpenProject({ services, state, document }: Editor): void {
  document.endEditorGestures();
  services.onMakeCollaborative(state.project);
}
