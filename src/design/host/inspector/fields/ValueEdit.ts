/** How a control hands over a value. */
export interface ValueEdit<Value> {
  /** As one step, also with those that come right before it under the same key. */
  set(value: Value, key?: string): void;
  /** Everything is as it was before the last step, if that came under this key. */
  takeBack(key: string): void;
  /** While a hand is still on it; what came last becomes one step with `finish`, and nothing with `cancel`. */
  show(value: Value): void;
  finish(): void;
  cancel(): void;
}

/** The edit of a part, such as one side of a frame, by that of the whole. */
export function partOf<Part, Whole>(edit: ValueEdit<Whole>, toWhole: (part: Part) => Whole): ValueEdit<Part> {
  return { ...edit, set: (part, key) => edit.set(toWhole(part), key), show: (part) => edit.show(toWhole(part)) };
}
