/** Asks the graphics card how long it works on a frame. The answers come some frames later. */
export class GpuFrameTimer {
  /** NaN until an answer has come. */
  lastGpuTimeMs = Number.NaN;
  readonly #gl: WebGL2RenderingContext | null;
  readonly #extension: TimerExtension | null;
  #pending: WebGLQuery[] = [];
  #activeQuery: WebGLQuery | null = null;

  constructor(gl: WebGL2RenderingContext | null) {
    this.#gl = gl;
    this.#extension = gl?.getExtension('EXT_disjoint_timer_query_webgl2') ?? null;
  }

  get available(): boolean {
    return this.#extension !== null;
  }

  beginFrame(): void {
    if (!this.#gl || !this.#extension || this.#activeQuery || this.#pending.length >= 4) return;
    this.#activeQuery = this.#gl.createQuery();
    if (this.#activeQuery) this.#gl.beginQuery(this.#extension.TIME_ELAPSED_EXT, this.#activeQuery);
  }

  endFrame(): void {
    if (!this.#gl || !this.#extension || !this.#activeQuery) return;
    this.#gl.endQuery(this.#extension.TIME_ELAPSED_EXT);
    this.#pending.push(this.#activeQuery);
    this.#activeQuery = null;
  }

  /** What the card has measured while it was interrupted counts for nothing. */
  pollResults(): void {
    const gl = this.#gl;
    if (!gl || !this.#extension || !this.#pending.length) return;
    const isDisjoint = gl.getParameter(this.#extension.GPU_DISJOINT_EXT);
    this.#pending = this.#pending.filter((query) => {
      if (!gl.getQueryParameter(query, gl.QUERY_RESULT_AVAILABLE)) return true;
      if (!isDisjoint) this.lastGpuTimeMs = gl.getQueryParameter(query, gl.QUERY_RESULT) / 1e6;
      gl.deleteQuery(query);
      return false;
    });
  }

  destroy(): void {
    this.endFrame();
    for (const query of this.#pending) this.#gl?.deleteQuery(query);
    this.#pending = [];
  }
}

interface TimerExtension {
  readonly TIME_ELAPSED_EXT: number;
  readonly GPU_DISJOINT_EXT: number;
}
