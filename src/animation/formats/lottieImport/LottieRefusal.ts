/** Layers of a file that the studio can't show. All of them are looked at, so that people can mend them together. */
export class LottieRefusal extends Error {
  readonly reasons: readonly string[];

  constructor(reasons: readonly string[]) {
    super(reasons[0]);
    this.reasons = reasons;
  }
}
