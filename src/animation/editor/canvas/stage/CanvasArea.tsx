/*
 * Draws the composition outside React and lays the overlays of the current tool over it. A layout
 * effect creates the picture and redraws it straight from the store's changes, so playing a film
 * does not render the component for each frame. Only a changed `fault` or `barred` text comes back
 * as React state and shows a message. The frame's place and scale are also written by hand, in
 * `placeFrame`, while `watchSize` tells the view where the area lies.
 */
import { type CSSProperties, useId, useLayoutEffect, useRef, useState } from 'react';
import { effectScale } from '#animation/document';
import { translate } from '#platform';
import { Button, classNames } from '#platform/ui';
import type { AnimationEditorState } from '../../AnimationEditorState';
import type { Editor } from '../../Editor';
import { useEditor } from '../../useEditor';
import { canvasTools } from '../tools/canvasTools';
import { screenScale } from '../view/screenScale';
import { toScreen } from '../view/toScreen';
import styles from './CanvasArea.module.css';
import { type CanvasGaps, createCanvasPicture, restMs } from './createCanvasPicture';
import { DropTarget } from './DropTarget';
import { drawnScale, isReduced } from './drawnScale';
import { EmptyCanvas } from './EmptyCanvas';
import { listenToCanvas } from './listenToCanvas';
import { Marquee } from './overlays/Marquee';
import overlayStyles from './overlays/overlays.module.css';
import { PenPath } from './overlays/PenPath';
import { PointEditor } from './overlays/PointEditor';
import { SelectionBoxes } from './overlays/SelectionBoxes';
import { SelectionHandles } from './overlays/SelectionHandles';
import { SnapLines } from './overlays/SnapLines';
import { sharpenAfterZoom } from './sharpenAfterZoom';
import { placeFields, useDrawn } from './useDrawn';

/** The picture of the edited composition, and over it all that the pointer works with. */
export function CanvasArea() {
  const editor = useEditor();
  const { tool, background } = useEditor(({ tool, view }) => ({ tool, background: view.background }));
  // The cursors go to the stylesheet as custom properties, which `CSSProperties` does not know,
  // hence the cast. A tool without a pressed cursor keeps its usual one.
  const { cursor, pressedCursor, handles } = canvasTools[tool];
  const cursors = { '--cursor': cursor, '--pressed-cursor': pressedCursor ?? cursor } as CSSProperties;
  const Handles = handles && handleOverlays[handles];
  const namespace = useId();
  const area = useRef<HTMLDivElement>(null);
  const picture = useRef<HTMLDivElement>(null);
  const frame = useDrawn(placeFields, placeFrame);
  const [{ fault, isSlow, barred }, setGaps] = useState<CanvasGaps>(noGaps);
  // Turns true when the user asks to see a slow picture anyway, and is not set back while the
  // component lives. The change runs the effect below again, which creates a new picture with this
  // leave.
  const [mayHoldPage, setMayHoldPage] = useState(false);

  // Runs before the browser paints, so the first attempt to draw is made before anything is seen.
  useLayoutEffect(() => {
    if (!area.current || !picture.current) return;
    const { store } = editor;
    const canvas = createCanvasPicture(picture.current, namespace, mayHoldPage);
    let nextTry: ReturnType<typeof setTimeout> | undefined;
    let known: CanvasGaps | undefined;
    // Draws one state. Each call drops the waiting retry, so at most one is pending, and a retry
    // takes the store's state of that later moment instead of the one that failed.
    const show = (state: AnimationEditorState) => {
      const gaps = canvas.show(state.view, state.time, drawnScale(state));
      clearTimeout(nextTry);
      if (gaps.isTriedAgain) nextTry = setTimeout(() => show(store.getState()), restMs);
      // React keeps each call until it draws this part anew, and a playing film has hundreds of them in no time.
      if (known?.fault === gaps.fault && known.barred === gaps.barred) return;
      // A change of `isSlow` or `isTriedAgain` alone does not get here. `known` starts empty with
      // each new picture, so its first result replaces the gaps of the picture before.
      known = gaps;
      setGaps(gaps);
    };
    // The subscription reports only later changes, so the present state is drawn by hand.
    show(store.getState());
    const endings = [
      store.subscribe((state, before) => {
        // Compared by identity: an edit shows up only if it puts a new `view` into the state.
        // Zooming changes neither value, and redraws only when it leads to another effect scale.
        const isShown = state.view === before.view && state.time === before.time;
        if (!isShown || effectScale(drawnScale(state)) !== effectScale(drawnScale(before))) show(state);
      }),
      listenToCanvas(area.current, editor, canvas),
      sharpenAfterZoom(picture.current, editor),
      watchSize(area.current, editor),
      () => clearTimeout(nextTry),
    ];
    // The subscription ends first and the timer is cleared last, so no change of state can start a
    // new retry in between.
    return () => {
      for (const end of endings) end();
    };
  }, [editor, namespace, mayHoldPage]);

  // The picture's element stays in place during a fault and is only hidden by a class, because the
  // effect holds on to it and goes on drawing into it.
  return (
    <DropTarget>
      <div
        ref={area}
        className={styles.area}
        style={cursors}
        data-edits="canvas"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: shortcuts and the clipboard work on what has the focus
        tabIndex={0}
      >
        <div
          ref={frame}
          role="img"
          aria-label={translate('Холст анимации')}
          data-tool={tool}
          className={classNames(styles.frame, background === 'transparent' && 'checkerboard')}
        >
          <div ref={picture} aria-hidden="true" className={classNames(styles.picture, fault && styles.hidden)} />
        </div>
        <svg className={overlayStyles.overlay} aria-hidden="true">
          <SelectionBoxes />
          <Marquee />
          <SnapLines />
          {Handles && <Handles />}
          <PenPath />
        </svg>
        {fault ? (
          <div role="alert" className={styles.fault}>
            <p>{translate(fault)}</p>
            {isSlow && <Button onClick={() => setMayHoldPage(true)}>{translate('Всё равно показать')}</Button>}
          </div>
        ) : (
          <EmptyCanvas />
        )}
        {!fault && barred && (
          <p role="status" className={styles.barred}>
            <strong>{barred}</strong>
            {translate(
              'Эффекты рисуются слишком долго, поэтому холст их не показывает. Уменьшите их силу или масштаб слоя либо выключите лишние.',
            )}
          </p>
        )}
      </div>
    </DropTarget>
  );
}

/**
 * Stands only until the first `show` reports.
 */
const noGaps: CanvasGaps = { fault: '', isSlow: false, isTriedAgain: false, barred: '' };

/**
 * Keyed by the `handles` of a tool, with the same names by which `pressHandle` looks for a handle,
 * so what is drawn and what can be grabbed belong together.
 */
const handleOverlays = { frame: SelectionHandles, points: PointEditor };

/**
 * Fits the frame to the composition: 512 units at a scale of 0.5 make it 256 pixels wide, with its
 * corner where the composition's origin lies in the area.
 */
function placeFrame(frame: HTMLDivElement, state: AnimationEditorState): void {
  const { width, height } = state.view;
  const scale = screenScale(state);
  const [left, top] = toScreen(state)([0, 0]);
  // Replaces the whole inline style, so the frame can't be given another one in the JSX.
  frame.style.cssText = `width: ${width * scale}px; height: ${height * scale}px; transform: translate(${left}px, ${top}px)`;
  // The picture must remain the frame's first child. It is scaled by a transform, while the frame
  // has its size in screen pixels already.
  const [picture] = frame.children;
  if (!(picture instanceof HTMLElement)) return;
  picture.style.transform = `scale(${scale})`;
  // No class, since React writes those of this element.
  picture.toggleAttribute('data-reduced', isReduced(state));
}

/** Whoever presses another layer may find another panel below the canvas. The picture follows once the layer is let go, or it would jump. */
function watchSize(area: HTMLElement, { view, openEdits }: Editor): () => void {
  let frame = 0;
  // While a canvas edit is open it only asks for the next frame and looks again, then measures
  // once the edit has ended. Cancelling first keeps a single frame waiting, however often the
  // observer calls.
  const measure = () => {
    cancelAnimationFrame(frame);
    if (openEdits.canvas) frame = requestAnimationFrame(measure);
    else view.placeStage(area.getBoundingClientRect());
  };
  measure();
  const observer = new ResizeObserver(measure);
  observer.observe(area);
  // Without the cancelling, a wait begun during an edit would go on after the component is gone.
  return () => {
    cancelAnimationFrame(frame);
    observer.disconnect();
  };
}
