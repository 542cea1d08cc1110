import type { FigmaApi, FigmaNode, FigmaPaint } from './FigmaApi';

/** Leaves of a copy what the studio can take over, and tells what had to go. */
export function simplifyNode(node: FigmaNode, { mixed }: Pick<FigmaApi, 'mixed'>): string[] {
  const lost = new Set<string>();

  function simplify(part: FigmaNode): void {
    // Figma names a text layer after its text, however long.
    const name = part.name.slice(0, 150);
    if (part.effects?.some(({ visible }) => visible)) {
      part.effects = [];
      lost.add(`Эффекты слоя «${name}» не переносятся.`);
    }
    if (part.isMask) {
      part.isMask = false;
      // Out of sight it would change the places of its neighbours.
      part.fills = [];
      part.strokes = [];
      lost.add(`Маска «${name}» не переносится.`);
    }
    if (Array.isArray(part.fills)) part.fills = plainPaints(part.fills, name);
    else if (part.fills === mixed && part.type !== 'TEXT') part.fills = [];
    if (part.strokes) part.strokes = plainPaints(part.strokes, name);
    part.children?.forEach(simplify);
    if (part.clipsContent && part.children?.every((child) => isWithin(child, part))) part.clipsContent = false;
  }

  function plainPaints(paints: readonly FigmaPaint[], name: string): readonly FigmaPaint[] {
    if (paints.every(({ type, visible }) => type === 'SOLID' || visible === false)) return paints;
    return paints.flatMap((paint): FigmaPaint[] => {
      if (paint.type === 'SOLID' || paint.visible === false) return [paint];
      const [first] = paint.gradientStops ?? [];
      lost.add(first ? `Градиент слоя «${name}» стал одним цветом.` : `Изображение слоя «${name}» не переносится.`);
      if (!first) return [];
      const { r, g, b, a } = first.color;
      return [{ type: 'SOLID', color: { r, g, b }, opacity: (paint.opacity ?? 1) * a }];
    });
  }

  simplify(node);
  return [...lost];
}

/** Whether a child reaches neither out of its frame nor into its round corners. */
function isWithin({ width, height, relativeTransform }: FigmaNode, frame: FigmaNode): boolean {
  const radius = typeof frame.cornerRadius === 'number' ? frame.cornerRadius : 0;
  const inset = radius * (1 - Math.SQRT1_2) - 0.01;
  const [[a, c, x], [b, d, y]] = relativeTransform;
  return [
    [0, 0],
    [width, 0],
    [0, height],
    [width, height],
  ].every(([across, down]) => {
    const [left, top] = [a * across + c * down + x, b * across + d * down + y];
    return left >= inset && top >= inset && left <= frame.width - inset && top <= frame.height - inset;
  });
}
