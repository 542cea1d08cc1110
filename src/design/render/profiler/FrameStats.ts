/** How the scene came onto the surface: as it was kept, recorded anew in part, or drawn without any recording. */
export type ScenePictureMode = 'none' | 'hit' | 'record' | 'volatile';

/** So many frames are remembered. */
export const FRAME_HISTORY = 120;

/** Times of the last frames in milliseconds, and what the last one consisted of. */
export class FrameStats {
  frameTime = 0;
  cpuTime = 0;
  /** NaN as long as no graphics card has told any. */
  gpuTime = 0;
  minFrameTime = Number.POSITIVE_INFINITY;
  maxFrameTime = 0;
  avgFrameTime = 0;
  minCpuTime = Number.POSITIVE_INFINITY;
  maxCpuTime = 0;
  avgCpuTime = 0;
  minGpuTime = Number.POSITIVE_INFINITY;
  maxGpuTime = 0;
  avgGpuTime = 0;
  smoothedFps = 0;
  /** Drawn one by one. Those in pictures that were only replayed don't count. */
  totalNodes = 0;
  /** Those of them that were left out because they lie outside the view. */
  culledNodes = 0;
  drawCalls = 0;
  scenePictureMode: ScenePictureMode = 'none';
  /** Why the scene couldn't be shown as it was kept; or, when it could, from what it came. */
  scenePictureMissReason = '';
  scenePictureDrawTime = 0;
  scenePictureRecordTime = 0;
  flushTime = 0;
  readonly frameTimeBuffer = new Float64Array(FRAME_HISTORY);
  readonly cpuTimeBuffer = new Float64Array(FRAME_HISTORY);
  readonly gpuTimeBuffer = new Float64Array(FRAME_HISTORY);
  /** Where the next frame goes. */
  bufferIndex = 0;
  bufferCount = 0;
  lastTimestamp = 0;

  recordFrame(now: number, cpuTime: number): void {
    if (this.lastTimestamp > 0) this.frameTime = now - this.lastTimestamp;
    this.lastTimestamp = now;
    this.cpuTime = cpuTime;
    this.frameTimeBuffer[this.bufferIndex] = this.frameTime;
    this.cpuTimeBuffer[this.bufferIndex] = cpuTime;
    this.gpuTimeBuffer[this.bufferIndex] = this.gpuTime;
    this.bufferIndex = (this.bufferIndex + 1) % FRAME_HISTORY;
    this.bufferCount = Math.min(this.bufferCount + 1, FRAME_HISTORY);
    [this.minFrameTime, this.maxFrameTime, this.avgFrameTime] = this.#spread(this.frameTimeBuffer);
    [this.minCpuTime, this.maxCpuTime, this.avgCpuTime] = this.#spread(this.cpuTimeBuffer);
    [this.minGpuTime, this.maxGpuTime, this.avgGpuTime] = this.#spread(this.gpuTimeBuffer);
    this.smoothedFps = this.avgFrameTime > 0 ? 1000 / this.avgFrameTime : 0;
  }

  /** The processor's and the graphics card's time of each remembered frame, the oldest first. */
  history(): { cpuTime: number; gpuTime: number }[] {
    return Array.from({ length: this.bufferCount }, (_, k) => {
      const at = (this.bufferIndex - this.bufferCount + k + FRAME_HISTORY) % FRAME_HISTORY;
      return { cpuTime: this.cpuTimeBuffer[at], gpuTime: this.gpuTimeBuffer[at] };
    });
  }

  /** Least, greatest and mean. */
  #spread(times: Float64Array): [number, number, number] {
    const known = times.subarray(0, this.bufferCount);
    return [Math.min(...known), Math.max(...known), known.reduce((sum, time) => sum + time, 0) / known.length];
  }
}
