/*
 * Floats a hint over the canvas that depends on the active tool. For the pen, an instruction gives
 * way to buttons as vertices accumulate; for other drawing tools, a sentence appears once the user
 * has hesitated. The hesitation hook is called before the first return, because hooks have to run
 * in the same order at each render, whichever tool is active.
 */
import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { useEffect, useState } from 'react';
import { finishPath } from '#design/canvas';
import type { Editor } from '#design/editor';
import { listen, translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import type { DesignShell } from './createDesignShell';
import styles from './DrawingHint.module.css';

/** What the tool in the hand waits for. A line of the pen ends here, too, where there is no keyboard. */
export function DrawingHint({ shell, editor }: { shell: DesignShell; editor: Editor }) {
  const { activeTool, penState } = editor.state;
  const isHesitating = useHesitation(activeTool);
  // Without a pen state the count is 0 and only the instruction shows. One vertex adds cancelling,
  // two replace the instruction with finishing an open line, and three also offer to close the
  // path.
  const count = penState?.vertices.length ?? 0;
  if (activeTool === 'PEN')
    return (
      <div data-floating className={styles.hint}>
        {count < 2 && <span role="status">{translate('Касание — точка · потяните — кривая')}</span>}
        {count > 1 && (
          <Button onClick={() => shell.act(() => finishPath(editor, false))}>{translate('Закончить линию')}</Button>
        )}
        {count > 2 && (
          <Button
            kind="main"
            icon={<CheckIcon weight="bold" />}
            onClick={() => shell.act(() => finishPath(editor, true))}
          >
            {translate('Замкнуть')}
          </Button>
        )}
        {count > 0 && (
          <IconButton label={translate('Отменить рисование')} onClick={() => shell.act(editor.penCancel)}>
            <XIcon />
          </IconButton>
        )}
      </div>
    );
  if (!isHesitating || activeTool === 'SELECT' || activeTool === 'HAND') return null;
  const hint = activeTool === 'PENCIL' ? 'Рисуйте мышью или пальцем' : 'Протяните на холсте или нажмите Enter';
  return (
    <div data-floating className={styles.hint}>
      <span role="status">{translate(hint)}</span>
    </div>
  );
}

/** Whether a tool was taken and no pointer has moved since. Whoever draws all day sees no hint. */
function useHesitation(tool: string): boolean {
  // Holds the name of the tool, not a flag, so that a value left from an earlier tool can't match:
  // after a hint for PENCIL, a switch to another tool gives false at once, before an effect has
  // run.
  const [hesitantTool, setHesitantTool] = useState<string>();
  useEffect(() => {
    // A phone has no Enter to speak of.
    if (matchMedia('(pointer: coarse)').matches) return;
    const timer = setTimeout(() => setHesitantTool(tool), 1500);
    const end = listen(
      window,
      {
        // A move within the 1.5 seconds stops the timer, which starts again only when the tool
        // changes; a later move takes away the hint that already shows.
        pointermove() {
          clearTimeout(timer);
          setHesitantTool(undefined);
        },
      },
      true,
    );
    return () => {
      clearTimeout(timer);
      end();
    };
  }, [tool]);
  return hesitantTool === tool;
}
