import type { DesignNode } from '#design/scene';

/** Whether all lines are as high as the drawing library has them, but for those with letters that the font lacks. */
export function hasOneFont({ styleRuns, lineHeight }: DesignNode): boolean {
  if (lineHeight && !Number.isInteger(lineHeight)) return false;
  return !styleRuns.some(({ style }) => 'fontSize' in style || 'lineHeight' in style || 'fontFamily' in style);
}
