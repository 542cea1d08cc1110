/*
 * Gives pages their identifiers and writes their canvas records, plus one hidden canvas where the
 * design needs it and has none. The work has two steps: claimPageGuids runs before other
 * identifiers are given out, and buildCanvasEntries runs once modes have theirs, since pages name
 * modes. Pages that came from a file keep much of their raw record, with what the design says now
 * laid over it.
 */
import { isDeepEqual } from '#basics';
import { type DesignNode, isSlotAssigned, type SceneGraph } from '#design/scene';
import { type FigGuid, guidToString } from '../../identifiers/figGuid';
import { assignOrderKeys } from '../../order/assignOrderKeys';
import { convertGuides } from '../../reading/convertGuides';
import { pickFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { freshGuid, parseFigGuidId } from '../identity/nodeGuids';
import { guidesToFig } from '../look/layoutGrids';
import { encodeKeptRawValue } from '../source/encodeKeptRawValue';
import { writeVariableModes } from '../variables/nodeVariables';
import { writePluginData } from '../writePluginData';
import { claimFreeGuid } from './claimGuids';
import { createCanvasRecord } from './fixedRecords';

export interface CanvasEntry {
  /** Absent for the canvas of styles and variables that no page stands for. */
  readonly page?: DesignNode;
  readonly guid: FigGuid;
  readonly record: Fig.NodeChange;
}

/** The identifier of each page, before those of all else. */
export function claimPageGuids(context: FigWriteContext, reservedIds: ReadonlySet<string>): readonly FigGuid[] {
  // buildCanvasEntries pairs these guids with pages by index, so both must list the pages with the
  // same call and no page may come or go in between.
  return context.graph.getPages(true).map((page) => {
    const guid = pageGuid(context, page, reservedIds);
    context.nodeIdToGuid.set(page.id, guid);
    return guid;
  });
}

/** The record of each page, and of the hidden one where shared styles, variables and slot contents lie, if the design needs it. */
export function buildCanvasEntries(
  context: FigWriteContext,
  document: FigGuid,
  pageGuids: readonly FigGuid[],
): readonly CanvasEntry[] {
  const { graph } = context;
  const pages = graph.getPages(true);
  // The null at the end asks for one position more, for the hidden canvas: with three pages that
  // is positions[3]. It goes unused if no such canvas is added.
  const positions = assignOrderKeys([...pages.map(({ source }) => source.orderKey), null]);
  const entries = pages.map((page, k): CanvasEntry => {
    const guid = pageGuids[k];
    const record = createCanvasRecord(guid, document, positions[k], page.name, usualBackground);
    return { page, guid, record: withPageFields(context, page, record) };
  });
  if (!lacksHiddenPage(graph)) return entries;
  const guid = freshGuid(context, 0);
  const place = positions[pages.length];
  const extra = { internalOnly: true };
  return [...entries, { guid, record: createCanvasRecord(guid, document, place, 'Internal Only Canvas', extra) }];
}

const usualBackground: Fig.NodeChange = {
  backgroundOpacity: 1,
  backgroundColor: { r: 0.96, g: 0.96, b: 0.96, a: 1 },
  backgroundEnabled: true,
};

function pageGuid(context: FigWriteContext, page: DesignNode, reservedIds: ReadonlySet<string>): FigGuid {
  const { assignedGuidValues, localIdCounter } = context;
  // A source id isn't checked against reservedIds, because it is itself among them and the page
  // would never get it back. An id made here must be free of them.
  const own = page.source.id === null ? claimFreeGuid(context, page.id, reservedIds) : parseFigGuidId(page.source.id);
  // Of two pages with the same source id the first keeps it and the second gets a new one.
  if (!own || assignedGuidValues.has(guidToString(own))) return freshGuid(context, 0);
  assignedGuidValues.add(guidToString(own));
  // Moves the counter past the number just taken: with localID 41 and a counter at 2 it goes to
  // 42. Other sessions don't touch it.
  if (own.sessionID === 0) localIdCounter.value = Math.max(localIdCounter.value, own.localID + 1);
  return own;
}

/** Whether a file has a page more than the design, for what all others share. */
export function lacksHiddenPage(graph: SceneGraph): boolean {
  // An internal page of the design serves as the hidden one, so no second is made.
  if (graph.getPages(true).some(({ internalOnly }) => internalOnly)) return false;
  if (graph.variableCollections.size) return true;
  return [...graph.getAllNodes()].some((node) => node.sharedStyleType !== null || isSlotAssigned(graph, node));
}

/**
 * Left out when raw fields are copied. A mode map, for example, would otherwise outlive the page's
 * last chosen mode, as the record then has no new one to replace it.
 */
const writtenAnew: ReadonlySet<string> = new Set([
  'pageType',
  'guides',
  'variableModeBySetMap',
  'variableConsumptionMap',
  'parameterConsumptionMap',
]);

/** What a page keeps of its record. */
function withPageFields(context: FigWriteContext, page: DesignNode, record: Fig.NodeChange): Fig.NodeChange {
  const { source, guides, visible, internalOnly } = page;
  const variableModeBySetMap = writeVariableModes(context, page);
  const raw = source.fig.rawNodeFields as Fig.NodeChange; // kept as it was read
  const background = {
    ...record,
    visible,
    ...(source.fig.rawSize && { size: source.fig.rawSize }),
    ...(internalOnly && { internalOnly }),
    ...(variableModeBySetMap && { variableModeBySetMap }),
    ...writePluginData(context, page),
    ...(raw.backgroundColor && { backgroundColor: raw.backgroundColor }),
    ...(raw.backgroundPaints && { backgroundPaints: raw.backgroundPaints }),
  };
  // A page that came from no file keeps the usual background and page type.
  if (source.id === null) return { ...background, ...(guides.length > 0 && { guides: guidesToFig(guides) }) };
  const { pageType, ...withoutType } = {
    ...background,
    ...pickFields(raw, ['backgroundEnabled', 'backgroundOpacity']),
  };
  // Guides are compared in converted form, and unchanged ones go out just as they were read.
  const areGuidesKept = raw.guides && isDeepEqual(convertGuides(raw.guides), guides);
  // Later spreads win: raw fields first, then those of the page. Stroke join and weight come from
  // the raw record once more at the end, because the fixed values in withoutType have just
  // replaced them. A weight of 0 is kept too.
  return {
    ...encodeKeptRawValue(
      context,
      Object.fromEntries(Object.entries(raw).filter(([field]) => !writtenAnew.has(field))),
    ),
    ...withoutType,
    ...(raw.pageType && pageType && { pageType }),
    ...(guides.length > 0 && { guides: areGuidesKept ? raw.guides : guidesToFig(guides) }),
    ...(raw.strokeJoin && { strokeJoin: raw.strokeJoin }),
    ...(raw.strokeWeight !== undefined && { strokeWeight: raw.strokeWeight }),
  };
}
