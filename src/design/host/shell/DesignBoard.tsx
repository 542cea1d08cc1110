import { useEffect, useRef, useState } from 'react';
import { type CanvasField, followPointers, followWheel, selectForMenu } from '#design/canvas';
import type { Editor } from '#design/editor';
import { mountDesignCanvas } from '#design/render';
import type { Rect } from '#design/scene';
import { bindCanvasTextInput } from '#design/text';
import { isWalking, translate } from '#platform';
import { CanvasFieldInput } from './CanvasFieldInput';
import type { DesignShell } from './createDesignShell';
import styles from './DesignEditorShell.module.css';
import { followLook } from './followLook';
import { followTurns } from './followTurns';
import { followTyping } from './followTyping';

interface DesignBoardProps {
  shell: DesignShell;
  editor: Editor;
  /** Whether the canvas can show anything. */
  onShow(isShown: boolean): void;
}

/** The canvas on which the design lies. */
export function DesignBoard({ shell, editor, onShow }: DesignBoardProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  /** Whether the last press was a key's. Firefox tells no other way what has opened the menu. */
  const isByKey = useRef(false);
  const [field, openField] = useState<CanvasField | null>(null);
  /** How many canvases have lost the graphics card for good, each of which gave way to the next. */
  const [lost, setLost] = useState(0);
  useEffect(() => {
    const element = canvas.current;
    if (!element) return;
    let isGone = false;
    const mount = () =>
      mountDesignCanvas(element, editor, {
        getOverlayObstacles: () => floatingControls(element),
        onFailure: () => shell.showFailure(''),
        onCardLost: () => setLost(lost + 1),
        onPresentation: (colorSpace) => onShow(colorSpace !== null),
      });
    // While somebody works on the studio, React begins each effect twice, and two that draw on one canvas leave it blank.
    const mounted = Promise.resolve()
      .then(() => (isGone ? undefined : mount()))
      .then(
        (board) => {
          if (isGone || !board) return board;
          if (!board.renderer) shell.showFailure('');
          else if (lost) shell.changeBoard(element);
          else {
            shell.ready(element);
            // Before anybody sees it: the view is another one now.
            board.renderNow();
          }
          return board;
        },
        (failure) => {
          if (!isGone) shell.showFailure(failure);
        },
      );
    const isEnabled = shell.isIdle;
    const tell = (failure: unknown) =>
      shell.act(() => {
        throw failure;
      });
    const endings = [
      followLook(editor),
      followTurns(element, editor),
      followTyping(element, editor),
      followWheel(element.parentElement ?? element, editor),
      followPointers(element, editor, { isEnabled, tell, openField }),
      bindCanvasTextInput(element, editor.textEditing, {
        isEnabled,
        onEditingChange: editor.store.subscribe,
        label: translate('Текст на холсте'),
      }),
    ];
    return () => {
      isGone = true;
      for (const end of endings) end();
      mounted.then((board) => board?.destroy());
    };
  }, [shell, editor, onShow, lost]);
  return (
    <>
      <canvas
        key={lost}
        ref={canvas}
        tabIndex={0}
        aria-label={translate('Холст дизайна')}
        className={styles.canvas}
        // Browsers would also show the focus whenever the palette gives it back.
        onFocus={({ currentTarget }) => currentTarget.toggleAttribute('data-by-key', isWalking())}
        onKeyDown={() => {
          isByKey.current = true;
        }}
        onPointerDown={() => {
          isByKey.current = false;
        }}
        onContextMenu={(event) => {
          event.preventDefault();
          if (!shell.isIdle()) return;
          shell.leaveField();
          selectForMenu(editor, event.currentTarget, event.nativeEvent, isByKey.current);
          const { clientX: x, clientY: y } = event;
          const { left, top } = event.currentTarget.getBoundingClientRect();
          shell.showMenu({ x, y, place: editor.screenToCanvas(x - left, y - top) });
        }}
      />
      {field && <CanvasFieldInput field={field} act={shell.act} onClose={() => openField(null)} />}
    </>
  );
}

/** Where controls lie over the canvas, in its own pixels. */
function floatingControls(canvas: HTMLCanvasElement): Rect[] {
  const board = canvas.getBoundingClientRect();
  const controls = canvas.closest('[data-design-editor]')?.querySelectorAll('[data-floating]') ?? [];
  return [...controls].flatMap((control) => {
    const { left, top, width, height } = control.getBoundingClientRect();
    return width ? { x: left - board.left, y: top - board.top, width, height } : [];
  });
}
