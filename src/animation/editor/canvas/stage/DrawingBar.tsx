/*
 * Shows the hint, the undo button and the tool's own buttons for as long as `drawingBarOf` gives a
 * bar for the state. What can be pressed is read from the editor's state through selectors, in the
 * bar and in each button by itself.
 */
import { ArrowUUpLeftIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpLeft';
import { translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { canTakeBack } from '../../document/undo/canTakeBack';
import { useEditor } from '../../useEditor';
import type { DrawingButton } from '../tools/CanvasTool';
import { drawingBarOf } from '../tools/canvasTools';
import styles from './DrawingBar.module.css';

/** Under the canvas while something is drawn by hand. */
export function DrawingBar() {
  // `undoEdit` is passed on below as a bare function, so it must work without its object.
  const { document } = useEditor();
  const bar = useEditor(drawingBarOf);
  // Hooks have to run in the same order at each render, so this one comes before the early return
  // and copes with a missing bar.
  const hint = useEditor((state) => bar?.hint(state));
  const hasUndo = useEditor(canTakeBack);
  const isBegun = useEditor(({ penPoints }) => penPoints.length > 0);
  if (!bar) return null;
  // React would write a plain `false` into a data attribute as text, so `undefined` is used to
  // leave it out.
  return (
    <div className={styles.place}>
      <div className={styles.bar} data-begun={isBegun || undefined}>
        <span>{hint}</span>
        <IconButton label={translate('Отменить действие')} disabled={!hasUndo} onClick={document.undoEdit}>
          <ArrowUUpLeftIcon />
        </IconButton>
        {bar.buttons.map((button) => (
          <BarButton key={button.label} {...button} />
        ))}
      </div>
    </div>
  );
}

/**
 * The icon is renamed with a capital letter, since JSX takes a lower-case name for an HTML
 * element.
 */
function BarButton({ label, icon: Icon, isRound, isMain, isUsable = always, run }: DrawingButton) {
  const editor = useEditor();
  const disabled = !useEditor(isUsable);
  const shared = { disabled, onClick: () => run(editor) };
  // A round button has room for its icon only, so the text goes to `label` instead of inside.
  if (isRound)
    return (
      <IconButton label={translate(label)} {...shared}>
        {Icon && <Icon />}
      </IconButton>
    );
  return (
    <Button kind={isMain ? 'main' : 'plain'} icon={Icon && <Icon weight="bold" />} {...shared}>
      {translate(label)}
    </Button>
  );
}

/**
 * One shared function, so a button without a condition keeps the same selector from render to
 * render.
 */
const always: (state: AnimationEditorState) => boolean = () => true;
