import type { DesignNode } from '#design/scene';
import {
  createTextEditing,
  fontResolver,
  hasBoxesOnPath,
  installTextMeasurer,
  layOutNodes,
  type TextMeasurer,
  type TextPreparation,
  withLayout,
  withTextLayout,
} from '#design/text';
import { editLinkedText } from '../components/editLinkedText';
import type { EditorContext } from '../core/EditorContext';
import type { createHistory } from '../history/createHistory';
import { fitGroupsAround, followsComponent } from '../structure/fitGroupsAround';
import { loadLayerFonts } from './loadLayerFonts';
import { nameAfterText } from './nameAfterText';

type History = ReturnType<typeof createHistory>;

/** The texts of a design: typing into them, and layouts that wait for their fonts. */
export function createEditorText(context: EditorContext, history: () => Pick<History, 'undoAction' | 'redoAction'>) {
  const { store, undo, events } = context;
  const texts = (): TextPreparation | null => context.renderer?.texts ?? null;
  /** Texts that were laid out without all of their fonts. Their sizes change when those come, be it after the user allows it. */
  const unready = new Map<string, { isWaiting: boolean; isDerived: boolean }>();
  /** The unready texts that were edited meanwhile: the size from before, and the sizes until the fonts came, which undo and redo can bring back. */
  const guesses = new Map<string, { before: string; sizes: Set<string> }>();
  const isGuessed = (node: DesignNode) => guesses.get(node.id)?.sizes.has(sizeOf(node)) ?? false;
  const readinessOf = (node: DesignNode) => texts()?.nodeFontReadiness(node);
  let removeMeasurer: (() => void) | undefined;

  const measure: TextMeasurer = (node, maxWidth) => {
    const size = texts()?.measureTextNode(node, maxWidth);
    const readiness = node.text ? readinessOf(node) : 'ready';
    if (readiness === 'ready') unready.delete(node.id);
    // What is still in the hand may be taken back.
    else if (!context.graph.previewMutationDepth) {
      // Once an edit has asked for its size, that is more than what follows from the file.
      const isEdited = unready.get(node.id)?.isDerived === false;
      const isDerived = context.graph.isApplyingDerivedLayout && !isEdited;
      const current = isDerived || isEdited ? undefined : context.graph.getNode(node.id);
      if (current) guesses.set(node.id, { before: sizeOf(current), sizes: guesses.get(node.id)?.sizes ?? new Set() });
      unready.set(node.id, { isWaiting: readiness === 'pending', isDerived });
    }
    return size;
  };

  function layOutReadyTexts(): void {
    const { graph } = context;
    const edited: string[] = [];
    for (const [id, text] of [...unready]) {
      if (!text.isWaiting) continue;
      const node = graph.getNode(id);
      const readiness = node && readinessOf(node);
      if (readiness === 'pending') continue;
      text.isWaiting = false;
      if (!node || readiness === 'ready') unready.delete(id);
      if (!node) continue;
      if (text.isDerived) graph.applyDerivedLayoutDuring(() => layOutNodes(graph, [node]));
      else edited.push(id);
    }
    if (edited.length) {
      let isOnceMore = false;
      context.amendStep(() => {
        // What was in the hand may have been taken back, and a text with it.
        const texts = graph.getNodes(edited).filter((node) => !isOnceMore || isGuessed(node));
        isOnceMore = true;
        texts.forEach(layOutAgain);
      });
    }
    context.requestRender();
  }

  function layOutAgain(text: DesignNode): void {
    const { graph } = context;
    const { id, textAutoResize, parentId } = text;
    // Layout asks also for the sizes of texts that nobody has changed.
    if (!hasSizeOfFile(text))
      graph.withLayoutMutations(() => graph.updateNode(id, withTextLayout(graph, text, { textAutoResize })));
    layOutNodes(graph, [text]);
    if (parentId && !followsComponent(graph, parentId)) fitGroupsAround(context, [parentId]);
  }

  const stopFollowing = fontResolver.subscribe((notice, snapshot) => {
    events.emit('font:resolution-changed', notice, snapshot);
    // Other fonts can be had than before, and whoever draws asks for them.
    if (notice === 'reset') {
      for (const renderer of context.renderers) renderer.invalidateAllPictures();
      for (const text of unready.values()) text.isWaiting = true;
    }
    if (notice === 'settled' || notice === 'reset') layOutReadyTexts();
  });
  events.on('graph:replaced', () => {
    unready.clear();
    guesses.clear();
  });
  events.on('node:updated', (id, changes) => {
    const { graph } = context;
    const guess = unready.get(id)?.isWaiting && !graph.isApplyingImportedState ? guesses.get(id) : undefined;
    const node = guess && ('width' in changes || 'height' in changes) ? graph.getNode(id) : undefined;
    if (node && sizeOf(node) !== guess?.before) guess?.sizes.add(sizeOf(node));
  });
  events.on('history:changed', () => {
    const texts = context.graph
      .getNodes(guesses.keys())
      .filter((node) => isGuessed(node) && readinessOf(node) !== 'pending');
    for (const { id } of texts) unready.set(id, { isWaiting: true, isDerived: false });
    if (texts.length) layOutReadyTexts();
    // Some were as large as they had to be.
    for (const node of texts) guesses.get(node.id)?.sizes.delete(sizeOf(node));
  });

  const textEditing = createTextEditing({
    undo,
    undoAction() {
      try {
        history().undoAction();
      } catch (failure) {
        // What the design had no room for is taken back all the same.
        events.emit('typing:refused', failure);
      }
    },
    redoAction: () => history().redoAction(),
    get graph() {
      return context.graph;
    },
    get state() {
      return context.state;
    },
    get texts() {
      return texts();
    },
    setEditingTextId: (editingTextId) => store.setState({ editingTextId }),
    beginStep: context.beginStep,
    recordStep: context.recordStep,
    dropText(id) {
      const { graph, state } = context;
      context.amendStep(() => withLayout(graph, () => graph.deleteNode(id)));
      context.setSelectedIds(new Set([...state.selectedIds].filter((selected) => selected !== id)));
    },
    textTyped(node, textBefore): void {
      // A variable would soon take it back.
      context.graph.unbindVariable(node.id, 'text');
      editLinkedText(context, node);
      nameAfterText(context.graph, node, textBefore);
      // Its letters were set with the fonts that were there.
      if (hasBoxesOnPath(node)) void loadLayerFonts(context, [node.id]);
    },
    typingRefused: (failure) => events.emit('typing:refused', failure),
    requestRender: context.requestRender,
    requestRepaint: context.requestRepaint,
    textSelectionChanged(): void {
      store.setState(({ textSelectionVersion }) => ({ textSelectionVersion: textSelectionVersion + 1 }));
      context.requestRepaint();
    },
  });

  // Whoever chooses something else, perhaps on another page, is done with typing.
  events.on('selection:changed', (ids) => {
    const { editingTextId } = context.state;
    if (editingTextId === null || (ids.length === 1 && ids[0] === editingTextId)) return;
    textEditing.leaveText();
    context.setSelectedIds(new Set(ids));
  });

  events.on('history:changed', () => textEditing.textEditor.followText());

  // Undo can take the text away under the caret.
  events.on('node:deleted', (id) => {
    if (id === context.state.editingTextId) textEditing.commitTextEdit();
  });

  return {
    textEditing,
    /** Sizes of texts come from the canvas, while there is one. */
    followRenderers(): void {
      if (texts()) removeMeasurer ??= installTextMeasurer(measure);
      else {
        removeMeasurer?.();
        removeMeasurer = undefined;
      }
    },
    end(): void {
      stopFollowing();
      removeMeasurer?.();
    },
  };
}

function hasSizeOfFile({ derivedLayout, width, height }: DesignNode): boolean {
  return derivedLayout !== null && derivedLayout.width === width && derivedLayout.height === height;
}

function sizeOf({ width, height }: DesignNode): string {
  return `${width} ${height}`;
}
