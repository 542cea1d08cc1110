/*
 * Builds a text's record: its characters, an entry for each line, and one override table that runs
 * and paragraphs share. Run styles are collected first, since their count decides where paragraph
 * ids begin. Lines then point into the table by id, with 0 for no spacing of their own.
 */
import {
  type DesignNode,
  getParagraph,
  type ListType,
  listMarkers,
  PARAGRAPH_SPACING_KEYS,
  splitLines,
} from '#design/scene';
import { pickFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { collectRunStyles, runStyleEntry } from './runStyles';

/** A text's characters with their styles and paragraphs. */
export function buildTextData(context: FigWriteContext, node: DesignNode): Fig.TextData {
  const { styles, ids } = collectRunStyles(node);
  // With two run styles, ids 1 and 2 are taken and the first paragraph spacing gets 3. Overlapping
  // ids would mix up the two kinds.
  const { lines, styleEntries } = buildTextLines(node, styles.length + 1);
  const styleOverrideTable = [...styles.map((style, k) => runStyleEntry(context, k + 1, style, node)), ...styleEntries];
  return {
    characters: node.text,
    lines,
    ...(node.styleRuns.length > 0 && { characterStyleIDs: [...ids] }),
    ...(styleOverrideTable.length > 0 && { styleOverrideTable }),
  };
}

const lineTypes: Readonly<Record<ListType, Fig.LineType>> = {
  NONE: 'PLAIN',
  ORDERED: 'ORDERED_LIST',
  UNORDERED: 'UNORDERED_LIST',
};

/** What paragraphs have of their own stands in the same table as the styles of runs, from `firstStyleId` on. */
function buildTextLines({ text, textParagraphs }: Pick<DesignNode, 'text' | 'textParagraphs'>, firstStyleId: number) {
  // Keyed by the spacing as JSON, so paragraphs with equal spacing share one entry.
  const styleIds = new Map<string, number>();
  const styleEntries: Fig.NodeChange[] = [];
  // These paragraph numbers are compared with the line index k below, so both must count alike.
  const firstLines = new Set(
    listMarkers(text, textParagraphs)
      .filter(({ startsList }) => startsList)
      .map(({ paragraph }) => paragraph),
  );
  const lines = splitLines(text).map((_, k): Fig.TextLineData => {
    const paragraph = getParagraph(textParagraphs, k);
    const spacing = pickFields(paragraph, PARAGRAPH_SPACING_KEYS);
    const key = JSON.stringify(spacing);
    // Empty spacing gets no entry, and its line falls back to 0.
    if (Object.keys(spacing).length && !styleIds.has(key)) {
      const styleID = firstStyleId + styleEntries.length;
      styleIds.set(key, styleID);
      styleEntries.push({ styleID, ...spacing });
    }
    return {
      lineType: lineTypes[paragraph.listType],
      styleId: styleIds.get(key) ?? 0,
      indentationLevel: paragraph.indentation,
      sourceDirectionality: 'AUTO',
      listStartOffset: 0,
      isFirstLineOfList: firstLines.has(k),
    };
  });
  return { lines, styleEntries };
}
