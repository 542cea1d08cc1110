import type { Editor } from '#design/editor';
import type { DesignNode, NodeChanges } from '#design/scene';
import { characterStylesInRange } from '#design/text';

type LetterStyle = ReturnType<typeof characterStylesInRange>[number];

/** How the letters look that the panel speaks of, each style once: those that are selected on the canvas, or all of the text. */
export function letterStyles({ textEditing: { textEditor } }: Editor, node: DesignNode): readonly LetterStyle[] {
  const selected = textEditor.nodeId === node.id ? textEditor.getSelectionRange() : null;
  if (!selected && !node.styleRuns.length) return [node];
  const styles = characterStylesInRange(node, ...(selected ?? [0, node.text.length]));
  // A text whose variable says nothing has no letters, but keeps the styles that they had.
  return styles.length ? [...new Set(styles)] : [node];
}

/** For a whole text: its letters give up what they had of their own. Those that are selected get the new style by themselves. */
export function withoutOwnStyles(editor: Editor, node: DesignNode, changes: NodeChanges): NodeChanges {
  if (!node.styleRuns.length || editor.getTextSelectionStyle(node)) return changes;
  const styleRuns = node.styleRuns.flatMap((run) => {
    const own = Object.entries(run.style).filter(([field]) => !(field in changes));
    return own.length ? { ...run, style: Object.fromEntries(own) } : [];
  });
  return { ...changes, styleRuns };
}

/** A length that follows from the size of the letters. Those of another size get another one. */
export function withLengthBySize(
  editor: Editor,
  node: DesignNode,
  field: 'letterSpacing' | 'lineHeight',
  lengthOf: (size: number) => number,
): NodeChanges {
  const size = editor.getTextSelectionStyle(node)?.fontSize ?? node.fontSize;
  const changes = withoutOwnStyles(editor, node, { [field]: lengthOf(size) });
  const styleRuns = changes.styleRuns?.map((run) =>
    run.style.fontSize ? { ...run, style: { ...run.style, [field]: lengthOf(run.style.fontSize) } } : run,
  );
  return { ...changes, ...(styleRuns && { styleRuns }) };
}
