import {
  type DesignNode,
  getParagraph,
  type ListType,
  markInstanceOverrides,
  type NodeChanges,
  paragraphIndexAt,
  rangeParagraphs,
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
    host.recordStep(label, () => {
      changeText(host, node, changes);
      markInstanceOverrides(host.graph, node.id, Object.keys(changes));
    });
    host.requestRender();
  }

  const selectionIn = (node: DesignNode) => (editor.nodeId === node.id ? editor.getSelectionRange() : null);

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
      const range = selectionIn(node);
      const changes = range
        ? { styleRuns: toggleBoldRuns(styleRuns, ...range, fontWeight, text.length).runs }
        : { fontWeight: fontWeight >= 700 ? 400 : 700 };
      if (isOffered(node, changes, range)) change('Toggle bold', node, changes);
    },

    toggleItalic(node: DesignNode): void {
      const { styleRuns, italic, text } = node;
      const range = selectionIn(node);
      const changes = range
        ? { styleRuns: toggleItalicRuns(styleRuns, ...range, italic, text.length).runs }
        : { italic: !italic };
      if (isOffered(node, changes, range)) change('Toggle italic', node, changes);
    },

    toggleUnderline(node: DesignNode): void {
      const { styleRuns, textDecoration, text } = node;
      const range = selectionIn(node);
      change(
        'Toggle underline',
        node,
        range
          ? { styleRuns: toggleDecorationRuns(styleRuns, ...range, 'UNDERLINE', textDecoration, text.length).runs }
          : { textDecoration: textDecoration === 'UNDERLINE' ? 'NONE' : 'UNDERLINE' },
      );
    },

    setListType: applyListType,

    /** Makes a list, or none where all of it is one. */
    toggleListType(node: DesignNode, type: ListType): void {
      applyListType(node, selectionListType(editor, node) === type ? 'NONE' : type);
    },

    /** Moves list items one level in or out; answers whether there were any. */
    changeIndentation(node: DesignNode, levels: 1 | -1): boolean {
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

/** What all lists of the selection have in common; null where they differ. */
export function selectionListType(editor: TextEditor, node: DesignNode): ListType | null {
  const [first, ...rest] = selectedParagraphs(editor, node);
  return rest.every(({ listType }) => listType === first.listType) ? first.listType : null;
}

function selectedParagraphs(editor: TextEditor, node: DesignNode) {
  const [start, end] = paragraphRange(editor, node);
  const first = paragraphIndexAt(node.text, start);
  const last = end > start ? paragraphIndexAt(node.text, end - 1) : first;
  return Array.from({ length: last - first + 1 }, (_, k) => getParagraph(node.textParagraphs, first + k));
}

function paragraphRange(editor: TextEditor, node: DesignNode): [start: number, end: number] {
  return editor.nodeId === node.id ? editor.getRange() : [0, node.text.length];
}

/** Whether the family has every font that the text would need. */
function isOffered(node: DesignNode, changes: NodeChanges, range: [number, number] | null): boolean {
  const changed: DesignNode = Object.assign({ ...node }, changes);
  const faces = range ? new Set(characterStylesInRange(changed, ...range)) : [changed];
  return [...faces].every(({ fontFamily, fontWeight, italic }) =>
    fontManager.offersFace(fontFamily || DEFAULT_FONT_FAMILY, fontWeight, italic),
  );
}
