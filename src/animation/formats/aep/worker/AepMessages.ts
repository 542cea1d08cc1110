import { projectLimits } from '#animation/document';
import type { AepConversion } from '../conversion/convertAepComposition';
import type { AepInspection } from '../conversion/inspectAep';

/** What the page asks of the worker that reads After Effects projects: first to inspect a file, then to convert compositions of it. */
export type AepRequest =
  | { id: number; operation: 'inspect'; bytes: ArrayBuffer }
  | { id: number; operation: 'convert'; compositionId: number };

/** Each request gets one, by its id. */
export type AepReply = { id: number; ok: true; result: AepInspection | AepConversion } | AepFailure;

interface AepFailure {
  id: number;
  ok: false;
  error: string;
}

/** Bytes of the largest file that is read. */
export const largestAepFile = projectLimits.bytes;
