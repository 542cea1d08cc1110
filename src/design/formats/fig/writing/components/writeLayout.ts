import { isDeepEqual } from '#basics';
import type { DesignNode } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import { blobIndexOf, type FigWriteContext } from '../FigWriteContext';
import { mergeInstanceAddresses, overrideTargetGuid, sourceComponentOf } from '../identity/instanceAddresses';
import { figWindingRule } from '../look/encodeVectorNetwork';
import { writePlacement } from '../look/writePlacement';
import { resolveNodeForWrite } from '../resolveNodeForWrite';
import { encodeKeptRawValue } from '../source/encodeKeptRawValue';
import { hasOtherOutline } from '../source/staleFields';
import { buildDerivedTextData } from '../text/buildDerivedTextData';

/** Where the layers lie that an instance shows, and how they are drawn there. `spokenOf`: those of whose texts the instance's own words speak. */
export function writeLayout(
  context: FigWriteContext,
  instance: DesignNode,
  spokenOf: ReadonlySet<DesignNode>,
): Fig.NodeChange[] {
  const { graph, isLean } = context;
  // Only an instance whose component is missing has any.
  const { derivedSymbolData } = instance.source.fig;
  const held = encodeKeptRawValue(context, derivedSymbolData as readonly Fig.NodeChange[]); // kept as they were read
  const kept = isLean ? held.map(({ derivedTextData: _setAgain, ...entry }) => entry) : held;
  return mergeInstanceAddresses(graph, instance, overrideTargetGuid(context), kept, (layer) =>
    layoutOf(context, instance, layer, spokenOf.has(layer)),
  );
}

/** How a layer stands in an instance, with its outlines and letters where the file would show others. */
function layoutOf(
  context: FigWriteContext,
  instance: DesignNode,
  node: DesignNode,
  isSpokenOf: boolean,
): Fig.NodeChange {
  const { graph, fontDigestMap } = context;
  const source = graph.getNode(sourceComponentOf(instance, node) ?? '');
  const differs = (field: 'fillGeometry' | 'strokeGeometry' | 'derivedTextGlyphs') =>
    (field === 'derivedTextGlyphs' || !hasOtherOutline(node)) &&
    node[field] !== source?.[field] &&
    !isDeepEqual(node[field], source?.[field]);
  const written = resolveNodeForWrite(context, node);
  const paths = (field: 'fillGeometry' | 'strokeGeometry') =>
    written[field].map(({ windingRule, commandsBlob }) => ({
      windingRule: figWindingRule(windingRule),
      commandsBlob: blobIndexOf(context, commandsBlob),
    }));
  // Texts can differ by a space at their end, which has no outline. Whoever opens the file lets go of the component's letters where words speak of them.
  const hasOwnLetters = isSpokenOf || differs('derivedTextGlyphs') || node.text !== source?.text;
  return {
    ...writePlacement(written),
    ...(differs('fillGeometry') && { fillGeometry: paths('fillGeometry') }),
    ...(differs('strokeGeometry') && { strokeGeometry: paths('strokeGeometry') }),
    ...(fontDigestMap &&
      node.derivedTextGlyphs?.length &&
      hasOwnLetters && { derivedTextData: buildDerivedTextData(context, written, fontDigestMap) }),
  };
}
