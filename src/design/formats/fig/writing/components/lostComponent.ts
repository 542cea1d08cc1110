import type { DesignNode } from '#design/scene';
import { type FigGuid, NULL_FIG_GUID } from '../../identifiers/figGuid';
import type { FigWriteContext } from '../FigWriteContext';
import { isOrphanedInstance } from '../identity/instanceAddresses';
import { nodeGuidForWrite } from '../identity/nodeGuids';
import type { WriteTree } from './slotContent';

/**
 * The component that somebody has chosen for an instance within another one. Files can only name it there, so one that was deleted since goes
 * on as a hidden one that looks like the instance.
 */
export function chosenComponentGuid(
  context: FigWriteContext,
  instance: DesignNode,
  writeTree: WriteTree,
): FigGuid | undefined {
  const { graph, slotContentRecords, remembered } = context;
  const chosen = nodeGuidForWrite(context, instance.componentId ?? '');
  if (chosen || !slotContentRecords || !isOrphanedInstance(graph, instance)) return chosen;
  const known = remembered.lostComponents.get(instance);
  if (known) return known;
  const component: DesignNode = {
    ...instance,
    ...{ type: 'COMPONENT', componentId: null, visible: true, rotation: 0, flipX: false, flipY: false },
    ...{ componentPropertyAssignments: {}, componentPropertyReferences: [] },
  };
  const [{ guid, ...record }, ...layers] = writeTree(context, component, NULL_FIG_GUID, 0);
  if (!guid) return undefined;
  remembered.lostComponents.set(instance, guid);
  slotContentRecords.push({ ...record, guid, isSoftDeleted: true }, ...layers);
  return guid;
}
