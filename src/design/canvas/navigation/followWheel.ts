import type { Editor } from '#design/editor';
import { type Point, traceMark } from '#design/scene';
import { createWheelClassifier } from './createWheelClassifier';

/**
 * Moves the view with the wheel and the trackpad, at most once for each picture. The canvas may be an element around it with controls that float
 * there: over them the browser would enlarge the whole page. The result ends that.
 */
export function followWheel(canvas: HTMLElement, editor: Editor): () => void {
  const classify = createWheelClassifier();
  let pan: Point = { x: 0, y: 0 };
  let zoom: { scale: number; x: number; y: number } | undefined;
  let frame = 0;
  let settling: ReturnType<typeof setTimeout> | undefined;

  function turn(event: WheelEvent): void {
    // It scrolls by itself.
    if (event.target instanceof Element && event.target.closest('[role="menu"]')) return;
    // The page never scrolls below the canvas.
    event.preventDefault();
    const { deltaX, deltaY, deltaMode, ctrlKey, metaKey, shiftKey, clientX, clientY, isTrusted: trusted } = event;
    traceMark('wheel:received', { deltaX, deltaY, deltaMode, ctrlKey, metaKey, shiftKey, clientX, clientY, trusted });
    const intent = classify(event);
    editor.setNavigationPhase(intent.kind, performance.now());
    if (intent.kind === 'pan') pan = { x: pan.x - intent.dx, y: pan.y - intent.dy };
    else {
      const { left, top } = canvas.getBoundingClientRect();
      zoom = { scale: (zoom?.scale ?? 1) * intent.scale, x: clientX - left, y: clientY - top };
    }
    frame ||= requestAnimationFrame(show);
  }

  function show(): void {
    frame = 0;
    traceMark('wheel:flush', { deltaX: pan.x, deltaY: pan.y, zoomScale: zoom?.scale ?? 1, zoom: zoom !== undefined });
    editor.setHoveredNode(null);
    if (zoom) editor.setZoomAroundPoint(editor.state.zoom * zoom.scale, zoom.x, zoom.y);
    else editor.pan(pan.x, pan.y);
    pan = { x: 0, y: 0 };
    zoom = undefined;
    editor.setNavigationPhase('settling');
    clearTimeout(settling);
    settling = setTimeout(() => {
      editor.setNavigationPhase('idle');
      editor.requestRepaint();
    }, 120);
  }

  canvas.addEventListener('wheel', turn, { passive: false });
  return () => {
    canvas.removeEventListener('wheel', turn);
    cancelAnimationFrame(frame);
    clearTimeout(settling);
    // Another canvas would wait for the end of this move, which nobody else tells.
    if (editor.state.navigation.phase !== 'idle') editor.setNavigationPhase('idle');
  };
}
