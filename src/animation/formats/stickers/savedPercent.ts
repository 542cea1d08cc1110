/** How much smaller a file became, in percent; 0 when it didn't. */
export function savedPercent(bytes: number, originalBytes: number): number {
  return Math.max(0, (1 - bytes / originalBytes) * 100);
}
