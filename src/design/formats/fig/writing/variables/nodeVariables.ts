import type { DesignNode } from '#design/scene';
import { mergeConsumptionMaps, WEIGHT_VARIABLE_FIELD } from '../../reading/variableBindings';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { parseFigGuidId } from '../identity/nodeGuids';
import { changedFields } from '../source/layerInFile';
import { keptConsumptionEntries, nodeVariableBindingEntries } from './bindingRecords';

/**
 * What a node's fields follow, in the two maps that files have for it. `propertyReferences` are the entries for the properties of its component, which
 * come last. What the studio doesn't know of the record's own entries stays.
 */
export function serializeVariableBindings(
  context: FigWriteContext,
  node: DesignNode,
  propertyReferences: readonly Fig.VariableDataMapEntry[],
): Fig.NodeChange {
  const entries = [...nodeVariableBindingEntries(context, node)];
  // Which properties a layer shows is said anew once that was edited.
  const changed = changedFields(context.graph, node);
  const hasOldReferences = changed.has('componentPropertyReferences');
  const hasOwnFont = changed.has('fontWeight') || changed.has('italic');
  const kept = keptConsumptionEntries(node).filter(
    ({ variableField, variableData }) =>
      !(hasOldReferences && variableData?.dataType === 'PROP_REF') &&
      !(hasOwnFont && variableField === WEIGHT_VARIABLE_FIELD),
  );
  const merged = [entries, propertyReferences].reduce<Fig.NodeChange>(
    (before, added) => mergeConsumptionMaps(before, { parameterConsumptionMap: { entries: [...added] } }) ?? before,
    kept.length ? { parameterConsumptionMap: { entries: [...kept] } } : {},
  );
  return { ...(entries.length > 0 && { variableConsumptionMap: { entries } }), ...merged };
}

/** The modes that a node chooses for itself and all in it. One that was removed since shows what the default mode does. */
export function writeVariableModes(
  { graph, varIdToGuid, modeIdToGuid }: FigWriteContext,
  { variableModes }: Pick<DesignNode, 'variableModes'>,
): Fig.VariableModeBySetMap | undefined {
  const entries = Object.entries(variableModes).flatMap(([collectionId, modeId]) => {
    const { defaultModeId = modeId } = graph.variableCollections.get(collectionId) ?? {};
    const guid = varIdToGuid.get(collectionId) ?? parseFigGuidId(collectionId);
    const variableModeID = modeIdToGuid.get(modeId) ?? modeIdToGuid.get(defaultModeId) ?? parseFigGuidId(modeId);
    return guid && variableModeID ? [{ variableSetID: { guid }, variableModeID }] : [];
  });
  return entries.length ? { entries } : undefined;
}

/** Effects kept from a file can follow variables of a library that the design has by now: they follow those then. */
export function remapEffectColorAliases(
  { graph, varIdToGuid }: FigWriteContext,
  effects: readonly Fig.Effect[],
): readonly Fig.Effect[] {
  const published = [...graph.variables.values()].filter(({ key }) => key);
  return effects.map((effect) => {
    const { guid, assetRef } = effect.colorVar?.value?.alias ?? {};
    if (guid || !assetRef?.key) return effect;
    const ofKey = published.filter(({ key }) => key === assetRef.key);
    const variable = ofKey.find(({ version }) => version === assetRef.version) ?? ofKey[0];
    const found = variable && (varIdToGuid.get(variable.id) ?? parseFigGuidId(variable.id));
    if (!found) return effect;
    return { ...effect, colorVar: { ...effect.colorVar, value: { alias: { guid: found } } } };
  });
}
