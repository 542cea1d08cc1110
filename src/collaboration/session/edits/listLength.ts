/** Letters of the JSON text of a list. Each element is written once and its length remembered, since none ever changes. */
export function listLength(elements: readonly object[]): number {
  return elements.reduce((sum, element) => sum + jsonLength(element) + 1, 1);
}

function jsonLength(value: object): number {
  let length = lengths.get(value);
  if (length === undefined) {
    length = JSON.stringify(value).length;
    lengths.set(value, length);
  }
  return length;
}

const lengths = new WeakMap<object, number>();
