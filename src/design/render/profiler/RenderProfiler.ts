import type { DesignNode } from '#design/scene';
import { saveBlob } from '#platform';
import { DrawCallCounter } from './DrawCallCounter';
import { type FrameCapture, ProfileStack } from './FrameCapture';
import { FrameStats, type ScenePictureMode } from './FrameStats';
import { GpuFrameTimer } from './GpuFrameTimer';
import { PhaseTimer } from './PhaseTimer';
import { toSpeedscope } from './toSpeedscope';

/** The first of them that has changed is why a picture had to be recorded. */
const versionNames = ['position-preview-version', 'scene-version', 'font-generation', 'page'] as const;

export type SceneVersions = Readonly<Record<(typeof versionNames)[number], unknown>>;

/** Tells developers what frames cost, as figures over the canvas or as a file. Off until somebody who holds the renderer turns it on. */
export class RenderProfiler {
  enabled = false;
  hudVisible = false;
  readonly stats = new FrameStats();
  readonly phases = new PhaseTimer();
  readonly gpuTimer: GpuFrameTimer;
  readonly drawCallCounter: DrawCallCounter;
  #capture: ProfileStack | null = null;
  #lastCapture: FrameCapture | null = null;
  #renderStartTime = 0;
  #versions: SceneVersions | null = null;

  constructor(gl: WebGL2RenderingContext | null) {
    this.gpuTimer = new GpuFrameTimer(gl);
    this.drawCallCounter = new DrawCallCounter(gl);
  }

  get capturing(): boolean {
    return this.#capture !== null;
  }

  setVisible(isOn: boolean): void {
    this.hudVisible = isOn;
    this.enabled = isOn;
    this.phases.enabled = isOn;
    this.#syncInstrumentation();
  }

  toggle(): void {
    this.setVisible(!this.hudVisible);
  }

  beginFrame(): void {
    if (!this.enabled) return;
    this.#renderStartTime = performance.now();
    this.phases.beginPhase('frame');
    this.gpuTimer.beginFrame();
    this.drawCallCounter.reset();
  }

  endFrame(): void {
    if (!this.enabled) return;
    this.gpuTimer.endFrame();
    this.gpuTimer.pollResults();
    this.stats.gpuTime = this.gpuTimer.lastGpuTimeMs;
    this.stats.drawCalls = this.drawCallCounter.count;
    const now = performance.now();
    this.stats.recordFrame(now, now - this.#renderStartTime);
    this.phases.endPhase('frame');
  }

  /** Runs a part of the frame, and answers with how long it took. */
  measurePhase(name: string, run: () => void): number {
    const start = performance.now();
    this.phases.beginPhase(name);
    try {
      run();
    } finally {
      this.phases.endPhase(name);
    }
    return performance.now() - start;
  }

  beginScene(): void {
    this.stats.totalNodes = 0;
    this.stats.culledNodes = 0;
  }

  /**
   * How the scene came onto the surface, and the milliseconds that drawing and recording it took. `versions` are those of what it was made of;
   * they tell why it had to be recorded, where there is no other reason.
   */
  endScene(
    mode: ScenePictureMode,
    reason: string,
    versions: SceneVersions,
    drawTime: number,
    recordTime: number,
  ): void {
    const { stats } = this;
    stats.scenePictureMode = mode;
    stats.scenePictureMissReason = mode === 'record' ? this.#changedVersion(versions) : reason;
    this.#versions = versions;
    stats.scenePictureDrawTime = drawTime;
    stats.scenePictureRecordTime = recordTime;
  }

  /** From now on each node that is drawn is timed. */
  beginCapture(): void {
    this.#capture = new ProfileStack();
    this.drawCallCounter.reset();
    this.#syncInstrumentation();
  }

  endCapture(): FrameCapture | null {
    if (!this.#capture) return null;
    const { frameStart, roots } = this.#capture;
    const { stats } = this;
    this.#lastCapture = {
      timestamp: frameStart,
      totalTimeMs: performance.now() - frameStart,
      cpuTimeMs: stats.cpuTime,
      gpuTimeMs: this.gpuTimer.lastGpuTimeMs,
      totalNodes: stats.totalNodes,
      culledNodes: stats.culledNodes,
      drawCalls: this.drawCallCounter.count,
      scenePictureMode: stats.scenePictureMode,
      scenePictureMissReason: stats.scenePictureMissReason,
      scenePictureDrawTimeMs: stats.scenePictureDrawTime,
      scenePictureRecordTimeMs: stats.scenePictureRecordTime,
      flushTimeMs: stats.flushTime,
      rootProfiles: roots,
    };
    this.#capture = null;
    this.#syncInstrumentation();
    return this.#lastCapture;
  }

  beginNode(node: DesignNode, isCulled: boolean): void {
    this.stats.totalNodes++;
    if (isCulled) this.stats.culledNodes++;
    this.#capture?.begin(node, this.drawCallCounter.count, isCulled);
  }

  endNode(): void {
    this.#capture?.end(this.drawCallCounter.count);
  }

  getLastCapture(): FrameCapture | null {
    return this.#lastCapture;
  }

  exportSpeedscope(): string | null {
    return this.#lastCapture && toSpeedscope(this.#lastCapture);
  }

  async downloadSpeedscope(): Promise<void> {
    const text = this.exportSpeedscope();
    if (text === null || typeof document === 'undefined') return;
    const file = new Blob([text], { type: 'application/json' });
    await saveBlob(file, `quirefield-frame-${Date.now()}.speedscope.json`);
  }

  destroy(): void {
    this.gpuTimer.destroy();
    this.drawCallCounter.destroy();
    this.phases.clearPhases();
  }

  #changedVersion(versions: SceneVersions): string {
    const last = this.#versions;
    if (!last) return 'missing-picture';
    return versionNames.find((name) => versions[name] !== last[name]) ?? 'unknown';
  }

  #syncInstrumentation(): void {
    if (this.enabled || this.capturing) this.drawCallCounter.enable();
    else this.drawCallCounter.disable();
  }
}
