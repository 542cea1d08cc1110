/** Minutes, seconds and milliseconds, such as "01:05.250". */
export function formatTickTime(ticks: number, ticksPerSecond: number): string {
  // Rounded first, or a moment just before a full minute would read as its sixtieth second.
  const milliseconds = Math.round((Math.max(0, ticks) / Math.max(1, ticksPerSecond)) * 1000);
  const minutes = Math.floor(milliseconds / 60_000);
  const seconds = ((milliseconds % 60_000) / 1000).toFixed(3);
  return `${String(minutes).padStart(2, '0')}:${seconds.padStart(6, '0')}`;
}
