import { ArrowUUpLeftIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpLeft';
import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { useEditor } from '../../useEditor';
import styles from './DrawingBar.module.css';

/** Under the canvas while the pen or the hand draws. */
export function DrawingBar() {
  const { canvas, document, store } = useEditor();
  const { tool, canUndo, count } = useEditor(({ tool, canUndo, penPoints }) => ({
    tool,
    canUndo,
    count: tool === 'pen' ? penPoints.length : 0,
  }));
  const leave = () => {
    canvas.cancelCanvasGesture();
    store.setState({ tool: 'select' });
  };
  if (tool === 'freehand')
    return (
      <div className={styles.bar}>
        <span>{translate('Рисуйте пальцем · каждый штрих — вектор')}</span>
        <IconButton label="Отменить действие" disabled={!canUndo} onClick={document.undoEdit}>
          <ArrowUUpLeftIcon />
        </IconButton>
        <Button kind="main" icon={<CheckIcon weight="bold" />} onClick={leave}>
          {translate('Готово')}
        </Button>
      </div>
    );
  if (tool !== 'pen') return null;
  return (
    <div className={styles.bar}>
      <span>{count ? translate('{v0} точек', { v0: count }) : translate('Касание — точка · потяните — кривая')}</span>
      <Button disabled={count < 2} onClick={() => canvas.finishPenPath(false)}>
        {translate('Линия')}
      </Button>
      <Button
        kind="main"
        icon={<CheckIcon weight="bold" />}
        disabled={count < 3}
        onClick={() => canvas.finishPenPath()}
      >
        {translate('Замкнуть')}
      </Button>
      <IconButton label="Отменить рисование" onClick={leave}>
        <XIcon />
      </IconButton>
    </div>
  );
}
