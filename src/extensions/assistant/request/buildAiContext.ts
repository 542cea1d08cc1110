import { type AnimationProject, compositionAsProject, inStrictForm, schemaFault } from '#animation/document';
import { clamp, generateId, isIdentifier, sameJson } from '#basics';
import { translate } from '#platform';
import { jsonByteSize } from '../plan/parseAiPlan';
import { aiLimits } from '../plan/planValues';
import { type AiContext, aiContextSchema, describeDocument } from './AiContext';
import { projectFingerprint } from './projectFingerprint';

/** An animation that goes with the request. Only its summary leaves the device. */
export interface AiAttachment {
  readonly id: string;
  readonly label: string;
  readonly project: AnimationProject;
}

/** A request's context. What it was made from stays on the device, out of everybody's reach. */
export interface AiRequestSnapshot {
  readonly context: AiContext;
}

interface SnapshotSource {
  readonly project: AnimationProject;
  readonly attachments: ReadonlyMap<string, AnimationProject>;
}

const sources = new WeakMap<AiRequestSnapshot, SnapshotSource>();

export const sourceOf = (snapshot: AiRequestSnapshot) => sources.get(snapshot);

interface RequestPlace {
  /** Null for the project's own composition. */
  readonly compositionId: string | null;
  readonly selectedLayerIds: readonly string[];
  /** Seconds. */
  readonly time?: number;
  readonly attachments: readonly AiAttachment[];
}

/** Describes the edited composition to the assistant, and remembers the exact project for the time of the request. */
export function buildAiContext(project: AnimationProject, place: RequestPlace): AiRequestSnapshot {
  const { compositionId, selectedLayerIds, time = 0 } = place;
  const described = checkedProject(project);
  if (place.attachments.length > aiLimits.attachments) throw new Error('К запросу можно приложить до трёх анимаций.');
  if (compositionId !== null && !project.compositions?.some(({ id }) => id === compositionId))
    throw new Error('Активная композиция не найдена.');
  const composition = compositionAsProject(described, compositionId);
  const attachments = checkedAttachments(place.attachments);
  const layerIds = new Set(composition.layers.map(({ id }) => id));
  const context = {
    version: 1,
    requestId: generateId(),
    projectId: project.id,
    compositionId,
    projectFingerprint: projectFingerprint(project),
    selectedLayerIds: [...new Set(selectedLayerIds)].filter((id) => layerIds.has(id)),
    time: clamp(time, 0, composition.duration),
    document: describeDocument(composition),
    attachments: place.attachments.map(({ id, label, project: { layers, duration } }) => ({
      id,
      label,
      layerCount: layers.length,
      duration,
    })),
  };
  const { data } = aiContextSchema.safeParse(context);
  if (!data) throw new Error('Активная композиция слишком сложна для запроса ИИ. Откройте более простую композицию.');
  if (jsonByteSize(data) > aiLimits.context)
    throw new Error(
      'В активной композиции слишком много данных для одного запроса ИИ. Упростите её или откройте отдельную композицию.',
    );
  const snapshot: AiRequestSnapshot = Object.freeze({ context: deepFreeze(data) });
  sources.set(snapshot, { project, attachments });
  return snapshot;
}

function checkedAttachments(list: readonly AiAttachment[]): ReadonlyMap<string, AnimationProject> {
  const attachments = new Map<string, AnimationProject>();
  for (const { id, project } of list) {
    if (!isIdentifier(id) || attachments.has(id)) throw new Error('Повторяющееся вложение.');
    attachments.set(id, checkedProject(project));
  }
  return attachments;
}

/** Without what a file has brought along and the assistant has no use for. */
function checkedProject(project: AnimationProject): AnimationProject {
  const strict = inStrictForm(project);
  const fault = schemaFault(strict);
  if (fault) throw new Error(translate('ИИ не может работать с этим проектом ({fault}).', { fault }));
  return strict;
}

/** Whether the project is still as it was when the request told of it. A shared one comes as a new record with every answer of its server. */
export function aiSnapshotMatches(
  project: AnimationProject,
  snapshot: AiRequestSnapshot,
  compositionId: string | null,
): boolean {
  return compositionId === snapshot.context.compositionId && sameJson(project, sources.get(snapshot)?.project);
}

function deepFreeze<Value>(value: Value): Value {
  if (typeof value === 'object' && value !== null) for (const part of Object.values(value)) deepFreeze(part);
  return Object.freeze(value);
}
