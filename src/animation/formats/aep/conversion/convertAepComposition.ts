/*
 * Converts one composition and what it shows into a project, gathering issues on the way. A single
 * scope carries the diagnostics, the totals and the compositions already converted through the
 * whole tree. Issues found while reading the file are added around the conversion, and a project
 * is only built when no error has come up. The result then goes through the studio's own file
 * parser before it is handed out.
 */
import { type AnimationProject, createProject, parseProjectFile, validateDrawnPoints } from '#animation/document';
import { reasonOf } from '../../reasonOf';
import { aepDetails, aepIssueMessages } from '../issues/afterEffectsReport';
import { type AepIssueList, createAepDiagnostics } from '../issues/createAepDiagnostics';
import { escalateAepIssue } from '../issues/escalateAepIssue';
import type { AepProjectData } from '../project/AepProjectData';
import { type ConversionScope, noteIssue } from './ConversionScope';
import { convertAepCompositionTree } from './convertAepCompositionTree';

export interface AepConversion extends AepIssueList {
  /** Null when something can't come over. */
  project: AnimationProject | null;
}

/** Makes a project of one composition, exactly or not at all, and says why not. Never fails. */
export function convertAepComposition(source: AepProjectData, compositionId: number): AepConversion {
  const composition = source.compositions.find(({ id }) => id === compositionId);
  if (!composition) {
    // An unknown id ends here, before there are diagnostics to collect in.
    const code = 'missing-composition';
    return { project: null, issues: [{ code, message: aepIssueMessages[code], severity: 'error' }] };
  }
  const diagnostics = createAepDiagnostics(source);
  const scope: ConversionScope = {
    source,
    diagnostics,
    composition,
    converted: new Map(),
    path: new Set(),
    nested: [],
    totals: { layers: 0, keys: 0 },
  };
  // Those of layers come with their layers.
  const general = source.issues.filter(({ layerId }) => layerId === undefined);
  const addIssues = (belongs: (id: number | undefined) => boolean) => {
    for (const issue of general) if (belongs(issue.compositionId)) diagnostics.add(escalateAepIssue(issue));
  };
  // Issues that name no composition concern the whole file and apply whichever composition is
  // chosen.
  addIssues((id) => id === undefined);
  // The id and name are dropped because a project made by createProject has its own; the rest of
  // the root composition overwrites its frame and layers.
  const { id: _, name: __, ...root } = convertAepCompositionTree(composition, scope);
  // Must follow the conversion, which fills the map: issues of compositions that were not reached
  // don't hinder this import.
  addIssues((id) => id !== undefined && scope.converted.has(id));

  const project = diagnostics.hasErrors() ? null : acceptedProject();
  // The issues are gathered after the project is made, so that a failed validation is among them.
  return { project, ...diagnostics.result() };

  function acceptedProject(): AnimationProject | null {
    const { nested } = scope;
    const made = { ...createProject(composition?.name), ...root, ...(nested.length && { compositions: nested }) };
    try {
      // Writing and parsing puts the project through the same checks as a project file, and a
      // throw becomes an issue instead of reaching the caller.
      const accepted = parseProjectFile(JSON.stringify(made));
      validateDrawnPoints(accepted);
      return accepted;
    } catch (failure) {
      noteIssue(scope, 'project-validation', { message: aepDetails.validation(reasonOf(failure)) });
      return null;
    }
  }
}
