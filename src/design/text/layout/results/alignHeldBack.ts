import { AlignSelf, Direction } from 'taffy-layout/wasm';
import { isRowOrColumn } from '#design/scene';
import { crossSide, paddingsAlong } from '../boxes/sides';
import type { LayoutBox } from '../engine/LayoutBox';
import { sizeTolerance } from '../imported/sizeTolerance';

/**
 * The engine leaves a child at the start that would fill its row or column across but may not become as large. It stands like the others there, as the
 * column in the middle of a web page does.
 */
export function alignHeldBack({ node: frame, style, result, children }: LayoutBox): void {
  const side = crossSide(frame);
  const place = side === 'width' ? 'x' : 'y';
  const isOneLine = isRowOrColumn(frame) && frame.layoutWrap !== 'WRAP';
  const share = (isOneLine && shares[frame.counterAxisAlign]) || 0;
  const isReversed = side === 'width' && style.direction === Direction.Rtl;
  for (const child of children) {
    const fills = child.style.alignSelf === AlignSelf.Stretch && typeof child.style[side] !== 'number';
    const room = result ? Math.max(0, result[side] - paddingsAlong(frame, side)) : 0;
    const free = child.result ? room - child.result[side] : 0;
    if (child.result && share && fills && Math.abs(free) > sizeTolerance)
      child.result = { ...child.result, [place]: child.result[place] + share * (isReversed ? -free : free) };
    alignHeldBack(child);
  }
}

const shares = { MIN: 0, CENTER: 0.5, MAX: 1, STRETCH: 0, BASELINE: 0 } as const;
