/*
 * Draws the playback row: canvas size on the left, play in the middle, loop and history on the
 * right. What it shows comes from the editor's state, and clicks go to the playback and document
 * operations, whose changes bring the row up to date through `useEditor`. It doesn't follow the
 * current time, so running playback alone gives it nothing new to show.
 */
import { ArrowsInIcon } from '@phosphor-icons/react/dist/csr/ArrowsIn';
import { ArrowsOutIcon } from '@phosphor-icons/react/dist/csr/ArrowsOut';
import { ArrowUUpLeftIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpLeft';
import { ArrowUUpRightIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpRight';
import { translate } from '#platform';
import { GlyphIcon, IconButton } from '#platform/ui';
import { useEditor } from '../useEditor';
import styles from './PlaybackToolbar.module.css';

/** Plays the composition and goes back and forth in its history. The play button stands in the middle of the row. */
export function PlaybackToolbar() {
  const { playback, document } = useEditor();
  // Undo and redo are off in a read-only editor even if there is history. Play, loop and the
  // canvas size don't depend on `isReadOnly`.
  const { playing, loop, expanded, canUndo, canRedo } = useEditor((state) => ({
    playing: state.playing,
    loop: state.loop,
    expanded: state.expanded,
    canUndo: state.canUndo && !state.isReadOnly,
    canRedo: state.canRedo && !state.isReadOnly,
  }));
  // The playback handlers can be passed without a wrapper because they take no parameters and work
  // on the store instead of `this`; a wrapper is needed once one of them accepts an argument, or
  // it would receive the click event. Play and canvas size change their label and icon with the
  // state, while loop keeps its label and tells its state through `aria-pressed`.
  return (
    <div role="toolbar" aria-label={translate('Воспроизведение анимации')} className={styles.bar}>
      <div className={styles.before}>
        <IconButton
          label={translate(expanded ? 'Обычный размер холста' : 'Развернуть холст')}
          active={expanded}
          onClick={playback.toggleExpanded}
        >
          {expanded ? <ArrowsInIcon /> : <ArrowsOutIcon />}
        </IconButton>
      </div>
      <IconButton
        label={translate(playing ? 'Пауза' : 'Воспроизвести')}
        className={styles.play}
        // Its tooltip would lie on the film for as long as the mouse rests.
        {...(playing && { 'data-tooltip': 'false', title: '' })}
        onClick={playback.togglePlayback}
      >
        <GlyphIcon name={playing ? 'pause' : 'play'} size={22} filled />
      </IconButton>
      <div className={styles.after}>
        <IconButton label={translate('Повторять')} active={loop} aria-pressed={loop} onClick={playback.toggleLoop}>
          <GlyphIcon name="repeat" size={18} />
        </IconButton>
        <span className={styles.history}>
          <IconButton label={translate('Отменить действие')} disabled={!canUndo} onClick={document.undoEdit}>
            <ArrowUUpLeftIcon />
          </IconButton>
          <IconButton label={translate('Повторить действие')} disabled={!canRedo} onClick={document.redoEdit}>
            <ArrowUUpRightIcon />
          </IconButton>
        </span>
      </div>
    </div>
  );
}
