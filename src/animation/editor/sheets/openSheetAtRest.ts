import type { Editor } from '../Editor';
import type { EditorSheet } from '../EditorState';

/** Opens a sheet and stops playback, for sheets that work on the frame that shows. */
export function openSheetAtRest({ store }: Editor, openSheet: EditorSheet): void {
  store.setState({ playing: false, openSheet });
}
