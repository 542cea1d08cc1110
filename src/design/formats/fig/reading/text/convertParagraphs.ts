/*
 * Turns the lines of a text into paragraphs, each with its list type, indentation and the spacing
 * that its style entry gives. `styleId` of a line is looked up in the same override table that
 * character styles come from, and plain paragraphs at the end are trimmed.
 */
import {
  type ListType,
  PARAGRAPH_SPACING_KEYS,
  setListIndent,
  type TextParagraph,
  trimTrailingParagraphs,
} from '#design/scene';
import { pickFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';

const listTypes: Readonly<Record<string, ListType>> = { ORDERED_LIST: 'ORDERED', UNORDERED_LIST: 'UNORDERED' };

export function convertParagraphs({
  lines = [],
  styleOverrideTable = [],
}: Fig.TextData = {}): readonly TextParagraph[] {
  const styles = new Map(styleOverrideTable.map((style) => [style.styleID, style]));
  const paragraphs = lines.map(({ lineType = '', indentationLevel = 0, styleId }): TextParagraph => {
    // Line types outside the table, and lines without one, become NONE and keep their indentation
    // as given.
    const listType = listTypes[lineType] ?? 'NONE';
    const paragraph = { listType, indentation: indentationLevel };
    return {
      ...(listType === 'NONE' ? paragraph : setListIndent(paragraph, indentationLevel)),
      ...readParagraphSpacing(styles.get(styleId)),
    };
  });
  return trimTrailingParagraphs(paragraphs, paragraphs.length);
}

function readParagraphSpacing(style: ParagraphStyle = {}): Partial<TextParagraph> {
  return pickFields(style, PARAGRAPH_SPACING_KEYS);
}

type ParagraphStyle = Pick<Fig.NodeChange, (typeof PARAGRAPH_SPACING_KEYS)[number]>;
