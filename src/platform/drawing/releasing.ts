/** An object of the drawing library. It lies outside the page's own memory, so nobody but its owner frees it. */
export interface DrawingObject {
  delete(): void;
  /** Does the same, and frees the pixels that a surface holds beside it. */
  dispose?(): void;
}

/** Does `work`, then releases all that it gave to `own`, the last one first, also when it fails. */
export function releasing<Result>(
  work: (own: <Owned extends DrawingObject>(object: Owned) => Owned) => Result,
): Result {
  const owned: DrawingObject[] = [];
  try {
    return work((object) => {
      owned.push(object);
      return object;
    });
  } finally {
    for (const object of owned.reverse()) {
      if (object.dispose) object.dispose();
      else object.delete();
    }
  }
}
