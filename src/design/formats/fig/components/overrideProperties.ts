import type { DesignNode, NodeField } from '#design/scene';
import type { ChangedValue, RecordField } from '../fields/FigFieldRow';
import { figFieldRows } from '../fields/figFields';

export interface OverrideProperty extends ChangedValue {
  /** What the file's field stands for on a node. */
  readonly scene: readonly NodeField[];
}

/** All that an instance can change about the layers inside it, by the file's name for it. */
export const FIG_OVERRIDE_PROPERTIES: Readonly<Record<string, OverrideProperty>> = overrideProperties();

function overrideProperties(): Readonly<Record<string, OverrideProperty>> {
  const properties: Record<string, OverrideProperty> = {};
  for (const [field, { changed }] of figFieldRows)
    for (const [name, value] of Object.entries(changed ?? {}))
      properties[name] = { ...value, scene: [...(properties[name]?.scene ?? []), field] };
  return properties;
}

export type OverrideField = RecordField;

const entries = Object.entries(FIG_OVERRIDE_PROPERTIES) as [OverrideField, OverrideProperty][];

/** The file's fields that say something about a node's field. */
export function overrideFieldsFor(sceneField: string): readonly OverrideField[] {
  return fieldsBySceneField.get(sceneField) ?? [];
}

const fieldsBySceneField = new Map<string, readonly OverrideField[]>();
for (const [field, { scene }] of entries)
  for (const each of scene) fieldsBySceneField.set(each, [...(fieldsBySceneField.get(each) ?? []), field]);

/** Whether what the file says about a node inside an instance changes that node. `model`: the one that it follows. */
export function overrideClaimCounts(
  { kind }: OverrideProperty,
  claimed: unknown,
  { textStyleId }: Pick<DesignNode, 'textStyleId'>,
  model?: Pick<DesignNode, 'textStyleId'>,
): boolean {
  if (kind === 'text') return typeof claimed === 'object' && claimed !== null && 'characters' in claimed;
  return kind !== 'text-style' || Boolean(textStyleId ?? model?.textStyleId);
}
