/*
 * Decides whether an unknown value may count as a shared project, and throws at the first thing
 * that rules it out. Field names and identity come first, then the frames with their layers, and
 * last the checks that need a typed project as a whole. The project is itself a frame, so it goes
 * through the same frame check as its compositions, only with a longer duration allowed.
 */
import {
  type AnimationProject,
  type CompositionFrame,
  compositionFields,
  isProjectColor,
  projectFields,
  projectLimits,
  validateProjectGraph,
  validateProjectSize,
} from '#animation/document';
import { isIntegerWithin, isNumberWithin } from '#basics';
import { checkFieldSet, checkLaterFields, isCollaborationId, isPlainRecord } from './plainRecords';
import { rejectCollaborationInput } from './refusals';
import { checkLayer } from './validateCollaborationLayer';

/** Refuses a project that may not be shared. Whatever enters or leaves a shared project passes here, before and after each change. */
export function validateCollaborationProject(project: unknown): asserts project is AnimationProject {
  if (!isPlainRecord(project)) rejectCollaborationInput('документ');
  checkFieldSet(project, projectFields);
  checkLaterFields(project, 'project', [...projectFields.required, 'compositions']);
  // The default stands in only for a missing list; null stays null and is refused below.
  const { schemaVersion, id, title, createdAt, updatedAt, compositions = [] } = project;
  if (schemaVersion !== 1 || !isCollaborationId(id) || !isText(title, 140) || !isDate(createdAt) || !isDate(updatedAt))
    rejectCollaborationInput('идентичность документа');
  if (!Array.isArray(compositions)) rejectCollaborationInput('композиции');
  for (const composition of compositions) {
    if (!isPlainRecord(composition)) rejectCollaborationInput('композиция');
    checkFieldSet(composition, compositionFields);
    checkLaterFields(composition, 'composition', compositionFields.required);
    if (!isCollaborationId(composition.id) || !isText(composition.name, 100)) rejectCollaborationInput('композиция');
  }
  // A duration of 90 seconds passes for the project itself but is refused for a composition in the
  // list.
  checkFrame(project, 180);
  for (const composition of compositions) checkFrame(composition, 60);
  const checked = project as unknown as AnimationProject; // every field was looked at above
  // Both take a typed project, so they have to wait until the shapes of the frames and layers are
  // proven.
  validateProjectGraph(checked);
  validateProjectSize(checked);
}

/** `longest` is in seconds. */
function checkFrame(frame: Readonly<Record<string, unknown>>, longest: number): void {
  const { fps, width, height, duration, background, layers } = frame as Partial<
    Record<keyof CompositionFrame, unknown>
  >;
  // Rate and duration must be proven before any layer is looked at, since its times are measured
  // against them.
  if (
    !isIntegerWithin(fps, 1, 60) ||
    !isIntegerWithin(width, 1, 4096) ||
    !isIntegerWithin(height, 1, 4096) ||
    !isNumberWithin(duration, 0.1, longest) ||
    !isProjectColor(background) ||
    !Array.isArray(layers) ||
    layers.length > projectLimits.layers
  )
    rejectCollaborationInput('параметры композиции');
  // A new set for each frame: an id must be unique within its frame, while another frame may use
  // it again.
  const ids = new Set<string>();
  for (const layer of layers) checkLayer(layer, { fps, duration }, ids);
}

function isText(value: unknown, longest: number): value is string {
  return typeof value === 'string' && value.length >= 1 && value.length <= longest;
}

function isDate(value: unknown): value is string {
  // Date.parse gives NaN for text that it can't read as a date.
  return typeof value === 'string' && !Number.isNaN(Date.parse(value));
}
