import type { StylePropertyValues } from 'taffy-layout/wasm';
import type { DesignNode, Rect, Size } from '#design/scene';

export type Side = 'width' | 'height';

/** What the layout engine is told about one node. `calculateLayout` fills in `result`, the node's place in its parent. */
export interface LayoutBox {
  readonly node: DesignNode;
  readonly style: StylePropertyValues;
  /** Only those that show and take part in the flow. */
  readonly children: readonly LayoutBox[];
  /** The size of a text that is offered this width, or none; or gets it in any case. */
  readonly measure?: MeasureBox;
  /** A side that keeps its ratio to the other one, which the parent fills. */
  readonly follower?: { readonly side: Side; readonly ratio: number };
  /** How far below its top the first line of a text stands, by which rows can line up. */
  readonly baseline?: () => number | undefined;
  /** A frame that is as large as its design file says, and whose children are laid out apart. */
  readonly isImported?: boolean;
  result?: Rect;
  /** How high a text is at the widths that the engine asked for before it knew the last one, or at none. */
  heights?: Map<number | undefined, number>;
}

export type MeasureBox = (offeredWidth: number | undefined, isGiven: boolean) => Size;
