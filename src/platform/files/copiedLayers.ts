import { isTextEntryTarget } from '../isTextEntryTarget';

/** Whether an HTML page carries the layers of a design, as design editors copy them. */
export function isDesignPage(html: string): boolean {
  return html.includes('(figmeta)');
}

/** Whether a text field keeps what is pasted while it has the caret. In a single line, layers would only leave a name or code: they are meant for the canvas. */
export function isPastedText(field: Element | null, data: DataTransfer): boolean {
  return isTextEntryTarget(field) && !(field instanceof HTMLInputElement && bringsLayers(data));
}

/** Those of an animation, and its keys and effects, come as a text. */
function bringsLayers(data: DataTransfer): boolean {
  return (
    isDesignPage(data.getData('text/html')) || /^\{"format":"frestovane-clipboard"/.test(data.getData('text/plain'))
  );
}
