import type { PreservedSvgElement } from './artwork/PreservedSvgElement';

/** Reads each element once, however often references show it: a long attribute would take its time every time. */
export function rememberByElement<Value>(
  read: (element: PreservedSvgElement) => Value,
): (element: PreservedSvgElement) => Value {
  const known = new WeakMap<PreservedSvgElement, { value: Value }>();
  return (element) => {
    let entry = known.get(element);
    if (!entry) {
      entry = { value: read(element) };
      known.set(element, entry);
    }
    return entry.value;
  };
}
