/** What a value may be. */
export interface ValueBounds {
  min?: number;
  max?: number;
  /** The value is a whole number of steps; any value when absent. */
  step?: number;
}

/** What a key edit must know besides the track itself. */
export interface TrackContext {
  /** Seconds. */
  duration: number;
  fps: number;
  bounds: ValueBounds;
}
