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

/** Where the layers lie that an instance shows, and how they are drawn there. `withOwnText`: those whose texts the instance overrides or chooses. */
export function writeLayout(
  context: FigWriteContext,
  instance: DesignNode,
  withOwnText: ReadonlySet<DesignNode>,
): Fig.NodeChange[] {
  const { graph, isLean } = context;
  // Only an instance whose component is missing has any.
  const { derivedSymbolData } = instance.source.fig;
  const held = encodeKeptRawValue(context, derivedSymbolData as readonly Fig.NodeChange[]); // kept as they were read
  const kept = isLean ? held.map(({ derivedTextData: _setAgain, ...entry }) => entry) : held;
  return mergeInstanceAddresses(graph, instance, overrideTargetGuid(context), kept, (layer) =>
    layoutOf(context, instance, layer, withOwnText.has(layer)),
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
  if (isUnmeasured(node, source)) return { transform: writePlacement(written).transform };
  const isSetOtherwise = isSpokenOf || differs('derivedTextGlyphs') || isOtherText(node, source);
  return {
    ...writePlacement(written),
    ...(differs('fillGeometry') && { fillGeometry: paths('fillGeometry') }),
    ...(differs('strokeGeometry') && { strokeGeometry: paths('strokeGeometry') }),
    ...(fontDigestMap &&
      node.type === 'TEXT' &&
      isSetOtherwise && { derivedTextData: buildDerivedTextData(context, written, fontDigestMap) }),
  };
}

/**
 * Whether a text has words of its own in the box of others. Those that don't show come like this from files, and are measured once their page is open: with
 * a size, they would keep the wrong one.
 */
function isUnmeasured(
  { type, text, textAutoResize, derivedLayout, derivedTextGlyphs }: DesignNode,
  source: DesignNode | undefined,
): boolean {
  const followsLetters = textAutoResize === 'WIDTH_AND_HEIGHT' || textAutoResize === 'HEIGHT';
  return (
    type === 'TEXT' && followsLetters && !derivedLayout && derivedTextGlyphs?.length === 0 && text !== source?.text
  );
}

/** Whether a text can't show the letters of the one that it follows, which a file gives it otherwise: a space at its end has no outline, and other boxes break other lines. */
function isOtherText({ text, width, height, derivedTextGlyphs }: DesignNode, source: DesignNode | undefined): boolean {
  if (text !== source?.text) return true;
  return !derivedTextGlyphs?.length && (width !== source.width || height !== source.height);
}
