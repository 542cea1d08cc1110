import { isRecord } from '#basics';
import { decodeAepText } from '../container/decodeAepText';

/** The record in a field of JSON text; an empty one for anything else, since nothing important stands there. */
export function parseJsonRecord(bytes: Uint8Array): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(decodeAepText(bytes));
    return isRecord(value) ? value : {};
  } catch {
    return {};
  }
}
