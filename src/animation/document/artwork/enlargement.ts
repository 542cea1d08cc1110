import type { PreservedSvgElement } from '#svg';

/** How many times a transform enlarges what it moves. */
export function transformEnlargement(transform: string): number {
  const steps = transform.split(')').slice(0, -1);
  return steps.reduce((enlargement, step) => {
    const [name, list = ''] = step.split('(');
    const numbers = list
      .trim()
      .split(/[\s,]+/, 6)
      .map(Number);
    return enlargement * (enlargements[name.replace(/[\s,]/g, '')]?.(numbers) || unknown);
  }, 1);
}

/** How many times an element enlarges what it holds by having coordinates of its own. The root comes to fill a screen. */
export function frameEnlargement({ tag, attrs }: PreservedSvgElement, isRoot: boolean): number {
  if (isRoot) {
    const sides = attrs.viewBox
      ?.trim()
      .split(/[\s,]+/)
      .slice(2) ?? [attrs.width, attrs.height];
    const side = Math.min(...sides.map((length = defaultSide) => Number.parseFloat(length)));
    return side > 0 ? screenSide / side : unknown;
  }
  const hasOwnCoordinates = tag === 'marker' || tag === 'pattern' || attrs.viewBox !== undefined;
  const isMeasuredInBoxes = [attrs.primitiveUnits, attrs.maskContentUnits].includes('objectBoundingBox');
  return hasOwnCoordinates || isMeasuredInBoxes ? unknown : 1;
}

const screenSide = 900;

/** The shorter side of a picture that names no size. */
const defaultSide = '150';

const unknown = 1e9;

const enlargements: Record<string, (numbers: number[]) => number> = {
  translate: () => 1,
  rotate: () => 1,
  scale: ([x, y = x]) => Math.max(Math.abs(x), Math.abs(y)),
  matrix: ([a, b, c, d]) => (Math.hypot(a + d, b - c) + Math.hypot(a - d, b + c)) / 2,
};
