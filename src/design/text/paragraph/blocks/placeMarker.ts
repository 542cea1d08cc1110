import type { TextBlock } from './TextBlock';

/** Puts a list item's bullet or number before its first line, on the same baseline. */
export function placeMarker(block: TextBlock, lineNumber: number): void {
  const { marker, isRtl, placement } = block;
  const [line] = block.laid.lines;
  if (!marker || !line) return;
  const start = block.x + line.left + (isRtl ? line.width : 0);
  const { em, kind, width } = marker;
  if (kind === 'bullet') marker.x = start + (isRtl ? 0.75 : -0.75) * em - width / 2;
  else marker.x = isRtl ? start + em / 3 : start - em / 3 - width;
  const baseline = line.baseline + (placement?.offsets[0] ?? 0);
  marker.y = block.y + baseline - marker.baseline;
  marker.lineNumber = lineNumber;
}
