import { commandGroups } from '../../commands/commandGroups';
import { timelineOf } from './timelineOf';
import type { Act } from './Walker';

const commands = Object.values(commandGroups)
  .flat()
  // The clipboard has acts of its own.
  .filter(({ id }) => !['copy', 'cut', 'paste'].includes(id));

/** Keys that are pressed. While something is in the user's hand, all but these three do nothing. */
export const keyboardActs: Record<string, Act> = {
  undo: ({ editor }) => editor.document.undoEdit(),
  redo: ({ editor }) => editor.document.redoEdit(),
  escape: ({ editor }) => {
    editor.canvas.cancelCanvasGesture();
    editor.view.endViewGesture();
    editor.document.revertPanelEdits();
  },
  'press a shortcut'({ editor, chance }) {
    if (editor.document.isGestureOpen() || editor.view.isViewGestureOpen()) return;
    const command = chance.pick(commands.filter(({ isUsable }) => isUsable?.(editor.state) !== false));
    const key = chance.pick(['ArrowLeft', 'ArrowRight', 'ArrowUp', 'ArrowDown']);
    const press = { code: key, key, shiftKey: chance.is(0.3), altKey: false, ctrlKey: false, metaKey: false };
    command.run(editor, press);
  },
};

/** What happens around the editor, also while something is in the user's hand. */
export const surroundingActs: Record<string, Act> = {
  'another window': ({ editor }) => editor.services.events.dispatchEvent(new Event('blur')),
  'the host saves': ({ editor }) => editor.services.events.dispatchEvent(new Event('brindlarc-flush-request')),
  'a late step'(walker) {
    // The screen has another timeline by now if another composition was opened.
    timelineOf(walker.editor);
    walker.letGo?.();
    walker.letGo = null;
  },
};
