import { isDeepEqual } from '#basics';
import { type DesignNode, findMainComponent } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { mainComponentOf } from '../identity/instanceAddresses';
import { absentNodeGuid, nodeGuidForWrite } from '../identity/nodeGuids';
import { staleOf } from '../source/staleFields';
import { uniformScaleOf } from './overrideNodeFields';
import { ownPlace } from './ownPlace';

/**
 * What an instance would take from its component unless its record says otherwise. Where both agree it says nothing, so that another component
 * can take the place of this one, unless its file did say it.
 */
export function writeUninheritedFields(
  context: FigWriteContext,
  node: DesignNode,
  record: Fig.NodeChange,
): Fig.NodeChange {
  const component = node.type === 'INSTANCE' ? findMainComponent(context.graph, node) : undefined;
  if (!component) return record;
  const { fillGeometry = [], strokeGeometry = [], horizontalConstraint = 'MIN', verticalConstraint = 'MIN' } = record;
  const own = { fillGeometry, strokeGeometry, horizontalConstraint, verticalConstraint };
  const isHeld = (field: string) => field in node.source.fig.rawNodeFields && !staleOf(context, node).has(field);
  // The file has the component's at its own size.
  const hasOwnShape = node.width !== component.width || node.height !== component.height;
  const inherited = (Object.keys(own) as (keyof typeof own)[]).filter(
    (field) =>
      !isHeld(field) && isDeepEqual(node[field], component[field]) && !(hasOwnShape && field.endsWith('Geometry')),
  );
  return Object.fromEntries(
    Object.entries({ ...record, ...own, ...ownPlace(node, component) }).filter(
      ([field]) => !inherited.some((each) => each === field),
    ),
  );
}

/** Which component an instance shows, and in which size. */
export function writeInstanceFields(context: FigWriteContext, node: DesignNode): Fig.NodeChange {
  const { componentId, componentScale, source } = node;
  if (node.type !== 'INSTANCE' || !componentId) return {};
  const { fig } = source;
  const mainId = mainComponentOf(context, componentId);
  // A component that isn't in the file keeps its name in it.
  const symbolID = nodeGuidForWrite(context, mainId) ?? absentNodeGuid(mainId);
  const saysScale = componentScale !== 1 || fig.uniformScaleFactor !== null;
  return {
    ...(symbolID && {
      symbolData: {
        symbolID,
        ...(saysScale && { uniformScaleFactor: uniformScaleOf(node) }),
      },
    }),
    ...(fig.derivedSymbolDataLayoutVersion !== null && {
      derivedSymbolDataLayoutVersion: fig.derivedSymbolDataLayoutVersion,
    }),
  };
}
