import { isDeepEqual } from '#basics';
import { type DesignNode, instancesAround, overridesOf } from '#design/scene';
import { FIG_OVERRIDE_PROPERTIES, type OverrideProperty, overrideFieldsFor } from '../../components/overrideProperties';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { sourceComponentOf } from '../identity/instanceAddresses';
import { resolveNodeForWrite } from '../resolveNodeForWrite';
import { writePluginData } from '../writePluginData';
import { atSizeInComponent } from './overrideNodeFields';

/**
 * What a layer that `instance` has changed keeps beyond the fields that files know: directions, grids, exact colours. It is said as a whole, and
 * names what was changed where the file's own fields don't tell. Nothing where the layer has no more than its component. `override`: what the
 * instance overrides of it otherwise.
 */
export function overriddenPluginData(
  context: FigWriteContext,
  instance: DesignNode,
  target: DesignNode,
  override: Fig.NodeChange,
): Fig.PluginData[] | undefined {
  const { graph } = context;
  const around = instancesAround(graph, target);
  const changed = changedFields(target, [target, ...around]);
  const model = graph.getNode(sourceComponentOf(around[0] ?? target, target) ?? '');
  // Where the component has a frame by now, only this tells that the choice of another one still counts.
  const isForFrame = (field: string) => field === 'componentId' && model?.type === 'FRAME';
  const unclear = [...changed].filter((field) => isForFrame(field) || isUnclear(field, changed));
  const write = (node: DesignNode, fields?: readonly string[]) =>
    writePluginData(context, atSizeInComponent(resolveNodeForWrite(context, node), instance), fields).pluginData ?? [];
  // The instance's own record has its plugin data.
  const isPlain = target === instance || (model ? isDeepEqual(write(target), write(model)) : !target.pluginData.length);
  const hasOwnExports =
    override.exportSettings !== undefined || !isDeepEqual(target.exportSettings, model?.exportSettings);
  return isPlain && !hasOwnExports && !unclear.length ? undefined : write(target, unclear);
}

function changedFields(target: DesignNode, holders: readonly DesignNode[]): ReadonlySet<string> {
  return new Set(
    holders.flatMap(({ id, instanceOverrides }) => [...(overridesOf(instanceOverrides, id, target.id)?.keys() ?? [])]),
  );
}

/** Whether files lack a changed field, or say it together with others that follow the component. */
function isUnclear(field: string, changed: ReadonlySet<string>): boolean {
  return overrideFieldsFor(field).some((figField) => {
    const { kind, scene }: OverrideProperty = FIG_OVERRIDE_PROPERTIES[figField];
    if (kind === 'metadata' || kind === 'arrangement') return true;
    return kind !== 'text' && scene.some((each) => !changed.has(each));
  });
}
