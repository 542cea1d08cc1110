/*
 * Pairs each shaped line with the metrics whose baseline is nearest, not by position, as lines
 * without letters would shift the count. The result keeps the order and length of the metrics.
 */
import type { LineMetrics, Paragraph, ShapedLine } from 'canvaskit-wasm';

/** The letters of each line; a line without any has none. */
export function matchShapedLines(paragraph: Paragraph, metrics: readonly LineMetrics[]): (ShapedLine | undefined)[] {
  const matched = new Map<LineMetrics, ShapedLine>();
  for (const line of paragraph.getShapedLines()) {
    const [first, ...rest] = metrics;
    if (!first) break;
    const distance = ({ baseline }: LineMetrics) => Math.abs(baseline - line.baseline);
    matched.set(
      rest.reduce((nearest, metric) => (distance(metric) < distance(nearest) ? metric : nearest), first),
      line,
    );
  }
  return metrics.map((metric) => matched.get(metric));
}
