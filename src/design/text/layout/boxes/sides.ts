import type { AxisSizing, DesignNode, LayoutAxis } from '#design/scene';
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

/** What a frame itself says about one of its sides. */
export function ownSizing(node: DesignNode, side: Side): AxisSizing {
  return side === mainSide(node) ? node.primaryAxisSizing : node.counterAxisSizing;
}

/** Whether the child fills the side across the direction of its parent, which is no grid. */
export function isStretched(parent: DesignNode, { layoutAlignSelf }: DesignNode): boolean {
  return layoutAlignSelf === 'STRETCH' || (layoutAlignSelf === 'AUTO' && parent.counterAxisAlign === 'STRETCH');
}

export function paddingsAlong(node: DesignNode, side: Side): number {
  return side === 'width' ? node.paddingLeft + node.paddingRight : node.paddingTop + node.paddingBottom;
}

/** All gaps between so many children. */
export function gapsBetween({ primaryAxisAlign, itemSpacing }: DesignNode, count: number): number {
  return primaryAxisAlign === 'SPACE_BETWEEN' ? 0 : itemSpacing * (count - 1);
}
