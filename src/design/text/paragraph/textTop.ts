import { type DesignNode, heightShares } from '#design/scene';

/** How far a text of this height lies below the top of its node. One that is higher than the node stands out. */
export function textTop({ height, textAlignVertical }: DesignNode, textHeight: number): number {
  return (height - textHeight) * heightShares[textAlignVertical];
}
