import type { DesignNode } from '#design/scene';

/** Stands for a width without an end. */
export const UNBOUNDED_WIDTH = 1_000_000;

export const DEFAULT_FONT_SIZE = 14;

/** The width in which a text is set. */
export function textLayoutWidth({ textAutoResize, width, maxWidth }: DesignNode, given?: number | null): number {
  if (given !== undefined && given !== null) return given;
  return (textAutoResize === 'WIDTH_AND_HEIGHT' ? maxWidth : width) || UNBOUNDED_WIDTH;
}

/** Where a text is cut off. */
export interface Truncation {
  readonly maxLines?: number;
  readonly ellipsis?: string;
}

export function truncationOptions({ textTruncation, maxLines, height, fontSize, lineHeight }: DesignNode): Truncation {
  if (textTruncation !== 'ENDING') return {};
  const ellipsis = '…';
  if (maxLines && maxLines > 0) return { maxLines, ellipsis };
  const line = lineHeight || 1.2 * (fontSize || DEFAULT_FONT_SIZE);
  return height > 0 ? { maxLines: Math.max(1, Math.floor(height / line)), ellipsis } : { ellipsis };
}
