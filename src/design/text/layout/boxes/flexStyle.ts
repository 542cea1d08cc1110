import {
  AlignContent,
  AlignItems,
  AlignSelf,
  Direction,
  Display,
  FlexDirection,
  FlexWrap,
  JustifyContent,
  type StylePropertyValues,
} from 'taffy-layout/wasm';
import type { DesignNode, SceneGraph } from '#design/scene';
import { visibleFlowChildren } from './flowChildren';
import type { WritingDirection } from './resolveLayoutDirection';
import { innerEdges } from './sides';

/** How a row or column arranges its children, and the limits of its own size. */
export function flexStyle(graph: SceneGraph, frame: DesignNode, direction: WritingDirection): StylePropertyValues {
  const isRow = frame.layoutMode === 'HORIZONTAL';
  const wraps = frame.layoutWrap === 'WRAP';
  const mainGap = frame.primaryAxisAlign === 'SPACE_BETWEEN' ? 0 : frame.itemSpacing;
  return {
    display: Display.Flex,
    direction: engineDirection(direction),
    flexDirection: isRow ? FlexDirection.Row : FlexDirection.Column,
    flexWrap: wraps ? FlexWrap.Wrap : FlexWrap.NoWrap,
    justifyContent: JustifyContent[placements[isAlone(graph, frame) ? 'CENTER' : frame.primaryAxisAlign]],
    alignItems: AlignItems[placements[frame.counterAxisAlign]],
    ...(wraps && { alignContent: linesAlign(frame) }),
    columnGap: isRow ? mainGap : frame.counterAxisSpacing,
    rowGap: isRow ? frame.counterAxisSpacing : mainGap,
    ...paddings(frame),
    ...sizeLimits(frame),
  };
}

/** Nothing is shared out beside a single child, which stands in the middle, also where it is too long. */
function isAlone(graph: SceneGraph, frame: DesignNode): boolean {
  return frame.primaryAxisAlign === 'SPACE_BETWEEN' && visibleFlowChildren(graph, frame).length === 1;
}

/** Where all rows together stand. */
function linesAlign({ counterAxisAlign, counterAxisAlignContent }: DesignNode): AlignContent {
  if (counterAxisAlignContent === 'SPACE_BETWEEN') return AlignContent.SpaceBetween;
  if (counterAxisAlign === 'CENTER') return AlignContent.Center;
  return counterAxisAlign === 'MAX' ? AlignContent.FlexEnd : AlignContent.FlexStart;
}

export function engineDirection(direction: WritingDirection): Direction {
  return direction === 'RTL' ? Direction.Rtl : Direction.Ltr;
}

export function paddings(frame: DesignNode): StylePropertyValues {
  const { top, right, bottom, left } = innerEdges(frame);
  return { paddingTop: top, paddingRight: right, paddingBottom: bottom, paddingLeft: left };
}

export function sizeLimits({ minWidth, maxWidth, minHeight, maxHeight }: DesignNode): StylePropertyValues {
  return {
    ...(minWidth !== null && { minWidth }),
    ...(maxWidth !== null && { maxWidth }),
    ...(minHeight !== null && { minHeight }),
    ...(maxHeight !== null && { maxHeight }),
  };
}

/** How a child stands across its row or column, where it says that itself. */
export function selfAlignment({ layoutAlignSelf }: DesignNode): StylePropertyValues {
  return layoutAlignSelf === 'AUTO' ? {} : { alignSelf: AlignSelf[placements[layoutAlignSelf]] };
}

/** For a child that takes a share of the free space along its row or column. */
export function filling({ layoutGrow }: DesignNode): StylePropertyValues {
  return { flexGrow: layoutGrow, flexShrink: 1, flexBasis: 0 };
}

/** What the engine calls the places of children, along their row or column and across it. */
const placements = {
  MIN: 'FlexStart',
  CENTER: 'Center',
  MAX: 'FlexEnd',
  STRETCH: 'Stretch',
  BASELINE: 'Baseline',
  SPACE_BETWEEN: 'SpaceBetween',
} as const;
