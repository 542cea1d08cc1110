import type { DesignNode, Size } from '#design/scene';

/** About how large a text is, without its fonts. */
export function estimateTextSize(
  { text, fontSize, lineHeight }: DesignNode,
  maxWidth = Number.POSITIVE_INFINITY,
): Size {
  const widths = text.split('\n').map((line) => line.length * fontSize * 0.6);
  const lines = widths.reduce((count, width) => count + Math.max(1, Math.ceil(width / Math.max(maxWidth, 1))), 0);
  return { width: Math.min(maxWidth, Math.max(...widths)), height: lines * (lineHeight ?? fontSize * 1.2) };
}
