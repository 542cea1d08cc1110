/*
 * Turns copied text, plain or styled, into a text layer centred on the place where things from
 * elsewhere come. The layer is made, filled and moved within one recorded step, and is then noted
 * so that the next one lands beside it. The view moves to it only when no point was given.
 */
import { cutName, Matrix2D } from '#basics';
import type { Editor } from '#design/editor';
import { containerWorldMatrix, type Point } from '#design/scene';
import { putStyledText, type StyledText, type WrittenText } from '#design/text';
import { placeOfComing } from './placeOfComing';

const nothing: WrittenText = { text: '', styleRuns: [], textParagraphs: [] };

/** Makes a layer of a text from elsewhere, where pictures would come, too. Letters of a design keep their looks. */
export function placeText(editor: Editor, copied: string | StyledText, point?: Point): void {
  const { graph } = editor;
  const coming = placeOfComing(editor, point);
  editor.select(coming.neighbours);
  const parentId = editor.getInsertionParent();
  // The place is on the canvas, but a layer's position counts from its parent. In an unturned
  // parent at (100, 50), the canvas point (300, 200) becomes (200, 150).
  const toParent = Matrix2D.invert(containerWorldMatrix(graph.getNode(parentId), graph)) ?? Matrix2D.identity();
  const middle = Matrix2D.mapPoint(toParent, coming.at(0));
  const id = editor.recordStep('Create text', () => {
    const made = editor.createShape('TEXT', 0, 0, 240, 60, parentId);
    const written = typeof copied === 'string' ? { text: copied } : putStyledText(nothing, [0, 0], copied);
    const content = {
      ...written,
      text: cutName(written.text, 20_000),
      fontFamily: 'Inter',
      fontSize: 24,
      textAutoResize: 'HEIGHT',
    } as const;
    editor.updateNodeWithUndo(made, content);
    // Read after the text is in, as its height follows from the content.
    const { width = 0, height = 0 } = graph.getNode(made) ?? {};
    const corner = { x: Math.round(middle.x - width / 2), y: Math.round(middle.y - height / 2) };
    editor.updateNodeWithUndo(made, corner);
    editor.select([made]);
    return made;
  });
  coming.note([id]);
  if (!point) editor.revealNodes([id], 8);
}
