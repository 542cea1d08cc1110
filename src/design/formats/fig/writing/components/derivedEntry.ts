/*
 * Builds the record of one layer inside an instance. Its placement is there in each case, while
 * outlines and letters are added only where they differ from those of the layer that it follows in
 * the component. New outlines go into the blobs of the context, and the record names them by
 * number.
 */
import { isDeepEqual } from '#basics';
import type { DesignNode } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import { blobIndexOf, type FigWriteContext } from '../FigWriteContext';
import { sourceComponentOf } from '../identity/instanceAddresses';
import { figWindingRule } from '../look/encodeVectorNetwork';
import { writePlacement } from '../look/writePlacement';
import { resolveNodeForWrite } from '../resolveNodeForWrite';
import { hasOtherOutline } from '../source/staleFields';
import { buildDerivedTextData } from '../text/buildDerivedTextData';

/** How a layer stands in an instance, with its outlines and letters where these differ from those in the component. */
export function derivedEntry(context: FigWriteContext, instance: DesignNode, node: DesignNode): Fig.NodeChange {
  const { graph, fontDigestMap } = context;
  const source = graph.getNode(sourceComponentOf(instance, node) ?? '');
  // Without a source, a field that has a value counts as different. Outlines are left out
  // altogether where `hasOtherOutline` holds for the node, but letters are still compared.
  const differs = (field: 'fillGeometry' | 'strokeGeometry' | 'derivedTextGlyphs') =>
    (field === 'derivedTextGlyphs' || !hasOtherOutline(node)) &&
    node[field] !== source?.[field] &&
    !isDeepEqual(node[field], source?.[field]);
  const written = resolveNodeForWrite(context, node);
  // Called only for outlines that differ, since each call may add to the shared blobs.
  const paths = (field: 'fillGeometry' | 'strokeGeometry') =>
    written[field].map(({ windingRule, commandsBlob }) => ({
      windingRule: figWindingRule(windingRule),
      commandsBlob: blobIndexOf(context, commandsBlob),
    }));
  // Texts can differ by a space at their end, which has no outline.
  const hasOwnLetters = differs('derivedTextGlyphs') || node.text !== source?.text;
  // Letters need font digests and at least one glyph as well, so an emptied text gets no
  // `derivedTextData`, though its text differs.
  return {
    ...writePlacement(written),
    ...(differs('fillGeometry') && { fillGeometry: paths('fillGeometry') }),
    ...(differs('strokeGeometry') && { strokeGeometry: paths('strokeGeometry') }),
    ...(fontDigestMap &&
      node.derivedTextGlyphs?.length &&
      hasOwnLetters && { derivedTextData: buildDerivedTextData(context, written, fontDigestMap) }),
  };
}
