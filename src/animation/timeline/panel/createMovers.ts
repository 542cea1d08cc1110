/** Keeps elements at their place in time: the tracks that slide, the playhead, guides. Nothing is drawn again for that. */
export function createMovers() {
  const places = new Map<Moved, () => number>();

  function place(element: Moved, x: number) {
    const pixel = 1 / (globalThis.devicePixelRatio || 1);
    element.style.transform = `translateX(${Math.round(x / pixel) * pixel}px)`;
  }

  function placeAll() {
    for (const [element, x] of places) place(element, x());
  }

  return {
    placeAll,

    /** Puts an element at `x` pixels of the track area, from now until the result is called. */
    hold(element: Moved, x: () => number): () => void {
      places.set(element, x);
      place(element, x());
      return () => {
        places.delete(element);
      };
    },
  };
}

type Moved = HTMLElement | SVGElement;
