import { type DesignNode, findMainComponent, type NodeField } from '#design/scene';
import { figFieldRows } from '../../fields/figFields';
import { typedText } from '../../reading/text/laidOutText';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { paintColorBinding, safeColor } from '../look/figPaints';
import { isPathText } from '../look/writtenNodeTypes';
import { resolveNodeForWrite } from '../resolveNodeForWrite';
import { remapEffectColorAliases } from '../variables/nodeVariables';
import { encodeKeptRawValue } from './encodeKeptRawValue';
import {
  changedFields,
  comparedFields,
  hasRecord,
  inFileNames,
  readRecordAgain,
  recordOf,
  saysTheSame,
} from './layerInFile';
import { addCompanions, canBecomeStale, recordFieldsOf, staleOf } from './staleFields';

/**
 * A layer's record, joined of two: fields of the old one that no longer hold come from the one that was `written` anew, all others stay. Where the
 * joined record would be read as another layer, more fields come from the new one.
 */
export function withHeldFields(context: FigWriteContext, node: DesignNode, written: Fig.NodeChange): Fig.NodeChange {
  if (!hasRecord(node)) return written;
  const stale = staleOf(context, node);
  let record = joined(context, node, written, stale);
  if (!changedFields(context.graph, node).size) return record;
  const anew = new Set(stale);
  for (const fieldsOf of [recordFieldsOf, fieldsReadTogether, everyField]) {
    const wrong = misreadFields(context, node, record, written);
    if (!wrong.length) break;
    for (const field of wrong) for (const name of fieldsOf(field)) anew.add(name);
    addCompanions(anew);
    record = joined(context, node, written, anew);
  }
  return record;
}

/** The fields that the record gives back wrong. One that comes back as from the `written` record is as right as files can have it. */
function misreadFields(
  { graph, blobs }: FigWriteContext,
  node: DesignNode,
  record: Fig.NodeChange,
  written: Fig.NodeChange,
): readonly NodeField[] {
  const now = inFileNames(graph, node);
  const read = readRecordAgain(record, blobs);
  const wrong = comparedFields.filter((field) => !saysTheSame(field, read[field], now[field]));
  if (!wrong.length) return wrong;
  const anew = readRecordAgain(written, blobs);
  return wrong.filter((field) => !saysTheSame(field, read[field], anew[field]));
}

function fieldsReadTogether(field: NodeField): readonly string[] {
  const part = figFieldRows.find(([name]) => name === field)?.[1].part;
  return figFieldRows.flatMap(([, row]) => (row.part === part ? row.from : []));
}

const everyField = () => figFieldRows.flatMap(([, { from }]) => from);

function joined(
  context: FigWriteContext,
  node: DesignNode,
  written: Fig.NodeChange,
  stale: ReadonlySet<string>,
): Fig.NodeChange {
  const isHeld = (name: string) => !stale.has(name) && !(context.isLean && name === 'derivedTextData');
  const old = Object.entries(recordOf(node.source.fig)).filter(([name]) => isHeld(name));
  const held: Fig.NodeChange = encodeKeptRawValue(context, Object.fromEntries(old));
  // A field that the old record lacks stays out of the new one, too. Only an instance needs it there once its component has another value.
  const component = node.type === 'INSTANCE' ? findMainComponent(context.graph, node) : undefined;
  const isInherited = (name: string) =>
    !component || !staleOf(context, resolveNodeForWrite(context, component)).has(name);
  const isWritten = (name: string) => stale.has(name) || !canBecomeStale(name) || !isInherited(name);
  const anew = Object.entries(written).filter(([name]) => isWritten(name));
  const { fillPaints, strokePaints, effects, textData } = held;
  return {
    ...Object.fromEntries(anew),
    ...held,
    ...(fillPaints && { fillPaints: rebind(context, node, 'fills', fillPaints) }),
    ...(strokePaints && { strokePaints: rebind(context, node, 'strokes', strokePaints) }),
    ...(effects && { effects: [...remapEffectColorAliases(context, effects)] }),
    // Old files say with the characters how they were set.
    ...(textData && stale.has('derivedTextData') && { textData: typedText(textData) }),
    ...(isPathText(node) && curveOf(context, node)),
  };
}

/** The line below a text outlasts all that is done to its letters. */
function curveOf(context: FigWriteContext, { source }: DesignNode): Fig.NodeChange {
  const { vectorData } = recordOf(source.fig);
  return vectorData ? { vectorData: encodeKeptRawValue(context, vectorData) } : {};
}

/** Paints name variables as this file does. */
function rebind(
  context: FigWriteContext,
  node: DesignNode,
  list: 'fills' | 'strokes',
  paints: readonly Fig.Paint[],
): Fig.Paint[] {
  return paints.map((paint, k) => {
    const path = `${list}/${k}/color`;
    const own = node.boundVariables[path] ? node[list][k] : undefined;
    return paintColorBinding(
      context,
      node,
      own ? { ...paint, color: safeColor(own.color), opacity: own.opacity } : paint,
      path,
    );
  });
}
