import { isTextEntryTarget, listen } from '#platform';

/**
 * Firefox would leave the studio for an address that is dropped on it: a link, or a picture of a web page, of which it hands over nothing else.
 * Text fields take it as words. `onDrop` is told of those that came from elsewhere. The answer ends that.
 */
export function holdLinks(onDrop: () => void): () => void {
  let isFromHere = false;
  function hold(event: DragEvent): boolean {
    const { dataTransfer, target, defaultPrevented } = event;
    const types = dataTransfer?.types ?? [];
    if (!dataTransfer || defaultPrevented || types.includes('Files') || isTextEntryTarget(target)) return false;
    event.preventDefault();
    const isLink = !isFromHere && types.includes('text/uri-list');
    if (!isLink) dataTransfer.dropEffect = 'none';
    return isLink;
  }
  return listen(window, {
    dragstart() {
      isFromHere = true;
    },
    dragend() {
      isFromHere = false;
    },
    dragover: hold,
    drop: (event) => hold(event) && onDrop(),
  });
}
