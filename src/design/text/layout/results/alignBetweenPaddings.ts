import { Direction } from 'taffy-layout/wasm';
import { type DesignNode, isRowOrColumn } from '#design/scene';
import { mainSide, paddingsAlong } from '../boxes/sides';
import type { LayoutBox, Side } from '../engine/LayoutBox';

/**
 * Paddings that have no room in their row or column overlap. What stands at one end keeps to the padding there, and what is centred lies in the middle
 * between where the first one ends and the other begins. The engine has everything stand where the first one ends.
 */
export function alignBetweenPaddings({ node: frame, style, result, children }: LayoutBox): void {
  for (const side of ['width', 'height'] as const) {
    const overlap = result && isRowOrColumn(frame) ? paddingsAlong(frame, side) - result[side] : 0;
    if (overlap <= 0) continue;
    const place = side === 'width' ? 'x' : 'y';
    const isReversed = side === 'width' && style.direction === Direction.Rtl;
    for (const child of children) {
      const share = sharesAtEnd[alignmentOf(frame, child.node, side, children.length)];
      const shift = overlap * (isReversed ? 1 - share : share);
      if (child.result) child.result = { ...child.result, [place]: child.result[place] - shift };
    }
  }
  for (const child of children) alignBetweenPaddings(child);
}

function alignmentOf(frame: DesignNode, { layoutAlignSelf }: DesignNode, side: Side, count: number) {
  if (side === mainSide(frame))
    return frame.primaryAxisAlign === 'SPACE_BETWEEN' && count === 1 ? 'CENTER' : frame.primaryAxisAlign;
  return layoutAlignSelf === 'AUTO' || layoutAlignSelf === 'STRETCH' ? frame.counterAxisAlign : layoutAlignSelf;
}

const sharesAtEnd = { MIN: 0, CENTER: 0.5, MAX: 1, STRETCH: 0, BASELINE: 0, SPACE_BETWEEN: 0 } as const;
