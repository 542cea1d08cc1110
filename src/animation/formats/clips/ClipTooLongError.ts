/** The project has no room for all frames of a clip. */
export class ClipTooLongError extends Error {
  /** Whole frames a second at which the clip should fit; 0 when it never does. */
  readonly fittingFps: number;

  constructor(message: string, fittingFps: number) {
    super(message);
    this.fittingFps = fittingFps;
  }
}
