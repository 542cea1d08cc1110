import { clamp } from '#basics';
import type { FigmaTransfer } from '../FigmaTransfer';
import type { FigmaApi, FigmaNode } from './FigmaApi';
import { simplifyNode } from './simplifyNode';

/** A frame, group or shape as a file that the studio opens. The design itself stays as it is. */
export async function makeTransfer(figma: FigmaApi, node: FigmaNode): Promise<FigmaTransfer> {
  const copy = node.clone();
  try {
    const warnings = simplifyNode(copy, figma);
    // The studio's canvas has whole pixels.
    copy.resizeWithoutConstraints?.(wholeSide(copy.width), wholeSide(copy.height));
    const svg = await copy.exportAsync({ format: 'SVG_STRING', svgIdAttribute: true });
    const [width, height] = ['width', 'height'].map((side) =>
      wholeSide(Number(new RegExp(`^<svg[^>]*\\s${side}="([\\d.]+)"`).exec(svg)?.[1])),
    );
    const name = node.name.trim().slice(0, 100) || 'Figma';
    const shown = svg.replace(/^<svg[^>]*>/, (root) =>
      root
        .replace(/\swidth="[^"]*"/, ` width="${width}"`)
        .replace(/\sheight="[^"]*"/, ` height="${height}"`)
        .replace(/\sviewBox="[^"]*"/, ` viewBox="0 0 ${width} ${height}"`),
    );
    return {
      format: 'frestovane-figma',
      schemaVersion: 1,
      name,
      width,
      height,
      svg: shown,
      warnings: warnings.slice(0, 100),
    };
  } finally {
    copy.remove();
  }
}

/** A side that the studio's canvas can have. */
export function wholeSide(side: number): number {
  return clamp(Math.ceil(side - 0.01), 16, 4096);
}
