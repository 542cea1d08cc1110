import { changedPart } from '#design/scene';
import { createWriter, incomingText, type WrittenText } from '#design/text';

/** Steps back that bring a word back as it was. */
const keptTexts = 100;

/** Follows a text that is written in a field of the panel, as if all that were typed on the canvas. */
export function createRewriting({ text, styleRuns, textParagraphs }: WrittenText) {
  const writer = createWriter();
  let written: WrittenText = { text, styleRuns, textParagraphs };
  /** As it was before something was taken away. The field's own undo brings back the letters alone. */
  const before = new Map<string, WrittenText>();
  return {
    get written(): WrittenText {
      return written;
    },
    type(value: string, caret: number): void {
      const typed = incomingText(value);
      const { range, inserted } = changedPart(written.text, typed, incomingText(value.slice(0, caret)).length);
      const known = before.get(typed);
      if (range[0] < range[1]) before.set(written.text, written);
      if (before.size > keptTexts) before.delete([...before.keys()][0]);
      written = known ?? writer.write(written, range, inserted);
    },
  };
}
