import { EffectCatalog, findMotionPreset, type Layer } from '#animation/document';
import { lookRecipes } from '#animation/timeline';
import { propertyLabel, translate } from '#platform';
import type { AiOperation, AiOperationOf } from '../plan/AiPlan';
import type { AiAttachment } from '../request/buildAiContext';

/** One line that says what an operation is going to do. `operations` is the whole plan, since some speak of what others make. */
export function describeAiOperations(
  operation: AiOperation,
  layers: readonly Pick<Layer, 'id' | 'name'>[],
  operations: readonly AiOperation[],
  attachments: readonly AiAttachment[],
): string {
  const names = layerNames(layers, operations);
  const describe = descriptions[operation.op] as (operation: AiOperation, about: About) => readonly string[]; // the row of this very operation
  return describe(operation, { nameOf: (id) => names.get(id) ?? id, attachments }).join(' · ');
}

interface About {
  /** The name of a layer that is there, or that the plan makes. */
  nameOf(layerId: string): string;
  readonly attachments: readonly AiAttachment[];
}

type Describe<Op extends AiOperation['op']> = (operation: AiOperationOf<Op>, about: About) => readonly string[];

const aboutLayer = ({ op, layerId }: { op: string; layerId: string }, { nameOf }: About) => [
  translate(op),
  nameOf(layerId),
];

const counted = (text: string, count: number) => `${text} (${count})`;

const descriptions: { readonly [Op in AiOperation['op']]: Describe<Op> } = {
  addLayer: ({ op, kind, properties }) => [translate(op), properties.name ?? kind],
  duplicateLayer: aboutLayer,
  updateLayer: aboutLayer,
  removeLayer: aboutLayer,
  updateEffect: aboutLayer,
  removeEffect: aboutLayer,
  reorderLayer: ({ op, layerId, toIndex }, { nameOf }) => [translate(op), `${nameOf(layerId)} → #${toIndex + 1}`],
  setKeyframes: ({ op, layerId, property, keys }, { nameOf }) =>
    keys.length
      ? [translate(op), nameOf(layerId), counted(propertyLabel(property), keys.length)]
      : [translate('removeKeyframes'), nameOf(layerId), propertyLabel(property)],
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
  setEffectKeyframes: ({ op, layerId, parameter, keys }, { nameOf }) =>
    keys.length
      ? [translate(op), nameOf(layerId), counted(parameter, keys.length)]
      : [translate('Удалить ключи эффекта'), nameOf(layerId), parameter],
  setDocument({ op, changes: { width, height, duration, fps, title } }) {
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
  const names = new Map<string, string>();
  const known = new Map(layers.map(({ id, name }) => [id, name]));
  for (const operation of operations)
    if (operation.op === 'addLayer') names.set(operation.ref, operation.properties.name ?? operation.kind);
    else if (operation.op === 'duplicateLayer') {
      const { layerId, ref, changes } = operation;
      names.set(ref, changes?.name ?? `${known.get(layerId) ?? names.get(layerId) ?? layerId} (${translate('копия')})`);
    }
  return new Map([...names, ...known]);
}
