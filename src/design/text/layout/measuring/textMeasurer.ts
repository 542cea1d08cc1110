import type { DesignNode, Size } from '#design/scene';

/** The size of a text, wrapped where a width is given; nothing while its fonts are missing. The record needn't be in a document. */
export type TextMeasurer = (text: DesignNode, maxWidth?: number) => Size | null | undefined;

let installed: TextMeasurer | undefined;

/** Makes auto layout measure texts this way, until the answer is called. */
export function installTextMeasurer(measurer: TextMeasurer): () => void {
  installed = measurer;
  return () => {
    // Another may have come meanwhile.
    if (installed === measurer) installed = undefined;
  };
}

export function getTextMeasurer(): TextMeasurer | undefined {
  return installed;
}

export function withTextMeasurer<Result>(measurer: TextMeasurer, run: () => Result): Result {
  const previous = installed;
  installed = measurer;
  try {
    return run();
  } finally {
    installed = previous;
  }
}
