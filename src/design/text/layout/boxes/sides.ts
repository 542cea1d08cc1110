import { type AxisSizing, type DesignNode, isOnItsSide, type LayoutAxis } from '#design/scene';
import type { Side } from '../engine/LayoutBox';

/** The side along which a container lines up its children. */
export function mainSide({ layoutMode }: DesignNode): Side {
  return layoutMode === 'VERTICAL' ? 'height' : 'width';
}

export function crossSide(node: DesignNode): Side {
  return mainSide(node) === 'width' ? 'height' : 'width';
}

export function axisOf(side: Side): LayoutAxis {
  return side === 'width' ? 'HORIZONTAL' : 'VERTICAL';
}

/** Whether a layer that holds no layout takes as much width in its parent as it is high. */
export function isLaidOutSideways(node: DesignNode): boolean {
  return node.layoutMode === 'NONE' && node.type !== 'TEXT' && isOnItsSide(node);
}

/** What a frame itself says about one of its sides. */
export function ownSizing(node: DesignNode, side: Side): AxisSizing {
  return side === mainSide(node) ? node.primaryAxisSizing : node.counterAxisSizing;
}

/** Whether the child fills the side across the direction of its parent, which is no grid. */
export function isStretched(parent: DesignNode, { layoutAlignSelf }: DesignNode): boolean {
  return layoutAlignSelf === 'STRETCH' || (layoutAlignSelf === 'AUTO' && parent.counterAxisAlign === 'STRETCH');
}

/** What lies between a frame's edges and its content: paddings, and strokes where they take room. */
export function innerEdges(frame: DesignNode): Readonly<Record<'top' | 'right' | 'bottom' | 'left', number>> {
  const stroke = frame.strokesIncludedInLayout ? frame.strokes.find(({ visible }) => visible) : undefined;
  const share = stroke ? inside[stroke.align] : 0;
  const all = stroke?.weight ?? 0;
  const { independentStrokeWeights: isApart } = frame;
  return {
    top: frame.paddingTop + share * (isApart ? frame.borderTopWeight : all),
    right: frame.paddingRight + share * (isApart ? frame.borderRightWeight : all),
    bottom: frame.paddingBottom + share * (isApart ? frame.borderBottomWeight : all),
    left: frame.paddingLeft + share * (isApart ? frame.borderLeftWeight : all),
  };
}

/** How much of a stroke lies in its frame. */
const inside = { INSIDE: 1, CENTER: 0.5, OUTSIDE: 0 } as const;

export function paddingsAlong(node: DesignNode, side: Side): number {
  const { top, right, bottom, left } = innerEdges(node);
  return side === 'width' ? left + right : top + bottom;
}

/** All gaps between so many children. */
export function gapsBetween({ primaryAxisAlign, itemSpacing }: DesignNode, count: number): number {
  return primaryAxisAlign === 'SPACE_BETWEEN' ? 0 : itemSpacing * (count - 1);
}
