import { isDeepEqual } from '#basics';
import { cloneInstanceOverrides, type DesignNode, type NodeChanges, setOverrideFlag } from '#design/scene';
import { withLayout } from '../layout/withLayout';
import { withTextLayout } from '../layout/withTextLayout';
import { faceReadiness } from '../prepared/faceReadiness';
import type { TextEditingHost } from './TextEditingHost';
import type { TextEditor } from './TextEditor';

/** What was typed since the last step. It begins with the first letter. */
interface Stretch {
  readonly nodeId: string;
  readonly before: Pick<DesignNode, (typeof typedFields)[number]>;
  readonly step: ReturnType<TextEditingHost['beginStep']>;
}

const typedFields = ['text', 'styleRuns', 'textParagraphs', 'width', 'height'] as const;

export type TextEditCommands = ReturnType<typeof createTextEditCommands>;

/** Whoever stops for as long begins another step with the next letter. */
const restMs = 1500;

/** Begins and ends the typing of a text. What is typed between two other steps, without a rest, is one step, "Edit text". */
export function createTextEditCommands(host: TextEditingHost, editor: TextEditor) {
  let stretch: Stretch | null = null;
  /** Whether the text was made to be typed now. */
  let isNew = false;
  let lastTyped = 0;
  let endSettling = () => {};

  function endStretch(isTypingOn = false): void {
    if (!stretch) return;
    const { nodeId, before, step } = stretch;
    stretch = null;
    const node = host.graph.getNode(nodeId);
    // Letters that came with the file are as good as before, too.
    if (node && typedFields.every((field) => isDeepEqual(node[field], before[field]))) step.cancel();
    else {
      if (node && node.text !== before.text) {
        markTextOverride(host, node);
        host.textTyped?.(node, before.text);
      }
      // A new text and its first letters come and go together. Whoever undoes while typing wants to go on in the empty text.
      step.commit('Edit text', before.text || isTypingOn ? undefined : newTextKey(nodeId));
    }
  }

  /** The same before something else happens. What the design has no room for stays in hand, where it can be made shorter, unless somebody undoes it. */
  function settleStretch(isMoving = false, isTypingOn = isMoving): void {
    const node = stretch && host.graph.getNode(stretch.nodeId);
    if (!stretch || !node) {
      endStretch();
      return;
    }
    const { nodeId, before } = stretch;
    const { text, styleRuns, textParagraphs } = node;
    try {
      endStretch(isTypingOn);
    } catch (failure) {
      if (!isMoving) {
        stretch = { nodeId, before, step: host.beginStep() };
        changeText(host, node, { text, styleRuns, textParagraphs });
      }
      throw failure;
    }
  }

  /** Whoever types reads why something was refused. False then. */
  function attempt(end: () => void): boolean {
    try {
      end();
      return true;
    } catch (failure) {
      host.typingRefused(failure);
      return false;
    }
  }

  function commitTextEdit(): void {
    endSettling();
    const wasEditing = editor.isActive;
    attempt(endStretch);
    editor.stop();
    host.setEditingTextId(null);
    if (wasEditing) host.requestRender();
  }

  const isMadeLast = (id: string) => host.undo.peekUndo()?.coalesceKey === newTextKey(id);

  /** Ends the typing for good: a new text without letters goes, since nobody would see it. What else was done meanwhile stays. */
  function leaveText(): void {
    const { node } = editor;
    commitTextEdit();
    if (node?.text !== '') return;
    if (isMadeLast(node.id)) host.undoAction();
    else if (isNew) host.dropText(node.id);
  }

  return {
    /** Nothing happens to a text on a path without its font. */
    startTextEditing(id: string): void {
      if (host.state.editingTextId !== null || editor.isActive) commitTextEdit();
      const node = host.graph.getNode(id);
      if (node?.type !== 'TEXT' || !canStartTextEdit(node)) return;
      isNew = node.text === '' && isMadeLast(id);
      host.setEditingTextId(id);
      editor.start(node);
      // Other steps, and undo, begin by making what was typed a step. Typing goes on.
      endSettling = host.undo.onBeforeHistory(settleStretch);
      host.requestRender();
    },

    /**
     * For each letter, and for all that an input method composes together: what was typed before a rest becomes a step, and so does what stood there
     * before somebody writes over it.
     */
    beginTyping(isWritingOver: boolean): void {
      if (isWritingOver || performance.now() - lastTyped > restMs) attempt(() => settleStretch(false, true));
    },

    /** Writes what is typed, without a step. */
    updateTextEditNode(id: string, changes: NodeChanges): void {
      const node = host.graph.getNode(id);
      if (!node) return;
      if (!stretch && editor.nodeId === id) {
        const before = Object.fromEntries(typedFields.map((field) => [field, node[field]])) as Stretch['before'];
        stretch = { nodeId: id, before, step: host.beginStep() };
      }
      changeText(host, node, changes);
      lastTyped = performance.now();
    },

    commitTextEdit,

    leaveText,

    /** The same for whoever could as well go on: false where the design has no room for what was typed, which stays in hand. */
    finishText(): boolean {
      const isKept = attempt(settleStretch);
      if (isKept) leaveText();
      return isKept;
    },
  };
}

/** The step that makes a text has this key, so that the first letters can join it. */
export const newTextKey = (id: string) => `${newText}${id}`;

/** The id of the text that a step with this key made. */
export const textOfKey = (key = '') => (key.startsWith(newText) ? key.slice(newText.length) : undefined);

const newText = 'new text ';

/** Writes new values into a text, and what follows from them. */
export function changeText({ graph }: TextEditingHost, node: DesignNode, changes: NodeChanges): void {
  withLayout(graph, () => graph.updateNode(node.id, withTextLayout(graph, node, changes)));
}

function canStartTextEdit(node: DesignNode): boolean {
  return !node.textPathData || faceReadiness({ ...node, styleRuns: [] }) === 'ready';
}

/** The instances around the text keep what was typed when their components change. */
function markTextOverride({ graph }: TextEditingHost, { id, text }: DesignNode): void {
  for (let node = graph.getNode(id); node; node = graph.parentOf(node)) {
    if (node.type !== 'INSTANCE') continue;
    const instanceOverrides = cloneInstanceOverrides(node.instanceOverrides);
    setOverrideFlag(instanceOverrides, node.id, id, 'text', text);
    graph.updateNode(node.id, { instanceOverrides });
  }
}
