/** Counts what the drawing library has the graphics card draw. */
export class DrawCallCounter {
  count = 0;
  #gl: WebGL2RenderingContext | null;
  #isCounting = false;

  constructor(gl: WebGL2RenderingContext | null) {
    this.#gl = gl;
  }

  enable(): void {
    const gl = this.#gl;
    // Wrapping twice would make one draw add 2 to the count.
    if (!gl || this.#isCounting) return;
    this.#isCounting = true;
    for (const name of drawCalls) {
      const draw: (...settings: never[]) => void = gl[name];
      const counted = (...settings: never[]) => {
        // Instances don't matter: one instanced call drawing 100 copies adds 1.
        this.count++;
        draw.apply(gl, settings);
      };
      // An own property hides the inherited method; being configurable, it can be deleted in
      // `disable`, which uncovers that method.
      Object.defineProperty(gl, name, { value: counted, configurable: true, writable: true });
    }
  }

  /** The context has its own functions again. */
  disable(): void {
    if (!this.#gl || !this.#isCounting) return;
    this.#isCounting = false;
    for (const name of drawCalls) Reflect.deleteProperty(this.#gl, name);
  }

  reset(): void {
    this.count = 0;
  }

  /**
   * Functions are restored before the context is let go; afterwards `enable` does nothing, while
   * `count` keeps its value.
   */
  destroy(): void {
    this.disable();
    this.#gl = null;
  }
}

const drawCalls = ['drawArrays', 'drawElements', 'drawArraysInstanced', 'drawElementsInstanced'] as const;
