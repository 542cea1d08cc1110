import { isDeepEqual } from '#basics';
import { type DesignNode, findMainComponent } from '#design/scene';
import { drawnShape } from '../../fields/FigFieldRow';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { mainComponentOf, mergeInstanceAddresses, overrideTargetGuid } from '../identity/instanceAddresses';
import { absentNodeGuid, nodeGuidForWrite } from '../identity/nodeGuids';
import { encodeKeptRawValue } from '../source/encodeKeptRawValue';
import { isForSlot } from '../source/isForSlot';
import { keptRawFields } from '../source/keptRawFields';
import { derivedEntry } from './derivedEntry';
import { writeInstanceOverrides } from './instanceOverrides';
import { uniformScaleOf } from './overrideNodeFields';
import { ownPlace } from './ownPlace';
import type { WriteTree } from './writeSlotContent';

/**
 * What an instance would take from its component unless its record says otherwise. Where both agree it says nothing, so that another component
 * can take the place of this one, unless its file did say it.
 */
export function writeUninheritedFields(
  { graph }: FigWriteContext,
  node: DesignNode,
  record: Fig.NodeChange,
): Fig.NodeChange {
  const component = node.type === 'INSTANCE' ? findMainComponent(graph, node) : undefined;
  if (!component) return record;
  const { fillGeometry = [], strokeGeometry = [], horizontalConstraint = 'MIN', verticalConstraint = 'MIN' } = record;
  const own = { fillGeometry, strokeGeometry, horizontalConstraint, verticalConstraint };
  const kept = keptRawFields(node);
  // The file has the component's at its own size.
  const hasOwnShape = node.width !== component.width || node.height !== component.height;
  const inherited = (Object.keys(own) as (keyof typeof own)[]).filter(
    (field) =>
      !(field in kept) &&
      isDeepEqual(node[field], component[field]) &&
      !(hasOwnShape && drawnShape.some((each) => each === field)),
  );
  return Object.fromEntries(
    Object.entries({ ...record, ...own, ...ownPlace(node, component) }).filter(
      ([field]) => !inherited.some((each) => each === field),
    ),
  );
}

/** An instance's component and all that it changes of it, in place of the layers that it shows. */
export function writeInstanceFields(context: FigWriteContext, node: DesignNode, writeTree: WriteTree): Fig.NodeChange {
  const { graph } = context;
  const { componentId, componentScale, source } = node;
  if (node.type !== 'INSTANCE' || !componentId) return {};
  const { fig, editedFields } = source;
  const kept = encodeKeptRawValue(context, {
    symbolOverrides: fig.symbolOverrides as readonly Fig.NodeChange[], // kept as they were read
    componentPropAssignments: fig.componentPropAssignments as readonly Fig.ComponentPropAssignment[],
    derivedSymbolData: keptLayout(context, fig.derivedSymbolData as readonly Fig.NodeChange[]),
  });
  const mainId = mainComponentOf(context, componentId);
  // A component that isn't in the file keeps its name in it.
  const symbolID = nodeGuidForWrite(context, mainId) ?? absentNodeGuid(mainId);
  const symbolOverrides = writeInstanceOverrides(context, node, kept.symbolOverrides, writeTree);
  const saysScale = componentScale !== 1 || fig.uniformScaleFactor !== null;
  const areAssignmentsKept =
    kept.componentPropAssignments.length > 0 &&
    !kept.componentPropAssignments.some(isForSlot) &&
    !editedFields.includes('componentPropertyAssignments');
  return {
    ...(symbolID && {
      symbolData: {
        symbolID,
        ...(symbolOverrides.length > 0 && { symbolOverrides: [...symbolOverrides] }),
        ...(saysScale && { uniformScaleFactor: uniformScaleOf(node) }),
      },
    }),
    ...(areAssignmentsKept && { componentPropAssignments: [...kept.componentPropAssignments] }),
    derivedSymbolData: mergeInstanceAddresses(
      graph,
      node,
      overrideTargetGuid(context),
      kept.derivedSymbolData,
      (layer) => derivedEntry(context, node, layer),
    ),
    ...(fig.derivedSymbolDataLayoutVersion !== null && {
      derivedSymbolDataLayoutVersion: fig.derivedSymbolDataLayoutVersion,
    }),
  };
}

/** Where the layers of an instance lay, and how their texts were set. */
function keptLayout({ isLean }: FigWriteContext, kept: readonly Fig.NodeChange[]): readonly Fig.NodeChange[] {
  return isLean ? kept.map(({ derivedTextData: _setAgain, ...entry }) => entry) : kept;
}
