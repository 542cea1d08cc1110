import type { DesignNode } from '#design/scene';
import { NULL_FIG_GUID, parseGuid } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { nodeGuidForWrite } from './nodeGuids';

/** How a record names a shared style: one of a library by its key, which other files know too. */
export function styleReference(context: FigWriteContext, styleId: string): Fig.StyleId {
  const { remembered } = context;
  remembered.styleReferences ??= new Map(sharedStyles(context).flatMap(libraryReference));
  remembered.styleNodeIds ??= new Map(sharedStyles(context).map(({ id, source }) => [source.id ?? id, id]));
  const published = remembered.styleReferences.get(styleId);
  if (published) return published;
  // The record of the style may come after this one.
  return { guid: nodeGuidForWrite(context, remembered.styleNodeIds.get(styleId) ?? styleId) ?? parseGuid(styleId) };
}

/** Says that there is no style where one is expected. */
export function styleReferenceOrNone(context: FigWriteContext, styleId: string | null): Fig.StyleId {
  return styleId ? styleReference(context, styleId) : { guid: NULL_FIG_GUID };
}

function sharedStyles({ graph }: FigWriteContext): readonly DesignNode[] {
  return [...graph.getAllNodes()].filter(({ sharedStyleType, source }) => sharedStyleType && source.id);
}

function libraryReference(style: DesignNode): readonly (readonly [string, Fig.StyleId])[] {
  const { key, version } = style.source.fig.rawNodeFields;
  if (typeof key !== 'string' || !key || !style.source.id) return [];
  return [[style.source.id, { assetRef: { key, ...(typeof version === 'string' && { version }) } }]];
}
