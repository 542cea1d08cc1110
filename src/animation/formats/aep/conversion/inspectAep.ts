/*
 * Finds out which compositions of a project can be imported by converting each of them and keeping
 * only the outcome and the issues. Issues that belong to no composition form a list of their own,
 * and this list comes first when all are cut to one shared report budget. The summaries are
 * matched to trials and lists by position, so the order of the compositions must stay the same
 * throughout. A project with too many compositions is refused before the first trial.
 */
import type { AepImportIssue } from '../issues/AepImportIssue';
import { aepIssueMessages } from '../issues/afterEffectsReport';
import { type AepIssueList, createAepDiagnostics, truncationCode } from '../issues/createAepDiagnostics';
import { createAepReportBudget } from '../issues/createAepReportBudget';
import type { AepProjectData } from '../project/AepProjectData';
import { convertAepComposition } from './convertAepComposition';

/** What the file holds and which of its compositions can come over. */
export interface AepInspection extends AepIssueList {
  /** Empty when there are too many. */
  compositions: AepCompositionSummary[];
}

export interface AepCompositionSummary extends AepIssueList {
  id: number;
  name: string;
  width: number;
  height: number;
  fps: number;
  duration: number;
  previewBackground: string;
  layerCount: number;
  canImport: boolean;
}

/** Tries to convert every composition. All lists together stay within one report. */
export function inspectAep(source: AepProjectData): AepInspection {
  const { compositions } = source;
  const ofFile = source.issues.filter(({ compositionId }) => compositionId === undefined);
  if (compositions.length > mostCompositions) {
    const code = 'inspection-budget';
    const tooMany: AepImportIssue = { code, message: aepIssueMessages[code], severity: 'error' };
    // The refusal goes through the budget as well, so a long list of file issues can't make the
    // report too large here either.
    const [list] = joinReports(source, [{ issues: [...ofFile, tooMany] }]);
    return { ...list, compositions: [] };
  }

  const trials = compositions.map(({ id }) => convertAepComposition(source, id));
  // The file's list is taken off the front, which brings `lists` back in step with `compositions`
  // and `trials`.
  const [file, ...lists] = joinReports(source, [{ issues: ofFile }, ...trials]);
  const summaries = compositions.map((composition, place): AepCompositionSummary => {
    const { id, name, width, height, fps, duration, background, layers } = composition;
    return {
      id,
      name: name.slice(0, 100),
      width,
      height,
      fps,
      duration,
      previewBackground: background,
      layerCount: layers.length,
      canImport: trials[place].project !== null,
      ...lists[place],
    };
  });
  // The total covers the file and all compositions: 3 left out of the file's list and 5 of one
  // composition's give 8. When nothing is left out, the field is missing instead of 0.
  const omitted = [file, ...summaries].reduce((sum, { omittedIssueCount = 0 }) => sum + omittedIssueCount, 0);
  return { issues: file.issues, compositions: summaries, ...(omitted && { omittedIssueCount: omitted }) };
}

const mostCompositions = 64;

/** The lists, cut to what one report may hold. They take turns and begin with their errors, so that each composition says why it can't come over. */
function joinReports(source: AepProjectData, lists: readonly AepIssueList[]): AepIssueList[] {
  const budget = createAepReportBudget(lists.length);
  const joined = lists.map(({ issues, omittedIssueCount = 0 }) => {
    const diagnostics = createAepDiagnostics(source, budget);
    // Issues that a trial has already left out are carried over as a number. Its own truncation
    // marks are dropped below, or they would take their turns as if they were ordinary issues.
    diagnostics.omit(omittedIssueCount);
    const own = issues.filter(({ code }) => code !== truncationCode);
    const [errors, warnings] = ['error', 'warning'].map((kind) => own.filter(({ severity }) => severity === kind));
    return { diagnostics, waiting: [...errors, ...warnings] };
  });
  // Both callers pass at least the file's list, so there is always a length to compare. If all
  // lists are empty, the loop doesn't run.
  const longest = Math.max(...joined.map(({ waiting }) => waiting.length));
  // With three issues in the first list and one in the second, the order is first, second, first,
  // first. A long list can thus use only what the others leave after their turns.
  for (let turn = 0; turn < longest; turn++)
    for (const { diagnostics, waiting } of joined) if (turn < waiting.length) diagnostics.add(waiting[turn]);
  return joined.map(({ diagnostics }) => diagnostics.result());
}
