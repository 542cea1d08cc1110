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
  const budget = createAepReportBudget(Math.min(compositions.length, mostCompositions) + 1);
  const ofFile = createAepDiagnostics(source, budget);
  for (const issue of source.issues) if (issue.compositionId === undefined) ofFile.add(issue);
  if (compositions.length > mostCompositions) {
    const code = 'inspection-budget';
    ofFile.add({ code, message: aepIssueMessages[code], severity: 'error' });
    return { ...ofFile.result(), compositions: [] };
  }

  const summaries = compositions.map((composition): AepCompositionSummary => {
    const { id, name, width, height, fps, duration, background, layers } = composition;
    const trial = convertAepComposition(source, id);
    const list = createAepDiagnostics(source, budget);
    for (const issue of trial.issues) if (issue.code !== truncationCode) list.add(issue);
    list.omit(trial.omittedIssueCount ?? 0);
    return {
      id,
      name: name.slice(0, 100),
      width,
      height,
      fps,
      duration,
      previewBackground: background,
      layerCount: layers.length,
      canImport: trial.project !== null,
      ...list.result(),
    };
  });
  const file = ofFile.result();
  const omitted = [file, ...summaries].reduce((sum, { omittedIssueCount = 0 }) => sum + omittedIssueCount, 0);
  return { issues: file.issues, compositions: summaries, ...(omitted && { omittedIssueCount: omitted }) };
}

const mostCompositions = 64;
