/*
 * Turns one operation of a plan into a short text whose parts are joined by " · ". The operation's
 * `op` picks a row of `descriptions`, and the row gets the operation together with an `About` that
 * looks up names for it. Those names come from the present layers and from the whole plan, because
 * an operation may speak of a layer or effect that another one makes. What can't be found shows as
 * its raw id or key, or is left out.
 */
import { EffectCatalog, findMotionPreset, type Layer } from '#animation/document';
import { lookRecipes, propertyLabel } from '#animation/timeline';
import { translate } from '#platform';
import type { AiOperation, AiOperationOf } from '../plan/AiPlan';
import type { AiAttachment } from '../request/buildAiContext';

/** One line that says what an operation is going to do. `operations` is the whole plan, since some speak of what others make. */
export function describeAiOperations(
  operation: AiOperation,
  layers: readonly Pick<Layer, 'id' | 'name' | 'effects'>[],
  operations: readonly AiOperation[],
  attachments: readonly AiAttachment[],
): string {
  const names = layerNames(layers, operations);
  // Indexing with a union of names gives a union of functions, which TypeScript won't call with a
  // plain `AiOperation`. The cast holds only while the key is the `op` of the same operation that
  // is passed on below.
  const describe = descriptions[operation.op] as (operation: AiOperation, about: About) => readonly string[]; // the row of this very operation
  return describe(operation, {
    nameOf: (id) => names.get(id) ?? id,
    parameterOf: (effectId, key) => parameterLabel(effectTypeOf(effectId, layers, operations), key),
    attachments,
  }).join(' · ');
}

interface About {
  /** The name of a layer that is there, or that the plan makes. */
  nameOf(layerId: string): string;
  /** What the effect's own panel calls a parameter. */
  parameterOf(effectId: string, key: string): string;
  readonly attachments: readonly AiAttachment[];
}

/**
 * Ties a row to the fields of its own operation, so that each row can destructure them without
 * checks.
 */
type Describe<Op extends AiOperation['op']> = (operation: AiOperationOf<Op>, about: About) => readonly string[];

/**
 * Enough where the layer alone says what is meant. It reads `op` from the operation, so each row
 * that shares it still gets its own verb.
 */
const aboutLayer = ({ op, layerId }: { op: string; layerId: string }, { nameOf }: About) => [
  translate(op),
  nameOf(layerId),
];

const counted = (text: string, count: number) => `${text} (${count})`;

/**
 * The mapped type demands a row for every `op`: a new kind of operation doesn't compile until it
 * has one here.
 */
const descriptions: { readonly [Op in AiOperation['op']]: Describe<Op> } = {
  addLayer: ({ op, kind, properties }) => [translate(op), properties.name ?? translate(kind)],
  duplicateLayer: aboutLayer,
  updateLayer: aboutLayer,
  removeLayer: aboutLayer,
  updateEffect: aboutLayer,
  removeEffect: aboutLayer,
  // Indexes count from 0 and people from 1, so `toIndex` 0 reads "#1".
  reorderLayer: ({ op, layerId, toIndex }, { nameOf }) => [translate(op), `${nameOf(layerId)} → #${toIndex + 1}`],
  // An empty list of keys ends the animation in either mode, since `mergeAiKeys` then returns an
  // empty track. The line therefore says that keys are removed.
  setKeyframes: ({ op, layerId, property, keys }, { nameOf }) =>
    keys.length
      ? [translate(op), nameOf(layerId), counted(propertyLabel(property), keys.length)]
      : [translate('removeKeyframes'), nameOf(layerId), propertyLabel(property)],
  // Without a property all tracks of the layer go, so none is named.
  removeKeyframes: ({ op, layerId, property }, { nameOf }) => [
    translate(op),
    nameOf(layerId),
    ...(property ? [propertyLabel(property)] : []),
  ],
  applyMotionPreset: ({ op, layerId, presetId }, { nameOf }) => [
    translate(op),
    nameOf(layerId),
    translate(findMotionPreset(presetId)?.name ?? presetId),
  ],
  applyMotionRecipe: ({ op, recipeId, layerIds }) => [
    translate(op),
    counted(translate(lookRecipes.find(({ id }) => id === recipeId)?.label ?? recipeId), layerIds.length),
  ],
  addEffect: ({ op, type, layerId }, { nameOf }) => [
    translate(op),
    translate(EffectCatalog.find((effect) => effect.type === type)?.label ?? type),
    nameOf(layerId),
  ],
  setEffectKeyframes: ({ op, layerId, effectId, parameter, keys }, { nameOf, parameterOf }) =>
    keys.length
      ? [translate(op), nameOf(layerId), counted(parameterOf(effectId, parameter), keys.length)]
      : [translate('Удалить ключи эффекта'), nameOf(layerId), parameterOf(effectId, parameter)],
  setDocument({ op, changes: { width, height, duration, fps, title } }) {
    // Parts that the plan leaves alone become `false` or `undefined` and are filtered out. One
    // side of the size is enough to show both: a width of 300 with 30 fps gives "300×?, 30 fps".
    const parts = [
      (width ?? height) !== undefined && `${width ?? '?'}×${height ?? '?'}`,
      duration !== undefined && `${duration}s`,
      fps !== undefined && `${fps} fps`,
      title,
    ].filter(Boolean);
    return parts.length ? [translate(op), parts.join(', ')] : [translate(op)];
  },
  importAnimation({ op, attachmentId }, { attachments }) {
    const attachment = attachments.find(({ id }) => id === attachmentId);
    return attachment ? [translate(op), attachment.label] : [translate(op)];
  },
};

function layerNames(
  layers: readonly Pick<Layer, 'id' | 'name'>[],
  operations: readonly AiOperation[],
): ReadonlyMap<string, string> {
  // Names that the plan makes are kept apart from those already there, so that the merge at the
  // end can prefer the latter.
  const names = new Map<string, string>();
  const known = new Map(layers.map(({ id, name }) => [id, name]));
  for (const operation of operations)
    if (operation.op === 'addLayer') names.set(operation.ref, operation.properties.name ?? translate(operation.kind));
    else if (operation.op === 'duplicateLayer') {
      const { layerId, ref, changes } = operation;
      // A copy without a name of its own is called after its source, which may itself come from
      // the plan: "Звезда" becomes "Звезда (копия)". A source made further down the plan isn't
      // known yet and shows as its id.
      names.set(ref, changes?.name ?? `${known.get(layerId) ?? names.get(layerId) ?? layerId} (${translate('копия')})`);
    }
  // Later entries win in a `Map`, so a present layer keeps its name even if a ref of the plan
  // equals its id.
  return new Map([...names, ...known]);
}

/** The type of an effect that is there already, or that the plan adds. */
function effectTypeOf(
  effectId: string,
  layers: readonly Pick<Layer, 'effects'>[],
  operations: readonly AiOperation[],
): string | undefined {
  const added = operations.find((each) => each.op === 'addEffect' && each.ref === effectId);
  // `find` doesn't narrow the union here, so the check is repeated to reach `type`.
  if (added?.op === 'addEffect') return added.type;
  return layers.flatMap(({ effects = [] }) => effects).find(({ id }) => id === effectId)?.type;
}

/**
 * An unknown effect or parameter leaves the key itself as the label.
 */
function parameterLabel(effectType: string | undefined, key: string): string {
  const effect = EffectCatalog.find(({ type }) => type === effectType);
  return translate(effect?.parameters.find((parameter) => parameter.key === key)?.label ?? key);
}
