import { type DesignNode, instancesAround, isDeepEqual, overridesOf } from '#design/scene';
import { FIG_OVERRIDE_PROPERTIES, type OverrideProperty, overrideFieldsFor } from '../../components/overrideProperties';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { sourceComponentOf } from '../identity/instanceAddresses';
import { resolveNodeForWrite } from '../resolveNodeForWrite';
import { writePluginData } from '../writePluginData';
import { atSizeInComponent } from './overrideNodeFields';

/**
 * What a layer that `instance` has changed keeps beyond the fields that files know: directions, grids, exact colours. It is said as a whole, and
 * names what was changed where the file's own fields don't tell. Nothing where the layer has no more than its component.
 */
export function overriddenPluginData(
  context: FigWriteContext,
  instance: DesignNode,
  target: DesignNode,
): Fig.PluginData[] | undefined {
  const { graph } = context;
  const around = instancesAround(graph, target);
  const unclear = unclearFields(target, [target, ...around]);
  const model = graph.getNode(sourceComponentOf(around[0] ?? target, target) ?? '');
  // The instance's own record has its plugin data.
  const isPlain = target === instance || isDeepEqual(target.pluginData, model?.pluginData);
  if (isPlain && !unclear.length) return undefined;
  const node = atSizeInComponent(resolveNodeForWrite(context, target), instance);
  return writePluginData(context, node, unclear).pluginData ?? [];
}

/** The changed fields that files lack, or say together with others that follow the component. */
function unclearFields(target: DesignNode, holders: readonly DesignNode[]): readonly string[] {
  const changed = new Set(
    holders.flatMap(({ id, instanceOverrides }) => [...(overridesOf(instanceOverrides, id, target.id)?.keys() ?? [])]),
  );
  const isUnclear = ({ kind, scene }: OverrideProperty) =>
    kind === 'metadata' || kind === 'arrangement' || (kind !== 'text' && scene.some((field) => !changed.has(field)));
  return [...changed].filter((field) =>
    overrideFieldsFor(field).some((figField) => isUnclear(FIG_OVERRIDE_PROPERTIES[figField])),
  );
}
