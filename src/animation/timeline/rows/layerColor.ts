import type { Layer } from '#animation/document';

/** The colour by which a layer is told in lists: that of its fill, or of its stroke when it has no fill. */
export function layerColor({ fill, fillGradient, stroke }: Layer): string {
  const colors = [fillGradient?.stops[0]?.color, fill, stroke];
  return colors.find((color) => color && !invisible.has(color)) ?? '#008bff';
}

const invisible = new Set(['none', 'transparent']);
