import { type PropertyValue, readAssignedValue, readPropertyValue } from '../components/propertyValues';
import { guidToString } from '../identifiers/figGuid';
import { typedText } from '../reading/text/laidOutText';
import type * as Fig from '../schema/FigRecords';
import { instanceInPlaceOf } from './instanceInPlaceOf';

/** What a property of a component says at some place. */
export interface PropertyValueEntry {
  readonly id: string;
  readonly value: PropertyValue;
  readonly origin: 'default' | 'assignment';
  /** How deep the assignment was made: the lower, the further outside. */
  readonly rank?: number;
  /** Earlier values, the first one first. */
  readonly superseded: readonly PropertyValue[];
}

/** By the property's id. */
export type PropertyValues = ReadonlyMap<string, PropertyValueEntry>;

export const noValues: PropertyValues = new Map();

export function defaultPropertyValues({ componentPropDefs = [] }: Fig.NodeChange): PropertyValues {
  return new Map(
    componentPropDefs.flatMap(({ id: guid, initialValue }): [string, PropertyValueEntry][] => {
      const value = readPropertyValue(initialValue);
      if (!guid || !value) return [];
      const id = guidToString(guid);
      return [[id, { id, value, origin: 'default', superseded: [] }]];
    }),
  );
}

/** The values after an instance has made its choices. */
export function mergeAssignments(
  values: PropertyValues,
  assignments: readonly Fig.ComponentPropAssignment[],
  rank: number,
): PropertyValues {
  const merged = new Map(values);
  for (const assignment of assignments) {
    const value = readAssignedValue(assignment);
    if (!assignment.defID || !value) continue;
    const id = guidToString(assignment.defID);
    const previous = merged.get(id);
    const superseded = previous ? [...previous.superseded, previous.value] : [];
    merged.set(id, { id, value, origin: 'assignment', rank, superseded });
  }
  return merged;
}

/** The fields of a record that can follow a property. */
export type PropertyField = 'visible' | 'textData' | 'symbolData' | 'slotContent';

export interface AppliedReference {
  readonly field: PropertyField;
  readonly entry: PropertyValueEntry;
}

/** The record with all that it takes from its component's properties, and what that was. */
export function applyPropertyReferences(
  source: Fig.NodeChange,
  values: PropertyValues,
): { readonly record: Fig.NodeChange; readonly applied: readonly AppliedReference[] } {
  const applied: AppliedReference[] = [];
  let record = source;
  for (const { defID, componentPropNodeField = 'INHERIT_FILL_STYLE_ID', isDeleted } of source.componentPropRefs ?? []) {
    const entry = defID && !isDeleted ? values.get(guidToString(defID)) : undefined;
    const reference = references[componentPropNodeField];
    const changed = entry && reference?.apply(record, entry.value, entry.origin);
    if (!entry || !reference || !changed) continue;
    record = changed;
    applied.push({ field: reference.field, entry });
  }
  return { record, applied };
}

interface Reference {
  readonly field: PropertyField;
  /** The changed record; nothing when the value is of another kind. */
  apply(record: Fig.NodeChange, value: PropertyValue, origin: PropertyValueEntry['origin']): Fig.NodeChange | undefined;
}

const references: { readonly [Field in Fig.ComponentPropNodeField]?: Reference } = {
  VISIBLE: {
    field: 'visible',
    apply: (record, { isVisible }) => (isVisible === undefined ? undefined : { ...record, visible: isVisible }),
  },
  TEXT_DATA: {
    field: 'textData',
    apply: (record, { characters }) => (characters === undefined ? undefined : withCharacters(record, characters)),
  },
  OVERRIDDEN_SYMBOL_ID: {
    field: 'symbolData',
    apply(record, { componentId }, origin) {
      if (!componentId) return undefined;
      if (record.type === 'FRAME') return origin === 'default' ? undefined : instanceInPlaceOf(record, componentId);
      return { ...record, symbolData: { ...record.symbolData, symbolID: componentId } };
    },
  },
  SLOT_CONTENT_ID: {
    field: 'slotContent',
    apply: (record, { slotContentId }) => (slotContentId === undefined ? undefined : record),
  },
};

/** Where the letters stand doesn't hold for other characters. */
function withCharacters(record: Fig.NodeChange, characters: string): Fig.NodeChange {
  if (record.textData?.characters === characters) return record;
  const { derivedTextData: _layout, textData = {}, ...rest } = record;
  return { ...rest, textData: { ...typedText(textData), characters } };
}
