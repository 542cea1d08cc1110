import type { Rect, Size } from '#design/scene';
import type { LabelKind } from './labelledNodes';

/** Where the parts of a label lie, in its own pixels. */
export interface LabelLayout {
  /** What the pointer hits, and what a section's plate fills. */
  readonly bounds: Rect;
  readonly text: { readonly x: number; readonly y: number };
  readonly maxTextWidth: number;
}

export const labelFont = { frame: 400, component: 400, section: 600 } as const;

/** The diamond before a component's name. */
export const componentIcon = { size: 10, y: -14.25 } as const;

/** `width` is that of the node on the screen. null where there is no room for anything. */
export function labelLayout(kind: LabelKind, width: number, isNested: boolean, text?: Size): LabelLayout | null {
  const textWidth = text?.width ?? width;
  const textHeight = text?.height ?? 11;
  if (kind === 'frame') {
    const bounds = { x: 0, y: -19, width: Math.min(textWidth, width), height: textHeight };
    return width > 0 ? { bounds, text: { x: 0, y: -19 }, maxTextWidth: width } : null;
  }
  if (kind === 'component') {
    const bounds = { x: 0, y: -17, width: Math.min(14 + textWidth, width), height: Math.max(textHeight, 12.75) };
    return width > 14 ? { bounds, text: { x: 14, y: -17 }, maxTextWidth: width - 14 } : null;
  }
  const [x, y] = isNested ? [6, 6] : [0, -30];
  const maxTextWidth = width - x - 12;
  if (maxTextWidth < narrowestText) return null;
  const bounds = { x, y, width: Math.min(textWidth + 12, width - x), height: 24 };
  return { bounds, text: { x: x + 6, y: y + (24 - textHeight) / 2 }, maxTextWidth };
}

/** A plate with less room would be empty. */
const narrowestText = 8;
