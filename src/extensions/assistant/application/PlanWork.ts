import {
  type AnimationProject,
  compositionAsProject,
  type Layer,
  type LayerEffect,
  layerKeys,
  storeCompositionView,
  validateLayerEffects,
} from '#animation/document';
import { translate } from '#platform';
import type { AiPlan } from '../plan/AiPlan';
import { checkAiKeyBudget, countPlanKeys } from '../plan/parseAiPlan';

/** A composition on which a plan is being tried out. Nobody sees it before all of the plan has worked. */
export class PlanWork {
  composition: AnimationProject;
  readonly attachments: ReadonlyMap<string, AnimationProject>;
  readonly imported = new Set<string>();
  /** How long the composition will be when the plan is done, in seconds; its keys may lie anywhere in there. */
  readonly plannedDuration: number;
  /** Which composition of the project it is. */
  readonly compositionId: string | null;
  readonly #project: AnimationProject;
  /** Of the layers that the plan has found, by their ids. */
  readonly #firstNames: ReadonlyMap<string, string>;
  readonly #layerRefs = new Map<string, string>();
  readonly #effectRefs = new Map<string, string>();
  #keyCount: number;

  /** `composition` is the one that the plan is about, `compositionId` its place in the whole project. */
  constructor(
    project: AnimationProject,
    compositionId: string | null,
    plan: AiPlan,
    attachments: ReadonlyMap<string, AnimationProject>,
  ) {
    const composition = compositionAsProject(project, compositionId);
    this.composition = composition;
    this.#firstNames = new Map(composition.layers.map(({ id, name }) => [id, name]));
    this.#project = project;
    this.compositionId = compositionId;
    this.attachments = attachments;
    this.plannedDuration = durationAfter(plan, composition.duration, attachments);
    this.#keyCount = countPlanKeys(plan);
  }

  /** The whole project, as far as the plan has changed it. */
  get project(): AnimationProject {
    return storeCompositionView(this.#project, this.composition, this.compositionId);
  }

  /** A layer by its id, or by the name under which the plan made it. */
  layer(ref: string): Layer {
    const id = this.#layerRefs.get(ref) ?? ref;
    const layer = this.composition.layers.find((each) => each.id === id);
    if (!layer || layer.locked) {
      const name = layer?.name ?? this.#firstNames.get(id) ?? ref;
      throw new Error(translate('Слой отсутствует или заблокирован: «{name}».', { name }));
    }
    return layer;
  }

  nameLayer(ref: string, { id }: Layer): void {
    if (this.#layerRefs.has(ref) || this.composition.layers.some((layer) => layer.id === ref))
      throw new Error('Повторяющаяся ссылка нового слоя.');
    this.#layerRefs.set(ref, id);
  }

  replaceLayer(before: Layer, after: Layer): void {
    this.setLayers(this.composition.layers.map((layer) => (layer === before ? after : layer)));
  }

  setLayers(layers: readonly Layer[]): void {
    this.composition = { ...this.composition, layers };
  }

  effect(layer: Layer, ref: string): LayerEffect {
    const id = this.#effectRefs.get(ref) ?? ref;
    const effect = layer.effects?.find((each) => each.id === id);
    if (!effect) throw new Error('Эффект отсутствует на этом слое.');
    return effect;
  }

  nameEffect(ref: string, { id }: LayerEffect): void {
    const isTaken = this.composition.layers.some(({ effects }) => effects?.some((effect) => effect.id === ref));
    if (this.#effectRefs.has(ref) || isTaken) throw new Error('Повторяющаяся ссылка эффекта.');
    this.#effectRefs.set(ref, id);
  }

  /** Puts other effects on a layer, which have to be right already now. */
  setEffects(layer: Layer, effects: readonly LayerEffect[]): void {
    validateLayerEffects(effects, Math.max(this.composition.duration, this.plannedDuration));
    const { effects: _, ...rest } = layer;
    this.replaceLayer(layer, effects.length ? { ...rest, effects } : rest);
  }

  /** Counts what an operation has made of keys, so that a short plan can't make endless ones. */
  countNewKeys(after: readonly Layer[], before: readonly Layer[] = []): void {
    const old = new Set(before.flatMap(layerKeys));
    this.#keyCount += after.flatMap(layerKeys).filter((key) => !old.has(key)).length;
    checkAiKeyBudget(this.#keyCount);
  }
}

function durationAfter(
  { operations }: AiPlan,
  duration: number,
  attachments: ReadonlyMap<string, AnimationProject>,
): number {
  return operations.reduce((planned, operation) => {
    if (operation.op === 'setDocument') return operation.changes.duration ?? planned;
    if (operation.op === 'importAnimation')
      return Math.max(planned, attachments.get(operation.attachmentId)?.duration ?? 0);
    return planned;
  }, duration);
}
