/*
 * Decides from the editor's state whether the canvas has something to show, and if not, renders a
 * button that opens the shapes sheet. It renders nothing as soon as a layer exists or a drawing
 * bar is there.
 */
import { ShapesIcon } from '@phosphor-icons/react/dist/csr/Shapes';
import { translate } from '#platform';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { WayOfTexts } from '../../shapes/WayOfTexts';
import { useEditor } from '../../useEditor';
import { drawingBarOf } from '../tools/canvasTools';
import styles from './EmptyCanvas.module.css';

/** Covers a composition without layers and leads to its first shape. */
export function EmptyCanvas() {
  const { screen } = useEditor();
  const isEmpty = useEditor(isCanvasEmpty);
  if (!isEmpty) return null;
  return (
    <div className={styles.canvas}>
      <div className={styles.empty}>
        <button type="button" className={styles.first} onClick={() => screen.openSheet('shapes')}>
          <ShapesIcon size={36} />
          <strong>{translate('Content Area')}</strong>
          <span>{translate('Добавьте первую фигуру')}</span>
        </button>
        <small>
          <WayOfTexts />
        </small>
      </div>
    </div>
  );
}

function isCanvasEmpty(state: AnimationEditorState): boolean {
  // A drawing bar counts as content too, so the cover is out of the way before the first stroke
  // has become a layer.
  return !state.view.layers.length && !drawingBarOf(state);
}
