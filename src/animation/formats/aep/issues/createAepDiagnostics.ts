import type { AepProjectData } from '../project/AepProjectData';
import type { AepImportIssue } from './AepImportIssue';
import { aepDetails } from './afterEffectsReport';
import { createAepReportBudget } from './createAepReportBudget';
import { nameAepIssue } from './nameAepIssue';

/** Issues as a report lists them. */
export interface AepIssueList {
  issues: AepImportIssue[];
  /** How many found no room; absent when all did. */
  omittedIssueCount?: number;
}

/** Collects the issues of one list, with the names of what they are about. What reads alike stands there once. */
export interface AepDiagnostics {
  add(issue: AepImportIssue): void;
  /** Notes issues that another list had no room for. */
  omit(count: number): void;
  /** Also counts the errors that found no room. */
  hasErrors(): boolean;
  result(): AepIssueList;
}

export function createAepDiagnostics(source: AepProjectData, budget = createAepReportBudget()): AepDiagnostics {
  const issues: AepImportIssue[] = [];
  const known = new Set<string>();
  let omitted = 0;
  let hasErrors = false;
  return {
    add(issue) {
      hasErrors ||= issue.severity === 'error';
      const named = nameAepIssue(issue, source);
      const shown = JSON.stringify({ ...named, message: '' });
      if (known.has(shown)) return;
      if (!budget.take(named)) {
        omitted += 1;
        return;
      }
      known.add(shown);
      issues.push(named);
    },
    omit(count) {
      omitted += count;
    },
    hasErrors: () => hasErrors,
    result() {
      if (!omitted) return { issues };
      const notice = { code: truncationCode, severity: 'warning', message: aepDetails.truncated(omitted) } as const;
      return { issues: [...issues, notice], omittedIssueCount: omitted };
    },
  };
}

/** The code of the notice that ends a list which was cut. */
export const truncationCode = 'diagnostics-truncated';
