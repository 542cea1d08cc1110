import type { DesignNode } from '#design/scene';

/** Whether a text shows only what its box has room for. Letters stick out of one that is merely too small, and those on a path have no box. */
export function cutsOffLines({ textAutoResize, textPathData }: DesignNode): boolean {
  return textAutoResize === 'TRUNCATE' && !textPathData;
}
