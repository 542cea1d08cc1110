/*
 * Turns the state of an import into an indented JSON file and a name to save it under. It saves
 * nothing itself and works at any stage, even when the inspection is still null.
 */
import type { AepInspection } from '../conversion/inspectAep';
import type { AepImportIssue } from '../issues/AepImportIssue';

/**
 * A subset of the sheet's state, so the caller can pass that state whole; the fields not listed
 * here stay out of the report.
 */
interface ReportedImport {
  inspection: AepInspection | null;
  selectedId: number | null;
  issues: AepImportIssue[];
  omitted: number;
  failure: string;
}

/** The compatibility report that people save and may send to whoever mends the import. */
export function aepReportFile(
  file: File,
  { inspection, selectedId, issues, omitted, failure }: ReportedImport,
): { blob: Blob; name: string } {
  const report = {
    format: 'frestovane-aep-import-report',
    version: 1,
    filename: file.name,
    sourceBytes: file.size,
    selectedCompositionId: selectedId,
    summary: inspection,
    issues,
    omittedIssueCount: omitted,
    failure: failure || null,
    imported: false,
    scope:
      'Compatibility report only; source AEP remains unchanged. No expressions or external resources were executed.',
  };
  // The extension goes whatever its case: Clip.AEP gives Clip-import-report.json.
  return {
    blob: new Blob([JSON.stringify(report, null, 2)], { type: 'application/json' }),
    name: `${file.name.replace(/\.aep$/i, '')}-import-report.json`,
  };
}
