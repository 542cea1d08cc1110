import { type Draft, isDeepEqual } from '#basics';
import { insertAlike, joinStyleRuns, replaceInParagraphs, replaceInStyleRuns } from '#design/scene';
import { incomingText } from './incomingText';
import { putStyledText, type StyledText, type WrittenText } from './StyledText';

/** A text from which something was deleted, and the styles with which that stood there. */
interface DeletedText {
  readonly left: WrittenText;
  readonly styleRuns: WrittenText['styleRuns'];
  readonly start: number;
  readonly length: number;
}

/** Knows how letters look that somebody writes into a text, one after the other. */
export function createWriter() {
  /** What was just typed, and the text with it. */
  let typed = { text: '', start: 0, end: 0 };
  /** Letters that come in the place of what was just deleted look like it. */
  let deleted: DeletedText | null = null;

  /** What was just deleted there, if nothing has happened to the text since. */
  function deletedFrom({ text, styleRuns }: WrittenText): DeletedText | null {
    const isLeft = deleted?.left.text === text && isDeepEqual(deleted.left.styleRuns, styleRuns);
    return isLeft ? deleted : null;
  }

  /** Whether the next letter follows one that was just typed. It looks like that then, also at the edge of a style. */
  function isGoingOn(text: string, place: number): boolean {
    return typed.text === text && typed.start < typed.end && typed.end === place;
  }

  return {
    isGoingOn,

    /** What comes from elsewhere has nothing to do with what was written or deleted there. */
    beginAnew(): void {
      typed = { text: '', start: 0, end: 0 };
      deleted = null;
    },

    /** What lands inside a style takes it, and so does what replaces it or goes on in it; what else lands at its edge looks like the text as a whole. */
    write(
      base: WrittenText,
      [start, end]: readonly [start: number, end: number],
      inserted: string,
      goesOn = isGoingOn(base.text, end),
    ): WrittenText {
      const letters = incomingText(inserted);
      const before = deletedFrom(base);
      const isInPlace = before && letters && start === end && start === before.start;
      const written: Draft<WrittenText> = {
        text: base.text.slice(0, start) + letters + base.text.slice(end),
        styleRuns: isInPlace
          ? replaceInStyleRuns(before.styleRuns, start, before.length, letters.length)
          : goesOn && start === end
            ? insertAlike(base.styleRuns, start, letters.length, start - 1)
            : replaceInStyleRuns(base.styleRuns, start, end - start, letters.length),
        textParagraphs: replaceInParagraphs(base.textParagraphs, base.text, [start, end], letters),
      };
      typed = { text: written.text, start: goesOn ? Math.min(typed.start, start) : start, end: start + letters.length };
      if (start < end || isInPlace) written.styleRuns = joinStyleRuns(written.styleRuns, written.text.length);
      if (letters || start === end) return written;
      const joined = before && start <= before.start && before.start <= end ? before : undefined;
      deleted = {
        left: written,
        styleRuns: joined?.styleRuns ?? base.styleRuns,
        start,
        length: end - start + (joined?.length ?? 0),
      };
      return written;
    },

    /** Letters that bring their looks along. What is typed behind them goes on in these. */
    put(base: WrittenText, range: readonly [start: number, end: number], styled: StyledText): WrittenText {
      const written = putStyledText(base, range, styled);
      typed = { text: written.text, start: range[0], end: range[0] + styled.text.length };
      return written;
    },
  };
}
