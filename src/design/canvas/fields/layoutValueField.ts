/*
 * Builds the field for the number under the point. The hit is turned into one property of the
 * node, and what is typed goes through a single node preview. That preview begins together with
 * the field, so commit or cancel has to end it.
 */
import { typedNumber } from '#basics';
import type { Editor } from '#design/editor';
import type { AutoLayoutHover } from '#design/render';
import { getNodeSpace, type Point } from '#design/scene';
import { autoLayoutHitAt } from '../hits/autoLayoutHits';
import type { CanvasField } from './CanvasField';

/** Types the gap or the padding that lies under the point into the selected auto layout, which shows it at once. */
export function layoutValueField(editor: Editor, point: Point): CanvasField | null {
  const hit = autoLayoutHitAt(editor, point);
  const field = hit && fieldOf(hit);
  const node = hit && editor.getNode(hit.nodeId);
  if (!field || !node) return null;
  const { id } = node;
  const preview = editor.beginNodePreview(field === 'itemSpacing' ? 'Update gap' : 'Update padding');

  const change = (text: string): void => {
    const value = typedNumber(text);
    // Text without a finite number leaves the last valid value in the preview; -4 becomes 0.
    if (Number.isFinite(value)) preview.update(id, { [field]: Math.max(0, value) });
  };

  const shown = `${node[field]}`;
  const own = getNodeSpace(editor.graph).toLocal(node, point) ?? { x: 0, y: 0 };
  return {
    kind: field === 'itemSpacing' ? 'gap' : 'padding',
    text: shown,
    // The point is kept in the node's own space and mapped anew on each call, so the field follows
    // the view. It is centered there: for x = 100 it begins at 72.
    place() {
      const { x, y } = getNodeSpace(editor.graph).toScreen(node, own, editor.state);
      return { x: Math.max(8, x - width / 2), y: Math.max(8, y - 14), width };
    },
    change,
    commit(text) {
      // Whoever only looked at the number has changed nothing, in an instance neither.
      if (text === shown) {
        preview.cancel();
        return;
      }
      change(text);
      preview.commit();
    },
    cancel: preview.cancel,
  };
}

const width = 56;

/**
 * The prefix takes in both the area and its number, as 'spacing' and 'spacing-value'. Layers and
 * the bare frame give null, so no field opens.
 */
function fieldOf({ kind, side }: AutoLayoutHover) {
  if (kind.startsWith('spacing')) return 'itemSpacing';
  return kind.startsWith('padding') && side ? paddings[side] : null;
}

const paddings = {
  top: 'paddingTop',
  right: 'paddingRight',
  bottom: 'paddingBottom',
  left: 'paddingLeft',
} as const;
