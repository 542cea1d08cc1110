import {
  type AnimationProject,
  inStrictForm,
  type Layer,
  layerKeys,
  readBack,
  schemaFault,
  timeOfEdit,
  validateLayerEffects,
  withRoom,
} from '#animation/document';
import { translate } from '#platform';
import { parseAiPlan } from '../plan/parseAiPlan';
import { type AiRequestSnapshot, aiSnapshotMatches, sourceOf } from '../request/buildAiContext';
import { PlanWork } from './PlanWork';
import { runOperation } from './runOperation';

/** What became of a plan that worked. Nothing of it is in the project before the user accepts it. */
export interface AiAppliedPlan {
  readonly project: AnimationProject;
  readonly summary: string;
  readonly operationCount: number;
  /** Keys of the project that are gone or changed. */
  readonly replacedKeyCount: number;
  readonly warnings: readonly string[];
}

export const projectChanged = 'Проект изменился после запроса ИИ. Отправьте запрос заново.';

/** Tries the whole plan out, beside the project. Either every operation works, or it says what doesn't. */
export function applyAiPlan(
  project: AnimationProject,
  snapshot: AiRequestSnapshot,
  answer: unknown,
  compositionId: string | null,
): AiAppliedPlan {
  const source = sourceOf(snapshot);
  if (!source || !aiSnapshotMatches(project, snapshot, compositionId)) throw new Error(projectChanged);
  const plan = parseAiPlan(answer);
  for (const field of ['requestId', 'projectId', 'compositionId', 'projectFingerprint'] as const)
    if (plan[field] !== snapshot.context[field]) throw new Error('Ответ ИИ относится к другому проекту или запросу.');

  const work = new PlanWork(source.project, compositionId, plan, source.attachments);
  const before = work.composition;
  for (const operation of plan.operations) runOperation(work, operation);
  const { composition } = work;
  for (const { effects = [] } of composition.layers) validateLayerEffects(effects, composition.duration);

  const finished = withRoom(work.project, compositionId);
  readBack(finished);
  // What a file has brought into the project may stay; plans can't add anything of the kind.
  const fault = schemaFault(inStrictForm(finished));
  if (fault)
    throw new Error(
      translate('ИИ предложил то, чего не может быть в проекте ({fault}). Изменения не применены.', { fault }),
    );
  const kept = new Set(composition.layers.flatMap(layerKeys));
  const applied: AiAppliedPlan = Object.freeze({
    project: finished,
    summary: plan.summary,
    operationCount: plan.operations.length,
    replacedKeyCount: before.layers.flatMap(layerKeys).filter((key) => !kept.has(key)).length,
    warnings: hasNewEffect(before.layers, composition.layers)
      ? ['Фильтры блокируют векторный экспорт в Lottie/TGS. Для экспорта отключите их.']
      : [],
  });
  snapshots.set(applied, snapshot);
  return applied;
}

/** The request of each plan that wasn't accepted yet. */
const snapshots = new WeakMap<AiAppliedPlan, AiRequestSnapshot>();

/** The finished project, once, and only while the project is still the one that the plan was made for. */
export function takeAppliedAiProject(
  project: AnimationProject,
  applied: AiAppliedPlan,
  compositionId: string | null,
): AnimationProject {
  const snapshot = snapshots.get(applied);
  if (!snapshot || !aiSnapshotMatches(project, snapshot, compositionId)) throw new Error(projectChanged);
  snapshots.delete(applied);
  return { ...applied.project, updatedAt: timeOfEdit(project) };
}

function hasNewEffect(before: readonly Layer[], after: readonly Layer[]): boolean {
  const enabled = (layer: Layer | undefined) => (layer?.effects ?? []).filter((effect) => effect.enabled);
  return after.some((layer) => {
    const known = new Set(enabled(before.find(({ id }) => id === layer.id)).map(({ id }) => id));
    return enabled(layer).some(({ id }) => !known.has(id));
  });
}
