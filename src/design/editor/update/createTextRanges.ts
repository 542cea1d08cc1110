import {
  boundPaintColors,
  type CharacterStyle,
  type DesignNode,
  type NodeChanges,
  type SceneGraph,
  type StyleRun,
} from '#design/scene';
import { characterStylesInRange, styleRunsInRange, type TextEditor, textStyleRunKeys } from '#design/text';

export type TextRanges = ReturnType<typeof createTextRanges>;

/** Lets changes of style reach only the letters that are selected in the edited text. */
export function createTextRanges(editor: TextEditor, context: { readonly graph: SceneGraph }) {
  /** What changes that have no step yet have made of a text. */
  let shown: { node: DesignNode; before: readonly StyleRun[]; runs: readonly StyleRun[]; isWhole: boolean } | undefined;

  const rangeIn = (node: DesignNode) => (editor.nodeId === node.id ? editor.getSelectionRange() : null);

  /** With the colours of its variables: a letter that looks otherwise has a style of its own. */
  const asShown = (node: DesignNode): DesignNode => ({ ...node, ...boundPaintColors(context.graph, node) });

  function isWhole(node: DesignNode): boolean {
    const [start, end] = rangeIn(node) ?? [];
    return start === 0 && end === node.text.length;
  }

  /** The changes as they reach the text: those of style as runs of letters. */
  function narrow(node: DesignNode, changes: NodeChanges): NodeChanges {
    const range = rangeIn(node);
    const entries = Object.entries(changes);
    const styles = entries.filter(([field]) => isStyle(field));
    if (!range || !styles.length || 'textStyleId' in changes) return changes;
    const style: CharacterStyle = Object.fromEntries(styles);
    // What all letters have is the text's own: instances with other words have it, too.
    if (isWhole(node)) {
      const changed = Object.assign(asShown(node), changes);
      return node.styleRuns.length ? { ...changes, styleRuns: styleRunsInRange(changed, ...range, style) } : changes;
    }
    const others = Object.fromEntries(entries.filter(([field]) => !isStyle(field)));
    return { ...others, styleRuns: styleRunsInRange(asShown(node), ...range, style) };
  }

  const isShown = (node: DesignNode) => shown?.node === node && shown.runs === node.styleRuns;

  return {
    narrow,
    forget(): void {
      shown = undefined;
    },

    /** The same for changes without a step, which a later step takes into account. */
    show(node: DesignNode, changes: NodeChanges): NodeChanges {
      const narrowed = narrow(node, changes);
      if (narrowed === changes || !narrowed.styleRuns) return changes;
      const before = isShown(node) && shown ? shown.before : node.styleRuns;
      shown = { node, before, runs: narrowed.styleRuns, isWhole: isWhole(node) };
      return narrowed;
    },

    /** The values from before such changes, in place of those that the whole text had and still has. */
    valuesBefore(node: DesignNode, values: NodeChanges): NodeChanges {
      const { before, isWhole: wasWhole } = (isShown(node) && shown) || {};
      shown = undefined;
      const others = Object.entries(values).filter(([field]) => !isStyle(field));
      return before && others.length < Object.keys(values).length
        ? { ...(wasWhole ? values : Object.fromEntries(others)), styleRuns: before }
        : values;
    },

    selectionStyle(node: DesignNode): CharacterStyle | null {
      const range = rangeIn(node);
      return range && characterStylesInRange(asShown(node), range[0], range[0] + 1)[0];
    },
  };
}

const styleKeys: ReadonlySet<string> = new Set(textStyleRunKeys);

function isStyle(field: string): boolean {
  return styleKeys.has(field);
}
