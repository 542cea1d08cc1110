import type { AepChunk } from '../container/AepChunk';
import { failAep } from '../container/failAep';
import type { AepImportIssue } from '../issues/AepImportIssue';

/** What the reader of one file carries along. Each layer has issues of its own. */
export interface AepReadState {
  littleEndian: boolean;
  /** The parameters of each supported effect, which the file defines only once. */
  effectDefinitions: ReadonlyMap<string, AepChunk>;
  /** Counted through the whole file. */
  totals: { keys: number; properties: number };
  issues: AepImportIssue[];
}

/** Notes something that was read but may not come over. */
export function addAepWarning(state: AepReadState, code: string, message: string, property?: string): void {
  if (state.issues.length >= 10_000) failAep('Too many unsupported project features.');
  state.issues.push({ code, message, severity: 'warning', ...(property !== undefined && { property }) });
}
