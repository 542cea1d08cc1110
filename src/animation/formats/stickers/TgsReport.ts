/** What is known of a sticker before or after it was written. Texts are shown through `translate`. */
export interface TgsReport {
  /** Nothing stands in the way, and the size was looked at too. */
  valid: boolean;
  errors: string[];
  warnings: string[];
  /** Bytes of the finished file; 0 until it was written. */
  byteSize: number;
  width: number;
  height: number;
  fps: number;
  /** Seconds. */
  duration: number;
  /** Frames on which each layer was looked at; 0 when the project itself doesn't fit. */
  checkedFrames: number;
  /** Bytes of the same sticker before it was optimised. */
  originalBytes?: number;
  savedPercent?: number;
}
