import type { Editor } from '#design/editor';

/** What lies in the middle of the board stays there when a phone or tablet is turned. The answer ends that. */
export function followTurns(board: HTMLElement, editor: Editor): () => void {
  let { clientWidth: width, clientHeight: height } = board;
  const observer = new ResizeObserver(() => {
    const { clientWidth, clientHeight } = board;
    // The browser's own bars change the height alone, and come and go all the time.
    const isTurned = width && clientWidth && clientWidth !== width && matchMedia('(pointer: coarse)').matches;
    if (isTurned) editor.pan((clientWidth - width) / 2, (clientHeight - height) / 2);
    if (isTurned || !width) [width, height] = [clientWidth, clientHeight];
  });
  observer.observe(board);
  return () => observer.disconnect();
}
