/*
 * Works out which values a style or list command has to write into a text node, and writes them. A
 * letter command first picks a range of letters or the node's own field and lets the scene helpers
 * toggle the runs; bold and italic then ask the font manager before anything is written. A list
 * command works on paragraphs, for which a caret is enough. Both end in `change`, which writes to
 * the graph. Nothing is remembered between calls: the editor's selection and the node are read
 * afresh.
 */
import {
  type CharacterStyle,
  changeStyles,
  characterStyles,
  type DesignNode,
  getParagraph,
  type ListType,
  markInstanceOverrides,
  type NodeChanges,
  paragraphIndexAt,
  rangeParagraphs,
  type StyleRun,
  setListIndent,
  setListType,
  toggleBoldRuns,
  toggleDecorationRuns,
  toggleItalicRuns,
} from '#design/scene';
import { DEFAULT_FONT_FAMILY } from '../fonts/fontKeys';
import { fontManager } from '../fonts/sharedFonts';
import { characterStylesInRange } from '../styles/characterStylesInRange';
import { changeText } from './createTextEditCommands';
import type { TextEditingHost } from './TextEditingHost';
import type { TextEditor } from './TextEditor';

/** Bold, italic, underlined and listed text: what is selected of the edited one, or a text as a whole. Each change is a step. */
export function createTextStyling(host: TextEditingHost, editor: TextEditor) {
  function change(label: string, node: DesignNode, changes: NodeChanges): void {
    // The new values and the override marks belong to one recorded step, so that one undo takes
    // both back.
    host.recordStep(label, () => {
      changeText(host, node, changes);
      // Only the fields that were asked for are marked, not what `withTextLayout` may add on the
      // way to the graph.
      markInstanceOverrides(host.graph, node.id, Object.keys(changes));
    });
    host.requestRender();
  }

  /** The selected letters, or all where none of them shows what the text has; null for the text itself. */
  function rangeFor(node: DesignNode, field: keyof CharacterStyle): LetterRange | null {
    // A caret without a selection gives null, and so does a text that isn't being edited: both are
    // styled as a whole.
    const range = editor.nodeId === node.id ? editor.getSelectionRange() : null;
    return range ?? (hidesStyle(node, field) ? [0, node.text.length] : null);
  }

  const changeParagraphs = (label: string, node: DesignNode, edit: Parameters<typeof rangeParagraphs>[4]) => {
    const { text, textParagraphs } = node;
    change(label, node, {
      textParagraphs: rangeParagraphs(textParagraphs, text, ...paragraphRange(editor, node), edit),
    });
  };

  const applyListType = (node: DesignNode, type: ListType) =>
    changeParagraphs('Change list style', node, (paragraph) => setListType(paragraph, type));

  return {
    toggleBold(node: DesignNode): void {
      const { styleRuns, fontWeight, text } = node;
      const range = rangeFor(node, 'fontWeight');
      // Without a range there are no runs to toggle, and the node's own weight flips instead: 600
      // becomes 700, 900 becomes 400.
      const toggled = range && toggleBoldRuns(styleRuns, ...range, fontWeight, text.length);
      const changes = toggled
        ? changesOf(node, range, toggled.runs, { fontWeight: toggled.newWeight })
        : { fontWeight: fontWeight >= 700 ? 400 : 700 };
      // Where the family lacks a face, the text stays as it was and no step is recorded.
      if (isOffered(node, changes, range)) change('Toggle bold', node, changes);
    },

    toggleItalic(node: DesignNode): void {
      const { styleRuns, italic, text } = node;
      const range = rangeFor(node, 'italic');
      const toggled = range && toggleItalicRuns(styleRuns, ...range, italic, text.length);
      const changes = toggled
        ? changesOf(node, range, toggled.runs, { italic: toggled.newItalic })
        : { italic: !italic };
      if (isOffered(node, changes, range)) change('Toggle italic', node, changes);
    },

    toggleUnderline(node: DesignNode): void {
      const { styleRuns, textDecoration, text } = node;
      const range = rangeFor(node, 'textDecoration');
      const toggled = range && toggleDecorationRuns(styleRuns, ...range, 'UNDERLINE', textDecoration, text.length);
      const changes = toggled
        ? changesOf(node, range, toggled.runs, { textDecoration: toggled.newDeco })
        : { textDecoration: textDecoration === 'UNDERLINE' ? ('NONE' as const) : ('UNDERLINE' as const) };
      // An underline needs no other font face, so nothing is looked up here.
      change('Toggle underline', node, changes);
    },

    setListType: applyListType,

    /** Makes a list, or none where all of it is one. */
    toggleListType(node: DesignNode, type: ListType): void {
      // A mixed selection answers null, which equals no type: the first press lists all of it, the
      // second one ends the list.
      applyListType(node, selectionListType(editor, node) === type ? 'NONE' : type);
    },

    /** Moves list items one level in or out; answers whether there were any. */
    changeIndentation(node: DesignNode, levels: 1 | -1): boolean {
      // The Tab key relies on this answer: without a list item nothing is recorded, and the key
      // counts as not handled.
      const isListed = selectedParagraphs(editor, node).some(({ listType }) => listType !== 'NONE');
      if (isListed) {
        changeParagraphs(levels > 0 ? 'Indent list item' : 'Outdent list item', node, (paragraph) =>
          paragraph.listType === 'NONE' ? paragraph : setListIndent(paragraph, paragraph.indentation + levels),
        );
      }
      return isListed;
    },
  };
}

type LetterRange = [start: number, end: number];

function hidesStyle({ text, styleRuns }: DesignNode, field: keyof CharacterStyle): boolean {
  // `every` is true for an empty list, so without the check of the length a text without runs
  // would count as hidden.
  const styles = styleRuns.length ? characterStyles(styleRuns, text.length) : [];
  // White space needs no style of its own: in "a b" it is enough that the runs of a and b have the
  // field.
  return styles.length > 0 && styles.every((style, k) => field in style || /\s/.test(text[k]));
}

/** What all letters have is the text's own, or they would hide it from then on. */
function changesOf(
  { text, styleRuns }: DesignNode,
  [start, end]: LetterRange,
  runs: readonly StyleRun[],
  style: Pick<NodeChanges, 'fontWeight' | 'italic' | 'textDecoration'>,
): NodeChanges {
  // In a text of 5 letters, [1, 4] keeps the toggled runs. [0, 5] goes on: the value moves to the
  // node, `runs` is dropped, and the field leaves the old runs, whose other fields stay.
  if (start > 0 || end < text.length) return { styleRuns: runs };
  const all = { start, end, textLength: end };
  const withoutIt = changeStyles(styleRuns, all, (own) =>
    Object.fromEntries(Object.entries(own).filter(([field]) => !(field in style))),
  );
  return { ...style, styleRuns: withoutIt };
}

/** What all lists of the selection have in common; null where they differ. */
export function selectionListType(editor: TextEditor, node: DesignNode): ListType | null {
  // There is at least one paragraph, even for a caret or an empty text, so `first` exists.
  const [first, ...rest] = selectedParagraphs(editor, node);
  return rest.every(({ listType }) => listType === first.listType) ? first.listType : null;
}

function selectedParagraphs(editor: TextEditor, node: DesignNode) {
  const [start, end] = paragraphRange(editor, node);
  const first = paragraphIndexAt(node.text, start);
  // The end is exclusive. In "a\nb", the range [0, 2] ends where b begins; looking at 1 keeps the
  // second paragraph out.
  const last = end > start ? paragraphIndexAt(node.text, end - 1) : first;
  return Array.from({ length: last - first + 1 }, (_, k) => getParagraph(node.textParagraphs, first + k));
}

function paragraphRange(editor: TextEditor, node: DesignNode): [start: number, end: number] {
  return editor.nodeId === node.id ? editor.getRange() : [0, node.text.length];
}

/** Whether the family has every font that the text would need. */
function isOffered(node: DesignNode, changes: NodeChanges, range: LetterRange | null): boolean {
  // A copy, since the node must not change before the answer is known.
  const changed: DesignNode = Object.assign({ ...node }, changes);
  const faces = range ? new Set(characterStylesInRange(changed, ...range)) : [changed];
  return [...faces].every(({ fontFamily, fontWeight, italic }) =>
    fontManager.offersFace(fontFamily || DEFAULT_FONT_FAMILY, fontWeight, italic),
  );
}
