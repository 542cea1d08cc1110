import type { TextBlock } from './TextBlock';

/** How much lower than in the block's paragraph the line lies that holds the height `y` there. */
export function offsetAt({ laid, placement }: TextBlock, y: number): number {
  if (!placement) return 0;
  const line = laid.lines.findIndex(({ baseline, descent }) => y < baseline + descent);
  return placement.offsets.at(line) ?? 0;
}

/** Where a height in the block lies in its paragraph. */
export function paragraphY({ laid, placement }: TextBlock, y: number): number {
  if (!placement) return y;
  const metrics = laid.lines;
  const line = placement.boxes.findIndex(
    ({ height, ascent }, k) => y < metrics[k].baseline + placement.offsets[k] - ascent + height,
  );
  return metrics.at(line)?.baseline ?? y;
}

/** Whether a line feed is the last character. The drawing library counts it to the empty line behind it, too. */
export function endsInEmptyLine({ laid }: TextBlock): boolean {
  const [line, last] = laid.lines.slice(-2);
  return last !== undefined && line.endIncludingNewline === last.endIncludingNewline;
}
