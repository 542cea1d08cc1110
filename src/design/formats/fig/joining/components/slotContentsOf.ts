import { readAssignedValue } from '../../components/propertyValues';
import { referenceToString } from '../../identifiers/figGuid';
import { completeProperties } from '../../records/resolveAssetReferences';
import type * as Fig from '../../schema/FigRecords';

/** The frames whose contents an instance has put into slots: all, or those of the given properties. */
export function slotContentsOf(
  { componentPropAssignments = [], symbolData }: Fig.NodeChange,
  properties?: ReadonlySet<string>,
): readonly string[] {
  const within = symbolData?.symbolOverrides?.flatMap((override) => override.componentPropAssignments ?? []) ?? [];
  return [...componentPropAssignments, ...within]
    .filter(({ defID }) => !properties || properties.has(referenceToString(defID) ?? ''))
    .flatMap((each) => readAssignedValue(each)?.slotContentId ?? []);
}

export function isSlot(record: Fig.NodeChange | undefined): boolean {
  return record !== undefined && slotPropertiesOf(record).length > 0;
}

/** The properties by which instances fill a layer of their component. */
export function slotPropertiesOf(record: Fig.NodeChange): readonly string[] {
  const { componentPropRefs = [] } = completeProperties(record);
  return componentPropRefs.flatMap(({ componentPropNodeField, defID, isDeleted }) =>
    componentPropNodeField === 'SLOT_CONTENT_ID' && !isDeleted ? (referenceToString(defID) ?? []) : [],
  );
}
