import type { AepImportIssue } from './AepImportIssue';

/** What the reader merely notes, but what forbids converting the composition that holds it. */
export function escalateAepIssue(issue: AepImportIssue): AepImportIssue {
  return forbidding.has(issue.code) ? { ...issue, severity: 'error' } : issue;
}

const forbidding = new Set([
  'unsupported-keyframe-record',
  'pixel-aspect',
  'gradient-encoding',
  'text-document',
  'animated-path',
  'expression',
]);
