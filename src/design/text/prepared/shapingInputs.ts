import type { DesignNode } from '#design/scene';
import { paragraphInputs } from '../paragraph/paragraphInputs';

/** The values that a text's letters and their places follow from. Two texts with the very same ones are set alike. */
export type ShapingInputs = readonly unknown[];

/** A text that is cut off also follows its own size, as does one that is drawn. */
export function shapingInputs(node: DesignNode, isDrawn = false): ShapingInputs {
  const followsSize = isDrawn || node.textTruncation === 'ENDING';
  return [
    ...paragraphInputs(node),
    node.text,
    node.styleRuns,
    node.textDecoration,
    node.textDecorationStyle,
    node.textDecorationThickness,
    node.textDecorationFills,
    node.textDecorationSkipInk,
    node.textUnderlineOffset,
    node.textTruncation,
    node.maxLines,
    node.textParagraphs,
    node.listSpacing,
    node.paragraphSpacing,
    node.paragraphIndent,
    node.textAutoResize,
    node.maxWidth,
    followsSize ? node.width : null,
    followsSize ? node.height : null,
  ];
}

/** Whether a text still has the values from which it was set. */
export function hasInputs(node: DesignNode, inputs: ShapingInputs): boolean {
  const now = shapingInputs(node, inputs.at(-1) !== null);
  return now.every((value, index) => value === inputs[index]);
}
