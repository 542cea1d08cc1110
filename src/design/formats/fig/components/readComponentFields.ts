/*
 * Gathers what a node keeps about components from one raw record. The property lists come from
 * three converters that each read the same record on their own, so their order has no effect.
 * Missing scalars become null, false or an empty text, which spares readers of the node a test for
 * undefined.
 */
import type { DesignNode } from '#design/scene';
import { guidToString, referenceToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';
import {
  convertComponentPropertyAssignments,
  convertComponentPropertyDefinitions,
  convertComponentPropertyReferences,
} from './readComponentProperties';

/** What a record says as a component, a variant or an instance, and about where it was published. */
export function readComponentFields(record: Fig.NodeChange) {
  // A symbol link without a `uri` is dropped whole, but a variant spec that only lacks its value
  // stays with an empty text. `satisfies` checks the fields against DesignNode and still lets
  // callers see them as present.
  return {
    componentId: referenceToString(record.symbolData?.symbolID) ?? null,
    componentPropertyDefinitions: convertComponentPropertyDefinitions(record),
    componentPropertyReferences: convertComponentPropertyReferences(record),
    componentPropertyAssignments: convertComponentPropertyAssignments(record),
    componentKey: record.componentKey ?? null,
    sourceLibraryKey: record.sourceLibraryKey ?? null,
    publishId: referenceToString(record.publishID) ?? null,
    overrideKey: referenceToString(record.overrideKey) ?? null,
    sharedSymbolVersion: record.sharedSymbolVersion ?? null,
    publishedVersion: record.publishedVersion ?? null,
    isPublishable: record.isPublishable ?? false,
    isSymbolPublishable: record.isSymbolPublishable ?? false,
    isExposedInstance: record.propsAreBubbled ?? false,
    symbolDescription: record.symbolDescription ?? '',
    symbolLinks: (record.symbolLinks ?? []).flatMap(({ uri, ...texts }) => (uri ? [{ uri, ...texts }] : [])),
    variantPropSpecs: (record.variantPropSpecs ?? []).flatMap(({ propDefId, value = '' }) =>
      propDefId ? [{ propDefId: guidToString(propDefId), value }] : [],
    ),
  } satisfies Partial<DesignNode>;
}
