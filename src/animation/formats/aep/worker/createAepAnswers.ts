/*
 * Turns messages into replies for one After Effects file. A request to inspect parses the bytes
 * and keeps the parsed project in a closure; a later request to convert reads from it, so the
 * order matters. Failures become replies too, and only messages without a usable id stay
 * unanswered.
 */
import { isRecord } from '#basics';
import { reasonOf } from '../../reasonOf';
import { convertAepComposition } from '../conversion/convertAepComposition';
import { inspectAep } from '../conversion/inspectAep';
import type { AepProjectData } from '../project/AepProjectData';
import { parseAep } from '../project/parseAep';
import { type AepReply, largestAepFile } from './AepMessages';

/** Answers the requests about one file, which it remembers after inspecting it. What isn't a request gets no answer. */
export function createAepAnswers(): (request: unknown) => AepReply | undefined {
  let source: AepProjectData | undefined;

  function answer({ operation, bytes, compositionId }: Record<string, unknown>) {
    if (operation === 'inspect') {
      if (!(bytes instanceof ArrayBuffer) || bytes.byteLength > largestAepFile)
        throw new Error('Invalid AEP input size.');
      const parsed = parseAep(new Uint8Array(bytes));
      const inspection = inspectAep(parsed);
      // Set last, so a file that fails to parse or to inspect leaves the earlier one in place.
      source = parsed;
      return inspection;
    }
    if (operation !== 'convert' || !source || !isSafeInteger(compositionId))
      throw new Error('Invalid AEP worker request.');
    return convertAepComposition(source, compositionId);
  }

  return (request) => {
    // Without an id no reply could be matched to its question.
    if (!isRecord(request) || !isSafeInteger(request.id)) return undefined;
    const { id } = request;
    try {
      return { id, ok: true, result: answer(request) };
    } catch (failure) {
      return { id, ok: false, error: reasonOf(failure).slice(0, 1000) };
    }
  };
}

function isSafeInteger(value: unknown): value is number {
  return Number.isSafeInteger(value);
}
