import { utf8Length } from '#basics';
import type { AepImportIssue } from './AepImportIssue';

/** Keeps a report small, however much is wrong with a file. Lists that go into one report share one budget. */
export interface AepReportBudget {
  /** Whether the issue still fits; if so, it counts. */
  take(issue: AepImportIssue): boolean;
}

/** `sections` is the number of lists, each of which must have room to say that it was cut. */
export function createAepReportBudget(sections = 1): AepReportBudget {
  let entries = 0;
  let bytes = 0;
  return {
    take(issue) {
      const size = utf8Length(JSON.stringify(issue)) + 1;
      const share = issue.severity === 'error' ? 1 : shareOfWarnings;
      if (entries >= (1000 - sections) * share || bytes + size > (131_072 - 1024 * sections) * share) return false;
      entries += 1;
      bytes += size;
      return true;
    },
  };
}

/** What is left has room for the errors behind them, which say why a composition can't come over. */
const shareOfWarnings = 0.5;
