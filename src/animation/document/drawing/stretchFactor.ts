/** How much something grows that was made for one length and is drawn at another. What was made for no length keeps its size. */
export function stretchFactor(length: number, madeFor: number): number {
  return madeFor > 1e-8 ? length / madeFor : 1;
}
