import type { ShaderPreset, Size } from '#design/scene';
import type { RunningShader, StartShader } from './startShader';

/** One shader that moves, on a canvas that nobody sees. */
export class ShaderPlayer {
  readonly canvas: HTMLCanvasElement;
  /** What it shows, as JSON. */
  readonly preset: string;
  readonly size: Size;
  nodeIds: ReadonlySet<string> = new Set();
  /** Seconds for which it was in view, also those before it got another size. */
  #elapsed = 0;
  #drawn = 0;
  #drawnAt: number | null = null;
  #isVisible = true;
  #shader: RunningShader | null = null;
  #isDrawing = false;
  #isDisposed = false;

  constructor(preset: string, size: Size) {
    this.preset = preset;
    this.size = size;
    this.canvas = createShaderCanvas(size);
  }

  get isDisposed(): boolean {
    return this.#isDisposed;
  }

  get isPlaying(): boolean {
    return this.#shader !== null && this.#isVisible;
  }

  /** Out of view its time stands still. */
  set isVisible(isVisible: boolean) {
    if (!isVisible) this.#drawnAt = null;
    this.#isVisible = isVisible;
  }

  get isVisible(): boolean {
    return this.#isVisible;
  }

  async start(start: StartShader): Promise<void> {
    const preset: ShaderPreset = JSON.parse(this.preset);
    const shader = await start(preset, this.canvas);
    if (this.#isDisposed) shader.dispose();
    else this.#shader = shader;
  }

  /** Goes on where another one is, and ends that. */
  replace(old: ShaderPlayer): void {
    this.nodeIds = old.nodeIds;
    this.isVisible = old.isVisible;
    this.#elapsed = old.#elapsed;
    old.dispose();
  }

  /** `now` in milliseconds. */
  async drawFrame(now: number): Promise<void> {
    if (!this.#shader) return;
    if (this.#drawnAt !== null) this.#elapsed += (now - this.#drawnAt) / 1000;
    const step = this.#elapsed - this.#drawn;
    this.#drawnAt = now;
    this.#drawn = this.#elapsed;
    this.#isDrawing = true;
    try {
      await this.#shader.drawFrame(step);
    } finally {
      this.#isDrawing = false;
      if (this.#isDisposed) this.#release();
    }
  }

  /** Waits until the frame is drawn. */
  dispose(): void {
    this.#isDisposed = true;
    if (!this.#isDrawing) this.#release();
  }

  #release(): void {
    this.#shader?.dispose();
    this.#shader = null;
  }
}

/** For `size` in pixels of the device. Shaders count in CSS pixels until they have begun. */
export function createShaderCanvas({ width, height }: Size): HTMLCanvasElement {
  const ratio = devicePixelRatio || 1;
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(width / ratio));
  canvas.height = Math.max(1, Math.round(height / ratio));
  return canvas;
}
