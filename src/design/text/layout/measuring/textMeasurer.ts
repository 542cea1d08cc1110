import type { DesignNode, Size } from '#design/scene';

export interface TextSize extends Size {
  /** How far below the top the letters of the first line stand. */
  readonly baseline?: number;
}

/** The size of a text, wrapped where a width is given; nothing while its fonts are missing. The record needn't be in a document. */
export type TextMeasurer = (text: DesignNode, maxWidth?: number) => TextSize | null | undefined;

/** Those of all open editors. The last one counts, and an earlier one again when that is gone. */
const installed: TextMeasurer[] = [];

/** Makes auto layout measure texts this way, until the answer is called. */
export function installTextMeasurer(measurer: TextMeasurer): () => void {
  installed.push(measurer);
  return () => {
    const place = installed.lastIndexOf(measurer);
    if (place >= 0) installed.splice(place, 1);
  };
}

export function getTextMeasurer(): TextMeasurer | undefined {
  return installed.at(-1);
}

export function withTextMeasurer<Result>(measurer: TextMeasurer, run: () => Result): Result {
  const remove = installTextMeasurer(measurer);
  try {
    return run();
  } finally {
    remove();
  }
}
