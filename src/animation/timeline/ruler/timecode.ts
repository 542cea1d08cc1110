/** A frame as minutes, seconds and frames, such as "00:01:12". */
export function timecode(frame: number, fps: number): string {
  const seconds = Math.floor(frame / fps);
  const parts = [Math.floor(seconds / 60), seconds % 60, Math.floor(frame - seconds * fps)];
  return parts.map((part) => String(part).padStart(2, '0')).join(':');
}
